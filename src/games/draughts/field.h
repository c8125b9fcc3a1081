// The board of a draughts game, as its rules see it.
#pragma once

#include "core/sets/cellset.h"
#include "games/draughts/rules.h"

namespace draughts {

template<int WORDS>
using CellSet = mylb::uXInteger<WORDS>;

// What a set needs, by the rows of a square board or the longest row of a hexagon.
constexpr int wordsOf(int rows, int longestRow) {
    return rows == 12 ? 3 : rows == 10 || longestRow == 11 ? 2 : 1;
}

// The rules laid out on their board: what lies next to each cell, and the cells and directions of each side.
template<int WORDS>
struct Field {
    using Cells = CellSet<WORDS>;

    explicit Field(Rules const& rules);

    int opposite(int direction) const { return directions == 6 ? (direction + 3) % 6 : direction ^ 1; }

    Rules rules;
    int cells = 0;
    int directions = 8;
    int16_t next[WORDS * 64][8]; // the neighbour in each direction, -1 beyond the board
    Cells playing;
    Cells border;
    Cells start[2];
    Cells crowning[2];
    Directions steps[2];
    Directions captures[2];
};

extern template struct Field<1>;
extern template struct Field<2>;
extern template struct Field<3>;

} // namespace draughts
