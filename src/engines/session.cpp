#include "engines/session.h"

#include "base/messages.h"
#include "base/text.h"

#include <utility>

using engines::Driver;
using mylb::fillParts;
using mylb::getText;
using std::chrono::milliseconds;

EngineSession::EngineSession(ExternalEngine const& engine, std::function<void()> onLoading)
    : m_engine(engine)
    , m_protocol(engines::protocolOf(engine)) {
    for (QTimer* const timer : {&m_hurry, &m_giveUp, &m_report}) {
        timer->setSingleShot(true);
        timer->setTimerType(Qt::PreciseTimer);
    }
    m_loading.setInterval(std::chrono::seconds(1));
    m_loading.callOnTimeout(std::move(onLoading));
    m_hurry.callOnTimeout([this] { m_process->send(m_protocol.hurry); });
    m_giveUp.callOnTimeout([this] { onSilence(); });
    m_report.callOnTimeout([this] {
        engines::Answer const answer = m_driver->m_answer;
        std::exchange(m_done, nullptr)(answer);
    });
}

EngineSession::~EngineSession() {
    if (m_state == THINKING) m_process->send(m_protocol.hurry);
}

void EngineSession::ask(engines::Request request, Done done) {
    giveUp();
    m_request = std::move(request);
    m_done = std::move(done);
    if (m_state == IDLE) goOn(); // else as soon as it is ready
}

void EngineSession::giveUp() {
    m_done = nullptr;
    m_report.stop();
    if (m_state != THINKING) return;
    m_process->send(m_protocol.hurry);
    enter(STOPPING, s_patience.stopping);
    if (!*m_protocol.hurry) restart();
}

void EngineSession::enter(State state, milliseconds patience) {
    m_state = state;
    for (QTimer* const timer : {&m_hurry, &m_giveUp, &m_loading}) timer->stop();
    if (patience.count() > 0) m_giveUp.start(patience);
}

void EngineSession::goOn() {
    enter(IDLE);
    if (!m_done) return;
    if (!m_process) return start();
    m_driver->beginGame(m_request) ? follow(Driver::GREETED) : think();
}

// Nobody knows what the old process would say next.
void EngineSession::restart() {
    m_process.reset();
    goOn();
}

void EngineSession::start() {
    m_protocol.greetsWhenLoaded ? load() : enter(GREETING, s_patience.greeting);
    m_lastLine.clear();
    m_driver = m_protocol.makeDriver();
    m_driver->greet(m_request);
    m_process = EngineProcess::create(m_engine,
                                      {.onStart = [this] { follow(Driver::WAITING); },
                                       .onLine = std::bind_front(&EngineSession::onLine, this),
                                       .onEnd = std::bind_front(&EngineSession::onEnd, this)},
                                      m_protocol.quit);
    m_process->start();
}

void EngineSession::load() {
    enter(LOADING, s_patience.loading);
    m_loading.start();
}

void EngineSession::think() {
    m_driver->m_answer = {};
    m_lastLine.clear();
    if (m_request.task == engines::Task::greet) {
        m_driver->m_answer.text = m_driver->m_about;
        return finish();
    }
    milliseconds const time(m_request.milliseconds);
    enter(THINKING, time.count() > 0 ? 2 * time + s_patience.extra : milliseconds(0));
    if (time.count() > 0) m_hurry.start(time);
    follow(m_driver->ask(m_request));
}

void EngineSession::onLine(std::string_view line) {
    if (m_state == IDLE) return;
    m_lastLine = line;
    bool const isGreeting = m_state == GREETING || m_state == LOADING;
    follow(isGreeting ? m_driver->readGreeting(line) : m_driver->readAnswer(line));
}

void EngineSession::follow(Driver::Step step) {
    m_process->send(std::exchange(m_driver->m_unsent, {}));
    if (step == Driver::WAITING) return;
    if (step == Driver::GREETED) return load();
    bool const isDone = step == Driver::DONE;
    if (m_state == STOPPING) {
        bool const canGoOn = isDone && m_driver->m_answer.failure.empty();
        return canGoOn && m_process->state() == QProcess::Running ? goOn() : restart();
    }
    if (isDone) return m_state == THINKING || !m_driver->m_answer.failure.empty() ? finish() : goOn();
    if (step == Driver::FORGET) m_request.forgetPast();
    start();
}

void EngineSession::onEnd(bool hasStarted) {
    if (m_state == IDLE) return m_process.reset(); // the next request starts it again
    if (m_state == STOPPING) return restart();
    fail(hasStarted ? getText(L"engine_ended")
                    : fillParts(getText(L"engine_not_started"), {m_engine.m_path}));
}

void EngineSession::onSilence() {
    if (m_state == STOPPING) return restart();
    wchar_t const* const text = m_state == GREETING  ? L"engine_no_greeting"
                                : m_state == LOADING ? L"engine_not_ready"
                                                     : L"engine_silent";
    std::wstring const seconds = std::to_wstring(m_giveUp.interval() / 1000);
    fail(fillParts(getText(text), {seconds, m_engine.m_protocol}));
}

void EngineSession::fail(std::wstring const& text) {
    m_driver->m_answer.failure = text;
    if (!m_lastLine.empty())
        m_driver->m_answer.failure +=
            L' ' + fillParts(getText(L"engine_last_words"), {engines::quoted(m_lastLine)});
    finish();
}

void EngineSession::finish() {
    enter(IDLE);
    if (!m_driver->m_answer.failure.empty()) m_process.reset(); // as in restart
    if (m_done) m_report.start(0);
}
