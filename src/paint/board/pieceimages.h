#pragma once

#include "base/image.h"

// The pictures of the pieces, by what tells them apart; a missing one is null or empty.
struct PieceImages {
    using Image = mylb::MyBaseImage const*;

    Image chess[4][6][2] = {};         // size, kind from the pawn on, side
    Image shogi[3][14][2][2] = {};     // size, kind, side, with hints
    Image shogiWestern[3][14][2] = {}; // size, kind, side
    Image shogiAlfaerie[14][2] = {};   // kind, side
    Image xiangqi[7][7][2] = {};       // kind, set (three sizes of china, three of western, alfaerie), side
    Image catsDogs[2] = {}, musketeers[2] = {}, sokoban[2] = {};
    Image boxOnGoal = nullptr;
    Image mines[3] = {}, flags[3] = {}; // tiny, small, large
    Image dice = nullptr;
};
