// What the bot can tell of the sudoku on the board. It reads the cells as the person sees them.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring givenDigits(BaseGame const&);
std::wstring enteredDigits(BaseGame const&); // and how many were missing at first

// These heed the cell, the digit, and the row, column or box that the sentence names.
std::wstring mistakes(BaseGame const&, std::wstring const& sentence);
std::wstring digitsOfCell(BaseGame const&, std::wstring const& sentence);
std::wstring missingDigits(BaseGame const&, std::wstring const& sentence);
std::wstring whereDigitFits(BaseGame const&, std::wstring const& sentence);
std::wstring whereDigitStands(BaseGame const&, std::wstring const& sentence);
std::wstring solutionThere(BaseGame const&, std::wstring const& sentence); // empty: of no part

} // namespace chat
