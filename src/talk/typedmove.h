// Moves that are typed, or copied from anywhere: "e2-e4", "e2e4", "e2 to e4", "1. e4", "Nf3", "knight takes
// f3", "C2=5", "11-15", "h8", "P-K4". In sudoku "e5=7" enters a digit, in minesweeper "flag e5" sets a flag,
// and "roll" throws the dice.
#pragma once
#include "core/board/move.h"

#include <optional>
#include <string>
#include <vector>

class BaseBoard;

namespace chat {

// The answer: what was played, or why not. Empty: the text doesn't read as a move.
std::wstring playTyped(std::wstring const& text);

std::wstring moveNamedIn(std::wstring const& sentence); // "please play e2 to e4"; empty: none
// "Is Nxe5 sound?", "d3 or d4?": those that are legal; nothing: none is written.
std::optional<std::vector<XMove>> movesWrittenIn(std::wstring const& sentence, bool isCellEnough);
std::wstring nameOf(BaseBoard const&, XMove const&); // as the game writes it
// In minesweeper "flag " or "unflag ", to be put before a cell; empty: it shall be opened.
std::wstring flagOrderIn(std::wstring const& sentence);

std::wstring whichOf(std::vector<std::wstring> const& moves); // asks for one of them
std::wstring whyNoMove();                                     // empty: a person may move or throw now
void uncoverBoard();                                          // closes a menu or a page on it

} // namespace chat
