// What the open numbers of minesweeper prove. No hidden mine is looked at.
#pragma once
#include <set>
#include <vector>

class CELL;

namespace chat::mines {

using Cells = std::set<int>; // by index

struct Proof {
    Cells safe, mines;
};
Proof prove();

// So many of these cells hide a mine.
struct Clue {
    Cells cells;
    int mines;
};
std::vector<Clue> cluesBeside(Proof const&); // what the numbers tell of the cells that aren't proved

bool isOpened(CELL const&); // without a mine
bool hasFlag(CELL const&);

} // namespace chat::mines
