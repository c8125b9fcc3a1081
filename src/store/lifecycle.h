// Opening, creating, upgrading and compacting the file of g_XDB.
#pragma once
#include <string>

#include "store/xdatabase.h"

namespace nuvik {

// The start of the program: makes the file ready for this version of the schema, whatever state it is in.
// Nothing the person had is lost: a damaged file is renamed, one of an older version copied first.
void startDatabase(std::wstring const& path, int version);

// For several operations in a row. Closing also compacts the file when that is due.
bool connect();
void disconnect();

// Opens the database for one piece of work, unless it is open, and closes it again.
class OpenDB {
public:
    OpenDB()
        : m_wasOpen(g_XDB.m_opened) {
        connect();
    }
    ~OpenDB() {
        if (!m_wasOpen) disconnect();
    }
    OpenDB(OpenDB const&) = delete;
    OpenDB& operator=(OpenDB const&) = delete;
    explicit operator bool() const { return g_XDB.m_opened; }

private:
    bool m_wasOpen;
};

constexpr int db_NO_VERSION = 0, db_DAMAGED = -1, db_UNREADABLE = -2;
int getDbVersion();

bool createDBFiles(std::wstring const& path); // true: it didn't exist
void createAllTables(int version);
void dropAlterTableForVersion(int version); // what a file of that version can't keep
void optimizeDB(int days);                  // when the last time is so long ago; 0: now

// Empties openings, quotations and weights.
bool resetDataBaseData();
// Fills the empty table of quotations. Set by who has them.
inline void (*loadQuotesFromResource)() = [] {};

} // namespace nuvik
