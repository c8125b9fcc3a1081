// Cells that are told by a piece: "next to the king", "in front of him".
#pragma once
#include "core/board/cell.h"

#include <string>
#include <vector>

namespace chat {

struct Nearness {
    std::wstring before;      // what is said before it: "a queen"
    std::vector<CELL*> cells; // the nearest first
    STONE side = STONE_FREE;  // of the piece that they are near to
    bool isSaid = false;      // without cells: no such piece is there
};
Nearness nearnessIn(std::wstring const& text);

} // namespace chat
