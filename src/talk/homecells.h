// Where pieces are put of which nobody says where.
#pragma once
#include "talk/gamecopy.h"

namespace chat {

// So many of the cells: free ones first, then where such a piece stands as a game begins, then near to its
// side and to the middle. No pawn comes on the first or last row.
std::vector<CELL*> choose(std::vector<CELL*> cells, int count, STONE side, STONE_TYPE kind);
std::vector<CELL*> choose(int count, STONE side, STONE_TYPE kind); // of the whole board

// A side has one king, and no game begins with more.
bool isOnlyKing(STONE_TYPE kind);

} // namespace chat
