// The boards of the puzzles that are read rather than moved on. Their paper and ink follow from the scheme's
// two colours for numbers on cells.
#pragma once

#include "base/graphics.h"

class BaseBoard;
class BaseGame;
class CELL;
struct OutputAttributes;

namespace puzzleboards {

// Over the board's picture: boxes, lines and digits.
void drawSudokuBlocks(mylb::MyGraphics&, BaseBoard const&, CELL const* selected);
// The nine digits below the grid; those that fit the selected cell stand out. Says where clicks will hit.
void drawRow(mylb::MyGraphics&, BaseBoard&, BaseGame const&, CELL const* selected);

struct MinePictures {
    mylb::MyBaseImage const* mine;
    mylb::MyBaseImage const* flag;
};
// Over the board's picture: closed cells as raised tiles, opened ones flat with their numbers.
void drawMinefield(mylb::MyGraphics&, BaseBoard const&, MinePictures);

// What numbered tiles slide on, and one of them.
void drawTray(mylb::MyGraphics&, OutputAttributes const&);
void drawTile(mylb::MyGraphics&, int x, int y, int cellSize, int number);

} // namespace puzzleboards
