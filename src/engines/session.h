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
        std::chrono::milliseconds greeting, loading, stopping;
        std::chrono::milliseconds extra; // an answer may take twice the move time and this
    };
    static inline Patience s_patience{std::chrono::seconds(10), std::chrono::seconds(60),
                                      std::chrono::seconds(1), std::chrono::seconds(30)};

    using Done = std::function<void(engines::Answer const&)>;

    // `onLoading` is called each second while the engine gets ready.
    EngineSession(ExternalEngine const&, std::function<void()> onLoading);
    ~EngineSession(); // an engine that thinks is told to stop; its answer is dropped

    // `done` is called once, from the event loop, and may end the session. A request that is still open is
    // given up first.
    void ask(engines::Request, Done done);
    void giveUp(); // the process stays if the engine answers when it is told to

private:
    enum State { IDLE, GREETING, LOADING, THINKING, STOPPING };

    void enter(State, std::chrono::milliseconds patience = {}); // 0: it may take any time
    void goOn();                                                // with the request, if there is one
    void restart();
    void start();
    void load();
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
    QTimer m_hurry, m_giveUp, m_loading, m_report;
};
