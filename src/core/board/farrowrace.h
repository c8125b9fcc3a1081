// A race on 8 x 8 in which X goes up the rows and O down, and pieces take by landing on each other. Who gets
// one to the far row, or takes the last enemy, has won. A game adds how its pieces move.
#pragma once

#include "core/board/stonesets.h"

struct FarRowRace : StoneSets {
    static constexpr uint64_t FAR_ROW[2] = {nuvik::LAST_ROW, nuvik::FIRST_ROW};

    MoveCode play(STONE side, XMove move) {
        carry(side, move);
        return hasArrived(side) || !men[otherSide(side)] ? move_WIN : move_OK;
    }
    bool read(BaseBoard const& board) { return StoneSets::read(board) && !blocked && !setupFault(); }

    bool hasArrived(STONE side) const { return men[side] & FAR_ROW[side]; }
    wchar_t const* setupFault() const {
        if (!men[STONE_X] || !men[STONE_O]) return L"setup_no_piece";
        return hasArrived(STONE_X) || hasArrived(STONE_O) ? L"setup_over" : nullptr;
    }
};
