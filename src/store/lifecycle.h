// Opening, creating, upgrading and compacting the file of g_XDB.
#pragma once
#include <string>

#include "store/xdatabase.h"

namespace nuvik {

// The start of the program: makes the file ready for this version of the schema, whatever state it is in.
// Nothing the person had is lost: a damaged file or one of an older version is copied first, one of a newer
// version only read. The answer says so to the person, empty: there is nothing to say.
std::wstring startDatabase(std::wstring const& path, int version);
// Keeps a copy of the damaged file, and puts what can be read into a new one. Answers what to tell.
std::wstring replaceDamagedFile(int version);

// Each connect() that succeeds wants its disconnect(). The last one closes the file.
bool connect();
void disconnect();

// Keeps the database open for a piece of work.
class OpenDB {
public:
    OpenDB() = default;
    OpenDB(OpenDB const&) = delete;
    OpenDB& operator=(OpenDB const&) = delete;
    ~OpenDB() {
        if (m_open) disconnect();
    }
    explicit operator bool() const { return m_open; }

private:
    bool const m_open = connect();
};

constexpr int db_NO_VERSION = 0, db_DAMAGED = -1, db_UNREADABLE = -2;
int getDbVersion();

inline std::wstring const& getPathToDB() { return g_XDB.m_fileName; }
bool createDBFiles(std::wstring const& path); // true: it didn't exist
void createAllTables(int version);
void dropAlterTableForVersion(int version); // what a file of that version can't keep
void dropCreateAllViews();
bool fixDB();              // empties the kept moves and set-ups that hold no comma
void optimizeDB(int days); // when the last time is so long ago; 0: now

// Empties openings and weights, and reads the quotations anew.
bool resetDataBaseData();

} // namespace nuvik
