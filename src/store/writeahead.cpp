#include "store/writeahead.h"

#include "store/lifecycle.h"

#include <QStorageInfo>

#include <algorithm>

namespace {

// The log is shared through memory, which computers on a network don't have in common.
bool isOnNetwork(std::wstring const& path) {
    QByteArray const system =
        QStorageInfo(QFileInfo(QString::fromStdWString(path)).path()).fileSystemType().toLower();
    return std::ranges::any_of(
        std::initializer_list<char const*>{"nfs", "cifs", "smb", "afs", "9p", "fuse.sshfs"},
        [&](char const* name) { return system.startsWith(name); });
}

} // namespace

WriteAhead::WriteAhead() {
    if (g_XDB.keepsNothing() || isOnNetwork(g_XDB.m_fileName)) return;
    if (!m_file.connectToFile(g_XDB.m_fileName, mylb::role_WRITE)) return;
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
    nuvik::optimizeDB(DAYS_BETWEEN_COMPACTIONS);
    m_file.execute("pragma synchronous = normal");
    m_file.execute("pragma wal_checkpoint(truncate)");
    m_file.execute("pragma synchronous = off"); // all is on the disk
    m_file.execute("pragma journal_mode = delete");
}
