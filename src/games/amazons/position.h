// The rules of Amazons, on 10 x 10: a turn is a queen's move of one of four amazons, then an arrow that she
// shoots like a queen, and that blocks its cell for good. A side whose amazons are all shut in has lost.
#pragma once

#include "core/board/board.h"
#include "core/sets/cellset.h"

struct AmazonsPosition {
    using Set = nuvik::u128Integer;
    static constexpr int SIZE = 10, AMAZONS = 4;
    static inline nuvik::Board128 const& grid = nuvik::Board128::of(SIZE, SIZE);

    Set amazons[2], arrows;
    int shooter = -1; // the amazon that has moved, while her arrow is due

    static AmazonsPosition start();

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const { return isSide(stone(cell)) ? type_QUEEN : type_STONE; }

    Set occupied() const { return amazons[STONE_X] | amazons[STONE_O] | arrows; }
    Set free() const { return grid.m_all - occupied(); }
    Set targets(int cell) const {
        return grid.rookMoveClean(occupied(), cell) | grid.bishopMoveClean(occupied(), cell);
    }
    bool isShutIn(STONE side) const;
};
