// Where pieces are put of which nobody says where.
#pragma once
#include "talk/gamecopy.h"

namespace chat {

// So many of the cells: free ones first, then where such a piece stands as a game begins, then near to its
// side and to the middle. No pawn comes on the first or last row.
std::vector<CELL*> choose(std::vector<CELL*> cells, int count, STONE side, STONE_TYPE kind);
std::vector<CELL*> choose(int count, STONE side, STONE_TYPE kind); // of the whole board

// For each cell the one where the other side has what this side has here: in chess e8 for e1, in checkers the
// one across the middle. Null: there is none.
std::vector<CELL*> oppositeCells();

// A side has one king, and no game begins with more.
bool isOnlyKing(STONE_TYPE kind);

} // namespace chat
