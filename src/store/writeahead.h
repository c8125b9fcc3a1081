// Keeps the window from waiting for a slow disk.
#pragma once
#include <QSemaphore>
#include <QThread>
#include <memory>

#include "store/qsqllite.h"

// While it lives, what g_XDB writes goes to a log beside the file ("x.db-wal"), and only the system's cache
// has to take it. Whenever nothing was written for a moment, a thread brings the log into the file. At its
// end the file is compacted when that is due, and stands alone again. Of several copies of the program the
// last does that.
class WriteAhead {
public:
    WriteAhead(); // after the start of the database
    ~WriteAhead();

private:
    void start();

    mylb::QSQLLite m_file;
    QSemaphore m_end;
    std::unique_ptr<QThread> m_thread;
};
