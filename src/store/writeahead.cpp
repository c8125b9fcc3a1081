#include "store/writeahead.h"

#include "store/lifecycle.h"
#include "store/sqllite.h"

#include <QStorageInfo>

#include <algorithm>
#include <utility>

namespace {

// The log is shared through memory, which computers on a network don't have in common.
bool isOnNetwork(std::wstring const& path) {
    QByteArray const system =
        QStorageInfo(QFileInfo(QString::fromStdWString(path)).path()).fileSystemType().toLower();
    return std::ranges::any_of(
        std::initializer_list<char const*>{"nfs", "cifs", "smb", "afs", "9p", "fuse.sshfs"},
        [&](char const* name) { return system.startsWith(name); });
}

// Only the second step keeps others from writing, and it has nothing left to do for the disk.
void emptyLog(std::wstring const& path) {
    mylb::SQLLite file; // a connection belongs to its thread
    if (!file.connectToFile(path, mylb::role_WRITE)) return;
    file.execute("pragma busy_timeout = 0");
    auto const isAllInFile = [&] {
        auto const pages = file.execute("pragma wal_checkpoint(passive)");
        return pages && pages->getIntValue(L"log") == pages->getIntValue(L"checkpointed");
    };
    if (isAllInFile()) file.execute("pragma wal_checkpoint(truncate)");
}

void emptyLogAtRest(std::wstring const& path, QSemaphore& end) {
    constexpr int PAUSE = 2000; // milliseconds
    auto const logSize = [&] { return QFileInfo(QString::fromStdWString(path) + "-wal").size(); };
    qint64 known = logSize(); // at once: the file is to bear on the disk, too, that it has a log
    do {
        qint64 const size = logSize();
        if (size == std::exchange(known, size) && size > 0) emptyLog(path);
    } while (!end.tryAcquire(1, PAUSE));
}

} // namespace

WriteAhead::WriteAhead() {
    if (g_XDB.keepsNothing() || isOnNetwork(g_XDB.m_fileName)) return;
    if (!m_file.connectToFile(g_XDB.m_fileName, mylb::role_WRITE)) return;
    start();
    m_thread.reset(QThread::create([this] { emptyLogAtRest(m_file.m_fileName, m_end); }));
    m_thread->start();
}

void WriteAhead::start() {
    bool const isOn =
        m_file.getOneStrField("pragma journal_mode") == L"wal"; // by another copy, or one that died
    if (isOn) return;
    // None of this needs to reach the disk: the file bears each of them half done.
    m_file.execute("pragma synchronous = off");
    m_file.execute("pragma journal_mode = wal");
    m_file.execute("pragma user_version = 0"); // SQLite would wait for the log's first change
}

WriteAhead::~WriteAhead() {
    constexpr int DAYS_BETWEEN_COMPACTIONS = 7;
    if (!m_file.m_opened) return;
    m_end.release();
    m_thread->wait();
    nuvik::optimizeDB(DAYS_BETWEEN_COMPACTIONS);
    m_file.execute("pragma synchronous = normal");
    m_file.execute("pragma wal_checkpoint(truncate)");
    m_file.execute("pragma synchronous = off"); // all is on the disk
    m_file.execute("pragma journal_mode = delete");
}
