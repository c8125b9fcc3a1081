// What most positions on up to 64 cells begin with: plain stones of two sides, and cells that are blocked.
#pragma once

#include "core/board/board.h"
#include "core/board/hashkeys.h"
#include "core/board/setmoves.h"
#include "core/sets/board64.h"

// The stones that have won are shown marked. They are still on the board when a set-up begins after the end.
constexpr STONE marked(STONE side) { return side == STONE_X ? STONE_X_MARKED : STONE_O_MARKED; }
constexpr STONE unmarked(STONE stone) {
    return stone == STONE_X_MARKED ? STONE_X : stone == STONE_O_MARKED ? STONE_O : stone;
}

struct StoneSets {
    uint64_t men[2] = {}; // bit = the cell's index
    uint64_t blocked = 0;

    uint64_t occupied() const { return men[0] | men[1] | blocked; }
    // Onto a free cell, or in place of whatever stands there.
    void carry(STONE side, XMove move) {
        men[otherSide(side)] &= ~nuvik::bit(move.to);
        men[side] = (men[side] & ~nuvik::bit(move.from)) | nuvik::bit(move.to);
    }

    uint64_t key() const { return mixBits(mixBits(mixBits(blocked) ^ men[0]) ^ men[1]); }
    bool read(BaseBoard const& board) {
        *this = {};
        for (CELL const& cell : board.cells()) {
            STONE const stone = unmarked(cell.m_stone);
            if (isSide(stone)) men[stone] |= nuvik::bit(cell.m_index);
            if (stone == STONE_BLOCKED) blocked |= nuvik::bit(cell.m_index);
        }
        return true;
    }
    STONE stone(int cell) const {
        uint64_t const bit = nuvik::bit(cell);
        return men[STONE_X] & bit   ? STONE_X
               : men[STONE_O] & bit ? STONE_O
               : blocked & bit      ? STONE_BLOCKED
                                    : STONE_FREE;
    }
    STONE_TYPE type(int) const { return type_STONE; }
};

// What a cell shows, of two sides' sets of several words.
template<int WORDS>
constexpr STONE stoneAt(mylb::uXInteger<WORDS> const (&men)[2], int cell) {
    return men[STONE_X].has(cell) ? STONE_X : men[STONE_O].has(cell) ? STONE_O : STONE_FREE;
}

// A cell's neighbours or its knight's cells as a set.
constexpr uint64_t setOfLinks(std::span<CELL* const> links) {
    uint64_t set = 0;
    for (CELL const* const cell : links)
        if (cell) set |= nuvik::bit(cell->m_index);
    return set;
}

// What clicks go through while a position with blocked cells is set up.
constexpr STONE nextStoneOrBlock(STONE stone) {
    return stone == STONE_X         ? STONE_O
           : stone == STONE_O       ? STONE_BLOCKED
           : stone == STONE_BLOCKED ? STONE_FREE
                                    : STONE_X;
}
