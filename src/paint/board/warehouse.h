// Sokoban's board: brick walls that join, floor only within them, goals, boxes and the keeper.
#pragma once

#include "base/graphics.h"
#include "paint/board/pieceimages.h"

class BaseBoard;
class CELL;

class Warehouse {
public:
    Warehouse(mylb::MyGraphics&, BaseBoard const&);

    void drawBuilding() const;
    void drawPieces(PieceImages const&) const;

private:
    void drawFloor(CELL const&) const;
    void drawGoal(CELL const&) const;
    void drawWall(CELL const&) const;
    void fill(int x, int y, int w, int h, mylb::BaseRGB, double alpha = 1) const;
    bool isWall(int row, int col) const;

    mylb::MyGraphics& m_surface;
    BaseBoard const& m_board;
    int const m_size, m_line; // of a cell, and of the joints between bricks
};
