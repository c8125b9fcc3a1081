// The cells of the board that a sentence names.
#pragma once
#include "core/board/move.h"

#include <QString>

#include <string>
#include <vector>

class BaseBoard;
class CELL;

namespace chat {

// "c4 and d4", "on 14", "the second row", "the top left corner", "all corners", "the middle box". Empty:
// none.
std::vector<CELL*> cellsNamedIn(std::wstring const& sentence);
std::vector<CELL*>
cellsCalledIn(std::wstring const& sentence); // only those by their own names: "c4", "on 14"

QString withLetteredCells(QString text); // "r5c7" of a sudoku is "g5"

bool goesUp(BaseBoard const&, STONE side); // on the screen, towards the other side
bool isMirrored(BaseBoard const&);         // the first column is seen at the right

} // namespace chat
