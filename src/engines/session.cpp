#include "engines/session.h"

#include "base/messages.h"
#include "base/text.h"

#include <utility>

using engines::Driver;
using mylb::fillParts;
using mylb::getText;

EngineSession::EngineSession(ExternalEngine const& engine)
    : m_engine(engine)
    , m_protocol(engines::protocolOf(engine)) {
    for (QTimer* const timer : {&m_hurry, &m_giveUp}) {
        timer->setSingleShot(true);
        timer->setTimerType(Qt::PreciseTimer);
    }
    m_hurry.callOnTimeout([this] { m_process->send(m_protocol.hurry); });
    m_giveUp.callOnTimeout([this] { onSilence(); });
}

EngineSession::~EngineSession() {
    if (m_state == THINKING) m_process->send(m_protocol.hurry);
}

void EngineSession::ask(engines::Request request, Done done) {
    m_request = std::move(request);
    m_done = std::move(done);
    m_lastLine.clear();
    m_process ? think() : start();
}

void EngineSession::start() {
    m_state = GREETING;
    m_hurry.stop();
    m_giveUp.start(s_patience.greeting);
    m_driver = m_protocol.makeDriver();
    m_driver->greet(m_request);
    m_process = EngineProcess::create(m_engine,
                                      {.onStart = [this] { follow(Driver::WAITING); },
                                       .onLine = std::bind_front(&EngineSession::onLine, this),
                                       .onEnd = std::bind_front(&EngineSession::onEnd, this)},
                                      m_protocol.quit);
    m_process->start();
}

void EngineSession::think() {
    m_driver->m_answer = {};
    m_lastLine.clear();
    if (m_request.task == engines::Task::greet) {
        m_driver->m_answer.text = m_driver->m_about;
        return finish();
    }
    m_state = THINKING;
    m_giveUp.stop();
    if (std::chrono::milliseconds const time(m_request.milliseconds); time.count() > 0) {
        m_hurry.start(time);
        m_giveUp.start(2 * time + s_patience.extra);
    }
    follow(m_driver->ask(m_request));
}

void EngineSession::onLine(std::string_view line) {
    if (m_state == IDLE) return;
    m_lastLine = line;
    follow(m_state == GREETING ? m_driver->readGreeting(line) : m_driver->readAnswer(line));
}

void EngineSession::follow(Driver::Step step) {
    m_process->send(std::exchange(m_driver->m_unsent, {}));
    if (step == Driver::FORGET) m_request.forgetPast();
    if (step == Driver::RESTART || step == Driver::FORGET) start();
    if (step == Driver::DONE) m_state == GREETING ? think() : finish();
}

void EngineSession::onEnd(bool hasStarted) {
    if (m_state == IDLE) return m_process.reset(); // the next request starts it again
    if (hasStarted) return fail(getText(L"engine_ended"));
    fail(fillParts(getText(L"engine_not_started"), {m_engine.m_path}));
}

void EngineSession::onSilence() {
    std::wstring const seconds = std::to_wstring(m_giveUp.interval() / 1000);
    fail(fillParts(getText(m_state == GREETING ? L"engine_no_greeting" : L"engine_silent"),
                   {seconds, m_engine.m_protocol}));
}

void EngineSession::fail(std::wstring const& text) {
    m_driver->m_answer.failure = text;
    if (!m_lastLine.empty())
        m_driver->m_answer.failure +=
            L' ' + fillParts(getText(L"engine_last_words"), {engines::quoted(m_lastLine)});
    finish();
}

void EngineSession::finish() {
    m_state = IDLE;
    m_hurry.stop();
    m_giveUp.stop();
    if (!m_driver->m_answer.failure.empty()) m_process.reset(); // nobody knows what it will say next
    // Dropped if the timer ends first, with the session.
    QTimer::singleShot(0, &m_giveUp,
                       [this, answer = m_driver->m_answer] { std::exchange(m_done, nullptr)(answer); });
}
