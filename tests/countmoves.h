// The number of ways to make so many steps from a position: a check of a game's rules.
#pragma once

#include "core/board/move.h"

#include <cstdint>
#include <vector>

template<class Position>
uint64_t countMoves(Position const& position, STONE side, int depth) {
    static std::vector<std::vector<XMove>> lists(16, std::vector<XMove>(MAX_MOVES)); // by depth
    XMove* const list = lists.at(depth).data();
    int const count = position.moves(side, list);
    if (depth == 1) return uint64_t(count);
    uint64_t sum = 0;
    for (int i = 0; i < count; ++i) {
        Position after = position;
        MoveCode const code = after.play(side, list[i]);
        if (!isEnd(code)) sum += countMoves(after, code == move_AGAIN ? side : otherSide(side), depth - 1);
    }
    return sum;
}
