// The rules of Blue and Gray, on 9 x 9: each captain walks its own path to the centre, and the first one
// there wins. Guards step like kings, but never onto the centre. They have to jump enemy guards along rows
// and columns, and to go on while they can. A side without a move has lost.
// Option: a lead of four steps wins.
#pragma once

#include "core/board/board.h"
#include "core/sets/cellset.h"

struct GrayBluePosition {
    using Set = nuvik::u128Integer;
    static constexpr int SIZE = 9, CENTRE = 40, LAST_STEP = 17, WINNING_LEAD = 4;
    static inline nuvik::Board128 const& grid = nuvik::Board128::of(SIZE, SIZE);

    bool leadWins = false;
    Set guards[2];
    int steps[2] = {}; // that the captains have gone
    int jumper = -1;   // the guard that has to go on

    static GrayBluePosition start(bool leadWins);
    static constexpr int pathCell(STONE side, int step) {
        return side == STONE_X ? PATH[step] : 2 * CENTRE - PATH[step];
    }

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&); // false unless each side has one captain, on its path
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const;

    int captain(STONE side) const { return pathCell(side, steps[side]); }
    Set pieces(STONE side) const { return guards[side] | Set::of(captain(side)); }
    Set occupied() const { return pieces(STONE_X) | pieces(STONE_O); }
    bool hasArrived(STONE side) const { return steps[side] == LAST_STEP; }
    bool winsByLead(STONE side) const {
        return leadWins && steps[side] - steps[otherSide(side)] >= WINNING_LEAD;
    }
    bool captainCanGo(STONE side) const;
    bool mustJump(STONE side) const;

private:
    static constexpr int PATH[LAST_STEP + 1] = {4,  12, 21, 30, 38, 28, 37, 36, 46,
                                                54, 55, 64, 56, 66, 57, 58, 48, CENTRE};

    Set openToGuards() const { return grid.m_all - occupied() - Set::of(CENTRE); }
    Set landings(STONE side, int direction) const;
    bool canMove(STONE side) const;
};
