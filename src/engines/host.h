// Puts the core's questions to the engines in play, and brings their answers to the controller.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

class EngineSession;
class ExternalEngine;

namespace engines {
struct Answer;
}

class EngineHost {
public:
    EngineHost();
    ~EngineHost(); // no engine is left after it

    // As in MyEnv.
    void search(ExternalEngine&);
    bool command(ExternalEngine*, std::wstring const& command);
    // Greets a process of its own, whether the engine plays or not.
    void about(ExternalEngine const&, std::function<void(std::wstring const&)> show);

    void endThoseOutOfPlay();

private:
    EngineSession& sessionOf(ExternalEngine const&);
    void play(ExternalEngine&, int turn, engines::Answer const&);
    void estimate(ExternalEngine const&);
    void quit(ExternalEngine const*);

    std::map<ExternalEngine const*, std::unique_ptr<EngineSession>> m_sessions;
    std::unique_ptr<EngineSession> m_asked; // about itself
};
