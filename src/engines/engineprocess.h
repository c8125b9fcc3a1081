// The process of an outside engine, as lines in both directions. Nothing here waits for it, but for the
// program's very end.
#pragma once

#include <QFile>
#include <QProcess>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

class ExternalEngine;

class EngineProcess : public QProcess {
public:
    struct Listener {
        std::function<void()> onStart;
        std::function<void(std::string_view)> onLine; // never an empty one
        std::function<void(bool hasStarted)> onEnd;
    };

    // Whoever lets go of the process hears no more of it. It is told to quit, and killed if it doesn't.
    struct Ending {
        void operator()(EngineProcess* process) const { process->end(); }
    };
    using Owner = std::unique_ptr<EngineProcess, Ending>;

    static Owner create(ExternalEngine const&, Listener, std::string farewell); // `start` runs it
    void send(std::string_view lines);

    static int count();       // with those that are ending
    static void waitForAll(); // after the event loop, for those that are ending
    static void clearOldLog(ExternalEngine const&);

protected:
    void setupChildProcess() override;

private:
    EngineProcess(ExternalEngine const&, Listener, std::string farewell);
    ~EngineProcess() override;

    void readLines();
    void endLine();
    void onGone();
    void end();
    void log(char const* direction, std::string_view text);

    Listener const m_listener;
    std::string const m_farewell;
    std::string m_line; // as far as it has come
    QFile m_log;        // open while the program's log is on
    qint64 m_group = 0; // the engine and whatever it has started
    bool m_isEnding = false;
};
