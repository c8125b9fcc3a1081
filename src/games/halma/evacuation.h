// Against Halma's deadline. Whether a large camp gets empty in time is decided dozens of moves ahead, where
// no search looks. But the enemy is far away then, so one side can work it out alone.
#pragma once

#include "games/halma/position.h"

#include <optional>

struct Evacuation {
    XMove first;
    int moves; // until the camp is empty
};

// A short way for the side to empty its camp, if the enemy stood still. None: it has found none.
std::optional<Evacuation> planEvacuation(HalmaPos const&, STONE side);
