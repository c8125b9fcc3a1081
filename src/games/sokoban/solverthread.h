// Solves one level at a time beside the window. The thread has a copy of the level and touches nothing else.
#pragma once

#include "games/sokoban/solver.h"

#include <functional>
#include <map>

class SearchRunner;

class MySokobanSolver {
public:
    ~MySokobanSolver() { stop(); }

    // Ends a search for another level. `done` is called on the caller's thread, unless the search is stopped.
    void start(sokoban::Level const&, std::function<void(sokoban::Solution const&)> done);
    void stop();
    // How the last search of this level ended; nothing: there was none.
    std::optional<sokoban::Solution::Outcome> outcomeOf(sokoban::Level const&) const;

    SearchRunner* m_pRunner = nullptr; // null: it searches on the caller's thread

private:
    void log() const;

    sokoban::Level m_level;
    sokoban::Solution m_solution;
    std::map<std::wstring, sokoban::Solution::Outcome> m_outcomes; // by the level's line
    bool m_running = false;
    std::atomic<bool> m_stop = false;
};
