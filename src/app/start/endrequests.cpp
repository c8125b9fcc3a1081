#include "app/start/endrequests.h"

#include <QEvent>
#include <QGuiApplication>
#include <QSocketNotifier>

#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>

namespace nuvik {

namespace {

int g_pipe[2] = {-1, -1}; // from the handler to the event loop
bool g_isRunning = false; // `main`

void onSignal(int) {
    int const error = errno;
    [[maybe_unused]] auto const written = write(g_pipe[1], "", 1); // a full pipe has told it already
    errno = error;
}

// What `main` has built still stands and is in use, by threads too: nothing under it may be taken away.
void onExit() {
    if (g_isRunning) _exit(EXIT_FAILURE);
}

// The session manager lets the program save, for good or as a mere precaution. The end, if it comes, is an
// event that would close the windows one by one, with their questions.
class Session : public QObject {
public:
    Session(std::function<void()> const& save, std::function<void()> end)
        : QObject(qApp)
        , m_end(std::move(end)) {
        // Else Qt would close the windows here already, and so answer an open question with "No".
        QGuiApplication::setFallbackSessionManagementEnabled(false);
        connect(qApp, &QGuiApplication::commitDataRequest, this, [this, save] {
            m_isManaged = true;
            save();
        });
        qApp->installEventFilter(this);
    }

private:
    bool eventFilter(QObject* object, QEvent* event) override {
        if (event->type() != QEvent::Quit || object != qApp || !m_isManaged) return false;
        m_end();
        return true;
    }

    std::function<void()> const m_end;
    bool m_isManaged = false;
};

} // namespace

void holdEndSignals() {
    std::signal(SIGPIPE, SIG_IGN);
    if (pipe(g_pipe) != 0) return;
    for (int const end : g_pipe) {
        fcntl(end, F_SETFD, FD_CLOEXEC);
        fcntl(end, F_SETFL, O_NONBLOCK);
    }
    struct sigaction action = {};
    action.sa_handler = onSignal;
    action.sa_flags = SA_RESTART;
    for (int const signal : {SIGTERM, SIGHUP, SIGINT}) sigaction(signal, &action, nullptr);
}

void onEndRequest(std::function<void()> const& save, std::function<void()> const& end) {
    new Session(save, end);
    if (g_pipe[0] < 0) return;
    auto* const notifier = new QSocketNotifier(g_pipe[0], QSocketNotifier::Read, qGuiApp);
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [notifier, end] {
        notifier->setEnabled(false);
        end();
    });
}

SuddenEnd::SuddenEnd() {
    g_isRunning = true;
    std::atexit(onExit);
}

SuddenEnd::~SuddenEnd() { g_isRunning = false; }

} // namespace nuvik
