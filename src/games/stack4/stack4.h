// Stack 4: stones fall to the bottom of their column; four in a line win.
#pragma once

#include "core/kinds/positiongame.h"

struct Stack4Position {
    // A column is a run of bits from the bottom, with one free bit above it, so that lines never run round an
    // edge.
    using Set = unsigned __int128;

    int rows = 9, cols = 9;
    Set stones[2] = {};
    Set line = 0; // the stones that won

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    // Seen from outside: the stone of a cell, free also off the board.
    STONE at(int row, int col) const;
    int height(int col) const;
    bool isFree(int row, int col) const;
    bool isFull() const;
    bool hasHangingStone() const; // which only a set-up can make
    Set bit(int row, int col) const { return Set(1) << (col * (rows + 1) + row); }
};

class Stack4 : public PositionGame<Stack4Position> {
public:
    Stack4();

    void onBegin(bool) override { startFrom({m_rows, m_cols}); }
    bool selectNotMyCell(CELL*, STONE) override;

protected:
    double judge(STONE side, Stack4Position const& before, Stack4Position const& after, XMove) override;
    wchar_t const* setupFault(Stack4Position const&, STONE) const override;
};
