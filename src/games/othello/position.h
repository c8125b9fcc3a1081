// The rules of Othello on any board. A disc is placed so that it encloses straight runs of enemy discs, which
// all turn. A side without such a cell is skipped. When neither has one, more discs win; in reverse, fewer.
#pragma once

#include "core/board/hashkeys.h"
#include "core/play/skippinggame.h"

template<class Board>
struct OthelloPosition {
    using Set = typename Board::Set;

    Board const* board = nullptr;
    bool reverse = false;
    Set discs[2] = {};

    Set free() const { return board->m_all - discs[STONE_X] - discs[STONE_O]; }
    Set targets(STONE side) const { return board->moves(discs[side], discs[otherSide(side)]); }
    int lead(STONE side) const { return discs[side].count() - discs[otherSide(side)].count(); }

    int moves(STONE side, XMove* list) const {
        int count = 0;
        for (int const cell : targets(side)) list[count++] = {-1, cell};
        return count;
    }

    MoveCode play(STONE side, XMove move) {
        STONE const enemy = otherSide(side);
        Set const flipped = board->flips(move.to, discs[side], discs[enemy]);
        discs[side] = discs[side] | flipped | Set::of(move.to);
        discs[enemy] = discs[enemy] - flipped;
        if (!targets(enemy).empty()) return move_OK;
        if (!targets(side).empty()) return move_AGAIN;
        return nuvik::resultOfLead(reverse ? -lead(side) : lead(side));
    }

    uint64_t key() const {
        uint64_t key = 0;
        for (Set const& set : discs)
            for (uint64_t const word : set.words) key = mixBits(key ^ word);
        return key;
    }

    bool read(BaseBoard const& cells) {
        discs[STONE_X] = discs[STONE_O] = {};
        for (int const cell : board->m_all)
            if (STONE const stone = cells.m_cells[cell].m_stone; isSide(stone)) discs[stone].add(cell);
        return true;
    }

    STONE stone(int cell) const {
        if (!board->m_all.has(cell)) return board->m_hole;
        return discs[STONE_X].has(cell) ? STONE_X : discs[STONE_O].has(cell) ? STONE_O : STONE_FREE;
    }
    STONE_TYPE type(int) const { return type_STONE; }
};
