// Names of move notations, and small codes in move texts. Reading and printing moves: BaseBoard::fromString,
// BaseBoard::toString, CELL::toString.
#pragma once

#include "core/board/codes.h"

#include <string>

namespace nuvik {

wchar_t const* getNotationName(MoveNotation);
MoveNotation notationByName(std::wstring const&); // notation_NONE: no such name
// Shogi's own texts name a drop by its piece and cell, which in other programs' files is a pawn's move.
MoveNotation storedNotation(MoveNotation);
// Numbered squares are only meant when the text begins with a number.
MoveNotation checkNotation(std::wstring const& text, MoveNotation);

void diceToValue(STONE_TYPE, int& a, int& b); // 0, 0: no dice
STONE_TYPE valueToDice(int a, int b);

// Points of the backgammon board, which lie in its first and its last row.
int rowColToBackgammonPos(int row, int col);
void backgammonPos(int point, int& row, int& col); // column 15: no such point

// "a" to "z", then "aa", "ab".
std::wstring columnName(int col, MoveNotation);

} // namespace nuvik
