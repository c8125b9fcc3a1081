// The board of Halma: two camps in opposite corners, and how far each cell is from them.
#pragma once

#include "core/board/codes.h"
#include "core/sets/hopboard.h"

struct HalmaField {
    using Set = HopBoard::Set;

    // Bits of the sub-code.
    enum Option : int { FULL_CAMP_WINS = 1, MUST_EXIT = 2, MUST_JUMP = 4, DEADLINE = 8, SQUARE_CAMPS = 16 };

    HalmaField() = default;
    HalmaField(int size, int options);

    bool has(Option option) const { return options & option; }
    Set const& goal(STONE side) const { return home[otherSide(side)]; }

    int size = 0, options = 0;
    int deadline = 0; // with this move of a side its camp has to be empty; 0: never
    HopBoard board;
    Set home[2];
    int distance[2][HopBoard::MOST_CELLS] = {}; // to a side's goal, 0 in it

    // For the computer. The distance is the same on many cells; the lag tells them apart.
    int lag[2][HopBoard::MOST_CELLS] = {};
    Set doorstep[2]; // the cells just before a side's goal
};
