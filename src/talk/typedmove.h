// Moves that are typed, or copied from anywhere: "e2-e4", "e2e4", "e2 to e4", "1. e4", "Nf3", "knight takes
// f3", "C2=5", "11-15", "h8". In sudoku "e5=7" enters a digit, and in minesweeper "flag e5" sets a flag.
#pragma once
#include <string>

namespace chat {

// The answer: what was played, or why not. Empty: the text doesn't read as a move.
std::wstring playTyped(std::wstring const& text);

std::wstring whyNoMove(); // empty: a person may move or throw now
void uncoverBoard();      // closes a menu or a page on it

} // namespace chat
