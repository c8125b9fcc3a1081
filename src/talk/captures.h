// What has been taken, and what could be. Both are found out by playing on beside the board.
#pragma once
#include "core/board/codes.h"

#include <string>

namespace chat {

// All for a game for two that is going on. Empty: nothing.
std::wstring takenByLastTurn();     // "pawn e5"
std::wstring couldTake(STONE side); // with one turn from here: "pawn e5 (protected), queen d4"
bool mustTake();                    // every move of the side to move takes a piece

} // namespace chat
