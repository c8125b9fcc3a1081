// What the bot does in a puzzle when it is told to, as far as a person could. Empty: that isn't for the one
// on the board.
#pragma once
#include <string>

namespace chat {

// In sudoku, digits of the solution: those of the cells or of the digit that are named, else the next one.
std::wstring fillIn(std::wstring const& sentence);
// In sudoku, the person's digits on the cells that are named, of the digit that is named, or the wrong ones.
std::wstring erase(std::wstring const& sentence);
// In minesweeper, opens what the numbers prove safe, or flags the mines that they prove.
std::wstring sweep(std::wstring const& sentence);

// In both, "flag b4 and b5", "a 4 in b2 and a 5 in b3". Empty, too: a part of it is no move.
std::wstring playSeveral(std::wstring const& sentence);
// In the others, the next move on the way to the solution.
std::wstring stepOn();
// In Puzzle 15, the tiles anew.
std::wstring shuffleTiles();

} // namespace chat
