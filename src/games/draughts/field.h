#pragma once

#include "core/sets/cellset.h"
#include "games/draughts/rules.h"

namespace draughts {

template<int WORDS>
using CellSet = mylb::uXInteger<WORDS>;

constexpr int wordsOf(Board board) {
    switch (board) {
    case Board::Square8:
    case Board::Hexagon61: return 1;
    case Board::Square10:
    case Board::Rows8Of10:
    case Board::Hexagon91: return 2;
    case Board::Square12: return 3;
    }
    return 0;
}

// The same by the size of the board: rows of a square one, or the longest row of a hexagon.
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
