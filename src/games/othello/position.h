// The rules of Othello on any board. A disc is placed so that it encloses straight runs of enemy discs, which
// all turn. A side without such a cell is skipped. When neither has one, more discs win; in reverse, fewer.
#pragma once

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"

template<class Board>
struct OthelloPosition {
    using Set = typename Board::Set;

    Board const* board = nullptr;
    bool reverse = false;
    Set discs[2] = {};

    Set free() const { return board->m_all - discs[STONE_X] - discs[STONE_O]; }
    Set targets(STONE side) const { return board->moves(discs[side], discs[otherSide(side)]); }
    bool canMove(STONE side) const { return !targets(side).empty(); }
    int lead(STONE side) const { return discs[side].count() - discs[otherSide(side)].count(); }

    int moves(STONE side, XMove* list) const { return listDrops(list, targets(side)); }

    MoveCode play(STONE side, XMove move) {
        STONE const enemy = otherSide(side);
        Set const flipped = board->flips(move.to, discs[side], discs[enemy]);
        discs[side] = discs[side] | flipped | Set::of(move.to);
        discs[enemy] = discs[enemy] - flipped;
        return nuvik::nextTurn(*this, side, nuvik::resultOfLead(reverse ? -lead(side) : lead(side)));
    }

    uint64_t key() const { return keyOfSets(0, discs[STONE_X], discs[STONE_O]); }

    bool read(BaseBoard const& cells) {
        discs[STONE_X] = discs[STONE_O] = {};
        for (int const cell : board->m_all)
            if (STONE const stone = cells.m_cells[cell].m_stone; isSide(stone)) discs[stone].add(cell);
        return true;
    }

    STONE stone(int cell) const { return board->m_all.has(cell) ? stoneAt(discs, cell) : board->m_hole; }
    STONE_TYPE type(int) const { return type_STONE; }
};
