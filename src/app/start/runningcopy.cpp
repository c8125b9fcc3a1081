#include "app/start/runningcopy.h"

#include "base/applbase.h"

#include <QFile>

#include <cstdio>

namespace {

constexpr int MOST_COPIES = 99;

void leaveMark(QString const& path) { QFile(path).open(QFile::WriteOnly); }

} // namespace

RunningCopy::~RunningCopy() {
    if (!m_lock) return;
    if (!m_lock->isLocked()) QFile::remove(path("run", m_number));
    m_lock.reset();
    if (m_leavesMark) leaveMark(path("run", m_number));
}

bool RunningCopy::start() {
    for (m_number = 1; m_number <= MOST_COPIES; ++m_number) {
        bool const hasDied = QFile::exists(path("run", m_number)) && QFile::exists(path("mv", m_number));
        m_lock = lock(m_number);
        if (!m_lock) continue;
        if (!m_lock->isLocked()) leaveMark(path("run", m_number)); // a full disk has room for an empty file
        if (hasDied) return true;
        break;
    }
    for (int other = m_number + 1; other <= MOST_COPIES; ++other)
        if (adoptGame(other)) return true;
    return false;
}

QString RunningCopy::path(char const* name, int number) {
    QString const file = name + (number > 1 ? QString::number(number) : QString()) + ".txt";
    return QString::fromStdWString(mylb::MyApplBase::_current->getLogFile(file.toStdWString()));
}

std::unique_ptr<QLockFile> RunningCopy::lock(int number) const {
    QString const run = path("run", number);
    auto lock = std::make_unique<QLockFile>(run);
    lock->setStaleLockTime(0); // only the end of its program makes it stale, however long that runs
    if (qint64 process; !lock->getLockInfo(&process, nullptr, nullptr)) QFile::remove(run); // a mere mark
    if (!lock->tryLock(0) && lock->error() == QLockFile::LockFailedError) return nullptr;
    return lock;
}

// Takes the game of a dead copy over.
bool RunningCopy::adoptGame(int number) {
    if (!QFile::exists(path("run", number))) return false;
    auto const held = lock(number);
    return held && std::rename(path("mv", number).toUtf8(), path("mv", m_number).toUtf8()) == 0;
}
