#include "app/start/endrequests.h"

#include <QGuiApplication>
#include <QSocketNotifier>

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace nuvik {

namespace {

int g_pipe[2] = {-1, -1}; // from the handler to the event loop

void onSignal(int) {
    int const error = errno;
    [[maybe_unused]] auto const written = write(g_pipe[1], "", 1); // a full pipe has told it already
    errno = error;
}

} // namespace

void holdEndSignals() {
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

void onEndRequest(std::function<void()> const& end) {
    // Else Qt would close the windows, and so answer an open question with "No".
    QGuiApplication::setFallbackSessionManagementEnabled(false);
    QObject::connect(qGuiApp, &QGuiApplication::commitDataRequest, qGuiApp, end);
    if (g_pipe[0] < 0) return;
    auto* const notifier = new QSocketNotifier(g_pipe[0], QSocketNotifier::Read, qGuiApp);
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [notifier, end] {
        notifier->setEnabled(false);
        end();
    });
}

} // namespace nuvik
