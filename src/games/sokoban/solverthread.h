// Solves one level at a time beside the window. The thread has a copy of the level and touches nothing else.
#pragma once

#include "games/sokoban/solver.h"

#include <functional>

class SearchRunner;

class MySokobanSolver {
public:
    ~MySokobanSolver() { stop(); }

    // Ends a search for another level. `found` is called on the caller's thread, and only with a solution.
    void start(sokoban::Level const&, std::function<void(std::wstring const&)> found);
    void stop();

    SearchRunner* m_pRunner = nullptr; // null: it searches on the caller's thread

private:
    void log() const;

    sokoban::Level m_level;
    sokoban::Solution m_solution;
    bool m_running = false;
    std::atomic<bool> m_stop = false;
};
