// What helps on in the sudoku on the board. Each heeds the cell, the digit, and the row, column or box that
// the sentence names.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring nextDigit(BaseGame const&, std::wstring const& sentence); // one that is certain, and why
std::wstring nextCell(BaseGame const&, std::wstring const& sentence);  // only where it is
std::wstring proofOfDigit(BaseGame const&, std::wstring const& sentence);
std::wstring nearlyComplete(BaseGame const&, std::wstring const& sentence);
std::wstring techniqueNeeded(BaseGame const&);

std::wstring whyGridIsFull(BaseGame const&); // empty: it isn't

} // namespace chat
