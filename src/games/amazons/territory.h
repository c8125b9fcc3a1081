// What a position of Amazons is worth: above all, which side gets to each free cell first.
#pragma once

#include "games/amazons/position.h"

#include <array>

// Each counts for the mover less the same for the enemy.
struct AmazonsWeights {
    struct Ownership {
        double nearness; // 1/2 for each cell that is one move away, 1/4 for two moves, ...
        double cells;    // that the side reaches first
        double perArrow; // added to both
        double balance;  // in the opening: the freest amazon's moves less the most cramped one's
    };
    Ownership queen{10, 50, 0.2, 1}, king{10, 20, -0.05, 1};
    double ownCells = 25; // out of the enemy's reach, for each amazon that is out of it too
    std::array<double, 5> cramped{700, 600, 500, 400, 300}; // amazons with 0 to 4 free neighbours
    double moves = 1;
    double quarters = 4; // in the opening: quarters of the board with an amazon
};

namespace amazons {

constexpr int MIDDLE_GAME = 21, END_GAME = 50; // from so many arrows on

// The free cells that are 1, 2, ... moves away from a side's amazons.
template<size_t MOVES>
using Distances = std::array<AmazonsPosition::Set, MOVES>;

Distances<9> kingDistances(AmazonsPosition const&, STONE side);

struct Verdict {
    double value;
    bool leavesFight; // the amazon has gone where no enemy gets to, while others are still fighting
};
// Of the position after a half-move of the side.
Verdict judge(AmazonsPosition const&, STONE side, AmazonsWeights const&);

} // namespace amazons
