// What the open numbers of minesweeper prove. No hidden mine is looked at.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring safeCells(BaseGame const&);
std::wstring mineCells(BaseGame const&);
std::wstring mustGuess(BaseGame const&);
std::wstring isCellSafe(BaseGame const&, std::wstring const& question); // which names it
std::wstring countMines(BaseGame const&, std::wstring const& question); // round a cell, if one is named
std::wstring wrongFlags(BaseGame const&);
std::wstring fatalClick(BaseGame const&); // could it have been known?

} // namespace chat
