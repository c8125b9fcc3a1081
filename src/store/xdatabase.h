// The game database, "x.db": where everything is kept between two runs. It belongs to the window's thread.
#pragma once
#include <chrono>

#include "store/qsqllite.h"

class XDatabase : public mylb::QSQLLite {
public:
    XDatabase() { m_sqlManager.m_dbName = "x"; }
    static XDatabase* me();

    // From one connect to its disconnect is a piece of work. It waits for a lock once, briefly; after a lock,
    // a full disk or a broken one, all its further statements fail at once.
    bool connectToFile(std::wstring const& path, mylb::DBRole) override;
    std::unique_ptr<mylb::MyRecordset> execute(std::string const& sql,
                                               mylb::SqlValues const& values = {}) override;
    // For a while after a lock the next pieces of work don't wait at all. This ends that while.
    void waitAgain() { m_waitsFrom = {}; }
    std::wstring reason() const; // of the last failure, in a few words for people
    std::wstring cannotRead() const { return L"The database can't be read (" + reason() + L")"; }
    std::wstring cannotWrite() const { return cannotWrite(reason()); }
    static std::wstring cannotWrite(std::wstring const& why) {
        return L"The database can't be written (" + why + L")";
    }
    bool keepsNothing() const { return m_isReadOnly || m_fileName.empty(); } // the start has said so

    // Creates what is missing. The indexes fail, and are logged, where they are there already.
    void createAllTables();
    // Each adds a table to m_tables, as the catalogue would create it.
    void defineTableApplication() { defineTable("create_table_app"); }
    void defineTableGame() { defineTable("create_table_df_game"); }
    void defineTableGameAttr() { defineTable("create_game_attr"); }
    void defineTableApplAttr() { defineTable("create_appl_attr"); }
    void defineTableGameVar() { defineTable("create_df_game_var"); }
    void defineGameLinks() { defineTable("create_gameweblinks"); }
    std::vector<mylb::DatabaseTable> m_tables;

    bool dropAllViews() { return action("drop view if exists vwGameArchive"); }
    bool isCriticalError() const; // the last statement failed because the file is no database, or a torn one

    int m_users = 0;               // pieces of work that need the file open
    bool m_versionWritten = false; // into this file, in this run
    bool m_isReadOnly = false;     // from the next connect on

private:
    void defineTable(std::string const& statement);

    int m_gaveUpFor = 0; // SQLite's code
    std::chrono::steady_clock::time_point m_waitsFrom;
};

extern XDatabase g_XDB;
inline XDatabase* getXDB() { return &g_XDB; }
