// What the bot can tell of the puzzle on the board. It reads the cells as the person sees them.
#pragma once
#include <string>

class BaseGame;

namespace chat {

// What is left to do. Empty: there is nothing to be counted.
std::wstring leftInPuzzle(BaseGame const&);
std::wstring whatIsSafe(BaseGame const&); // in minesweeper

// --- of a sudoku
std::wstring nextDigit(BaseGame const&);                                   // one that is certain, and why
std::wstring nextCell(BaseGame const&);                                    // only where it is
std::wstring digitsOfCell(BaseGame const&, std::wstring const& sentence);  // which names the cell
std::wstring missingDigits(BaseGame const&, std::wstring const& sentence); // which may name one
std::wstring mistakes(BaseGame const&);

} // namespace chat
