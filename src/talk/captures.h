// What has been taken, and what could be. Both are found out by playing on beside the board.
#pragma once
#include "core/board/move.h"

#include <string>
#include <vector>

namespace chat {

// All for a game for two that is going on. Empty: nothing.
std::wstring takenByLastTurn();         // "pawn e5"
std::wstring takenSoFar(STONE from);    // "1 x knight, 3 x pawn"
int lossOfLast(STONE from, STONE_TYPE); // its place in the history; -1: none of them was taken
bool mustTake();                        // every move of the side to move takes a piece

// With one turn from here.
struct Chances {
    std::wstring taken; // "pawn e5 (protected), queen d4"
    std::wstring wins;  // the moves that do
};
Chances chancesOf(STONE side);

struct Capture {
    XMove move; // or the first step of one
    int cell;   // of what it takes
};
std::vector<Capture> capturesNow();   // of the side to move
std::wstring takenByMoveTo(int cell); // "d4, e5"
std::wstring largestCaptures();       // the moves that take most with their first step: "d3, c4: 5"

} // namespace chat
