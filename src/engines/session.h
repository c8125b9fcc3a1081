// One engine at work: its process, its driver and the times that it is given. The process starts with the
// first request and stays until the session ends or the engine fails.
#pragma once

#include "core/game/externalengine.h"
#include "engines/driver.h"
#include "engines/engineprocess.h"

#include <QTimer>
#include <chrono>
#include <functional>

class EngineSession {
public:
    struct Patience {
        std::chrono::milliseconds greeting, extra; // an answer may take twice the move time and the extra
    };
    static inline Patience s_patience{std::chrono::seconds(10), std::chrono::seconds(30)};

    using Done = std::function<void(engines::Answer const&)>;

    explicit EngineSession(ExternalEngine const&);
    ~EngineSession(); // an engine that thinks is told to stop; its answer is dropped

    // One request at a time. `done` is called once, from the event loop, and may end the session.
    void ask(engines::Request, Done done);
    bool isBusy() const { return bool(m_done); }

private:
    enum State { IDLE, GREETING, THINKING };

    void start();
    void think();
    void onLine(std::string_view);
    void onEnd(bool hasStarted);
    void onSilence();
    void follow(engines::Driver::Step);
    void finish();
    void fail(std::wstring const& text);

    ExternalEngine const m_engine;
    engines::Protocol const& m_protocol;
    EngineProcess::Owner m_process;
    std::unique_ptr<engines::Driver> m_driver;
    State m_state = IDLE;
    engines::Request m_request;
    Done m_done;
    std::string m_lastLine; // for the message about a failure
    QTimer m_hurry, m_giveUp;
};
