// Keeps the window from waiting for a slow disk.
#pragma once
#include "store/qsqllite.h"

// While it lives, what g_XDB writes goes to a log beside the file ("x.db-wal"), and only the system's cache
// has to take it. At its end the log goes into the file, which is compacted when that is due, and stands
// alone again. Of several copies of the program the last does that.
class WriteAhead {
public:
    WriteAhead(); // after the start of the database
    ~WriteAhead();

private:
    mylb::QSQLLite m_file;
};
