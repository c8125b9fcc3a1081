#pragma once

#include "core/board/codes.h"

#include <vector>

namespace mylb {
class MyGraphics;
}

// The pieces that one side of shogi holds in its hand.
class DropStonePanel {
public:
    explicit DropStonePanel(STONE side)
        : m_side(side) {}

    void draw(mylb::MyGraphics*, int width, int height);
    int findDrop(int x, int y) const; // -1: none there
    // The chosen entry is dropped by the next click on the board. Choosing it again lets go of it.
    void select(int index);
    void selectByType(STONE_TYPE);
    void reset();

    int m_originX = 0, m_originY = 0; // where the panel lies beside the board: a drop slides in from there

private:
    struct Entry {
        int x, y;
        STONE_TYPE type;
    };

    std::vector<Entry> m_entries;
    STONE m_side;
    int m_selected = -1;
    int m_cellSize = 30;
};
