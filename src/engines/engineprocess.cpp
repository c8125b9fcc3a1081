#include "engines/engineprocess.h"

#include "base/applbase.h"
#include "base/logger.h"
#include "core/game/externalengine.h"

#include <QDateTime>
#include <QDeadlineTimer>
#include <QDir>
#include <QFileInfo>
#include <QTimer>
#include <chrono>
#include <csignal>
#include <set>
#include <unistd.h>
#include <utility>
#ifdef __linux__
#include <sys/prctl.h>
#endif

namespace {

constexpr std::chrono::seconds TIME_TO_QUIT{1};
constexpr size_t LONGEST_LINE = 1 << 16; // the rest is dropped
constexpr qint64 LARGEST_LOG = 4 << 20;
constexpr int LOG_DAYS = 1;

std::set<EngineProcess*> g_processes;

QFileInfo programOf(ExternalEngine const& engine) { return QString::fromStdWString(engine.m_path); }

QString logPath(ExternalEngine const& engine) {
    QDir const folder(QString::fromStdWString(mylb::MyApplBase::_current->m_logFolder));
    return folder.filePath("engine_" + programOf(engine).fileName() + ".txt");
}

QStringList argumentsOf(ExternalEngine const& engine) {
    return QProcess::splitCommand(QString::fromStdWString(engine.m_arguments));
}

// Where its files are, also if a link leads there. An engine that runs in another program, such as Java, is a
// file among the arguments.
QString workingFolder(ExternalEngine const& engine) {
    QString const engines = QString::fromStdWString(ExternalEngine::home_folder);
    if (!engine.m_isUserEngine && QFileInfo(engines).isDir()) return engines;
    for (QFileInfo const argument : argumentsOf(engine))
        if (argument.isAbsolute() && argument.isFile()) return argument.canonicalPath();
    return programOf(engine).canonicalPath();
}

} // namespace

EngineProcess::Owner EngineProcess::create(ExternalEngine const& engine, Listener listener,
                                           std::string farewell) {
    return Owner(new EngineProcess(engine, std::move(listener), std::move(farewell)));
}

EngineProcess::EngineProcess(ExternalEngine const& engine, Listener listener, std::string farewell)
    : m_listener(std::move(listener))
    , m_farewell(std::move(farewell))
    , m_log(logPath(engine)) {
    g_processes.insert(this);
    setProgram(programOf(engine).absoluteFilePath());
    setArguments(argumentsOf(engine));
    setWorkingDirectory(workingFolder(engine));
    setStandardErrorFile(nullDevice());
    if (mylb::Logger::me().m_on) m_log.open(m_log.size() < LARGEST_LOG ? Append : WriteOnly);

    connect(this, &QProcess::started, this, [this] {
        m_group = processId();
        if (!m_isEnding) m_listener.onStart();
    });
    connect(this, &QProcess::readyRead, this, &EngineProcess::readLines);
    connect(this, qOverload<int, ExitStatus>(&QProcess::finished), this, &EngineProcess::onGone);
    connect(this, &QProcess::errorOccurred, this, [this](ProcessError error) {
        if (error == FailedToStart) onGone();
    });
}

EngineProcess::~EngineProcess() {
    g_processes.erase(this);
    disconnect();
}

// In the child, before it becomes the engine.
void EngineProcess::setupChildProcess() {
    setpgid(0, 0);
    sigset_t none;
    sigemptyset(&none);
    sigprocmask(SIG_SETMASK, &none, nullptr);
#ifdef __linux__
    prctl(PR_SET_PDEATHSIG, SIGKILL); // it doesn't outlive a crash either
#endif
}

void EngineProcess::send(std::string_view lines) {
    if (lines.empty() || state() == NotRunning) return;
    log("> ", lines);
    write(lines.data(), qint64(lines.size()));
}

// One turn of the event loop brings no more than the pipe holds, so a flood can't hold the window up.
void EngineProcess::readLines() {
    for (char const byte : readAll()) {
        if (m_isEnding) return;
        if (byte == '\n' || byte == '\r')
            endLine();
        else if (m_line.size() < LONGEST_LINE)
            m_line += byte;
    }
}

void EngineProcess::endLine() {
    if (m_isEnding || m_line.empty()) return;
    log("< ", m_line);
    m_listener.onLine(m_line);
    m_line.clear();
}

void EngineProcess::onGone() {
    qint64 const group = std::exchange(m_group, 0);
    if (group) ::kill(pid_t(-group), SIGKILL);
    endLine(); // the last one may have no end
    if (m_isEnding) return deleteLater();
    m_listener.onEnd(group != 0);
}

void EngineProcess::end() {
    m_isEnding = true;
    if (state() == NotRunning) return deleteLater();
    send(m_farewell);
    closeWriteChannel();
    QTimer::singleShot(TIME_TO_QUIT, this, &QProcess::kill);
}

int EngineProcess::count() {
    return int(std::ranges::count_if(g_processes, [](auto* one) { return one->state() != NotRunning; }));
}

void EngineProcess::waitForAll() {
    QDeadlineTimer const patience(TIME_TO_QUIT);
    for (EngineProcess* const process : std::set(g_processes)) {
        if (!process->m_isEnding) continue;
        if (process->state() != NotRunning && !process->waitForFinished(int(patience.remainingTime()))) {
            process->kill();
            process->waitForFinished();
        }
        delete process;
    }
}

void EngineProcess::log(char const* direction, std::string_view text) {
    if (!m_log.isOpen() || m_log.pos() > LARGEST_LOG) return;
    m_log.write(direction + QByteArray(text.data(), int(text.size())).trimmed() + '\n');
    m_log.flush();
}

void EngineProcess::clearOldLog(ExternalEngine const& engine) {
    QFileInfo const log(logPath(engine));
    if (log.exists() && log.lastModified().addDays(LOG_DAYS) < QDateTime::currentDateTime())
        QFile::remove(log.filePath());
}
