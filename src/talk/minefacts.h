// What the open numbers of minesweeper prove. No hidden mine is looked at.
#pragma once
#include <string>

class BaseGame;
class CELL;

namespace chat {

std::wstring safeCells(BaseGame const&);
std::wstring mineCells(BaseGame const&);
std::wstring mustGuess(BaseGame const&);
std::wstring isCellSafe(BaseGame const&, std::wstring const& question); // which names it
// Of the named cell, or else of the first of which anything is proved. Empty: there is none.
std::wstring whyProved(BaseGame const&, std::wstring const& question);
std::wstring riskOfMine(BaseGame const&, std::wstring const& question); // on any cell, if none is named
// A safe one, or else that with the least risk. Null: only mines are left.
CELL const* cellToOpen(BaseGame const&);
std::wstring countMines(BaseGame const&, std::wstring const& question); // round a cell, if one is named
std::wstring wrongFlags(BaseGame const&);
std::wstring fatalClick(BaseGame const&); // could it have been known?

} // namespace chat
