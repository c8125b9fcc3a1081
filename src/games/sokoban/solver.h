// The shortest solution of a level, by a breadth-first search over single steps.
#pragma once

#include "games/sokoban/level.h"

#include <atomic>

namespace sokoban {

// With all that the allocator adds, the program stays below 1 GB.
constexpr size_t SOLVER_MEMORY = 800'000'000;

struct Solution {
    enum Outcome { FOUND, IMPOSSIBLE, GIVEN_UP, STOPPED };

    Outcome outcome = IMPOSSIBLE;
    std::wstring steps; // a letter each, capitals for pushes; of equally short ones the first by DIRECTIONS
    size_t states = 0, bytes = 0;
};

// Gives up when it needs more than `memory` bytes. Another thread may set `stop`.
Solution solveSokoban(Level const&, std::atomic<bool> const& stop = false, size_t memory = SOLVER_MEMORY);

} // namespace sokoban
