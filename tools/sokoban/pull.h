// Plays sokoban backwards, from the solved position.
#pragma once

#include "games/sokoban/level.h"

namespace sokoban {

struct Pulled {
    Level level;
    // Straight runs of one box that a solution needs at least. A long run is no harder to see than a short
    // one.
    int runs = 0;
};

// The position farthest from the solved one with at most one box on a goal; no runs: there is none. The room
// has walls and goals, and at most 64 cells of floor.
Pulled pullBoxes(Level const& room);

} // namespace sokoban
