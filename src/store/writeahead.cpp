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

// At a log's first change SQLite would wait for the disk, so nobody else shall make it. It writes the first
// page, which counts the changes of the file: so the log tells to which state of that it belongs.
void beginLog(mylb::MyDB& file) {
    file.execute("pragma synchronous = off");
    file.execute("pragma user_version = 0");
}

// Only the last steps keep others from writing, and they have nothing left to do for the disk.
void emptyLog(std::wstring const& path) {
    mylb::SQLLite file; // a connection belongs to its thread
    if (!file.connectToFile(path, mylb::role_WRITE)) return;
    file.execute("pragma busy_timeout = 0");
    auto const isAllInFile = [&](char const* checkpoint) {
        auto const pages = file.execute(checkpoint);
        int const logged = pages ? pages->getIntValue(L"log") : -1; // as of a file without a log
        return logged >= 0 && logged == pages->getIntValue(L"checkpointed") && !pages->getIntValue(L"busy");
    };
    bool const isEmpty =
        isAllInFile("pragma wal_checkpoint(passive)") && isAllInFile("pragma wal_checkpoint(truncate)");
    if (isEmpty) beginLog(file);
}

void emptyLogAtRest(std::wstring const& path, int pageSize, QSemaphore& end) {
    constexpr int PAUSE = 2000; // milliseconds
    constexpr int HEADERS = 32 + 24;
    auto const logSize = [&] { return QFileInfo(QString::fromStdWString(path) + "-wal").size(); };
    emptyLog(path); // at once: the file is to bear on the disk, too, that it has a log
    for (qint64 known = 0; !end.tryAcquire(1, PAUSE);) {
        qint64 const size = logSize();
        if (size == std::exchange(known, size) && size != HEADERS + pageSize) emptyLog(path);
    }
}

} // namespace

WriteAhead::WriteAhead() {
    if (g_XDB.keepsNothing() || isOnNetwork(g_XDB.m_fileName)) return;
    if (!m_file.connectToFile(g_XDB.m_fileName, mylb::role_WRITE)) return;
    start();
    int const pageSize = m_file.getOneIntField("pragma page_size");
    m_thread.reset(QThread::create([=, this] { emptyLogAtRest(m_file.m_fileName, pageSize, m_end); }));
    m_thread->start();
}

void WriteAhead::start() {
    bool const isOn =
        m_file.getOneStrField("pragma journal_mode") == L"wal"; // by another copy, or one that died
    if (isOn) return;
    // None of this needs to reach the disk: the file bears each of them half done.
    m_file.execute("pragma synchronous = off");
    m_file.execute("pragma journal_mode = wal");
    beginLog(m_file);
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
