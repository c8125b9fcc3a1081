// What a disc turns on 8 x 8, in Othello and in Troll.
#pragma once

#include "core/sets/board64.h"

namespace nuvik {

// The enemy discs that lie in a straight run between the cell and an own disc.
constexpr uint64_t flippedBy(int cell, uint64_t own, uint64_t enemy) {
    uint64_t const straight = rookAttacks(cell, ~enemy), below = bit(cell) - 1;
    CellLines const& lines = LINES[cell];
    uint64_t flipped = 0;
    for (uint64_t const seen :
         {straight & lines.column, straight & ~lines.column, lineAttacks(lines.falling, cell, ~enemy),
          lineAttacks(lines.rising, cell, ~enemy)})
        for (uint64_t const run : {seen & below, seen & ~below}) flipped |= run & own ? run : 0;
    return flipped & enemy;
}

} // namespace nuvik
