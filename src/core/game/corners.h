// The corners of the hexagonal board of Othello's relatives.
#pragma once

class BaseGame;
class CELL;

// A corner and the cells of the two edges that leave it.
struct MyCorner {
    CELL* corner = nullptr;
    int const *firstEdge = nullptr, *secondEdge = nullptr;
};

namespace nuvik {

// Fills six corners of a hexagon with 91 cells and returns the length of an edge; 0 on any other board.
int setCorners(MyCorner* corners, BaseGame const&);

} // namespace nuvik
