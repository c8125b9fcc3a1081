// The game database, "x.db": where everything is kept between two runs. It belongs to the window's thread.
#pragma once
#include "store/qsqllite.h"

class XDatabase : public mylb::QSQLLite {
public:
    XDatabase() { m_sqlManager.m_dbName = "x"; }
    static XDatabase* me();

    // Creates what is missing. The indexes fail, and are logged, where they are there already.
    void createAllTables();
    bool dropAllViews() { return action("drop view if exists vwGameArchive"); }
    bool isCriticalError() const; // the last statement failed because the file is no database

    int m_users = 0;               // pieces of work that need the file open
    bool m_versionWritten = false; // into this file, in this run
};

extern XDatabase g_XDB;
inline XDatabase* getXDB() { return &g_XDB; }
