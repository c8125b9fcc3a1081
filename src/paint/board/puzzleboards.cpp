#include "paint/board/puzzleboards.h"

#include "base/color.h"
#include "base/style.h"
#include "core/game/basegame.h"
#include "paint/board/tools.h"

#include <algorithm>
#include <string>

namespace puzzleboards {

namespace {

using mylb::BaseColorItem;
using mylb::BaseRGB;
using mylb::filled;
using mylb::mix;
using mylb::MyGraphics;

constexpr BaseRGB WHITE{255, 255, 255}, BLACK{};
constexpr unsigned CENTRED = 0x84;

BaseRGB ink() { return g_curStyle->markedText1; }
BaseRGB pen() { return g_curStyle->markedText2; }
BaseRGB paper() { return mylb::contrast(ink(), WHITE) > mylb::contrast(ink(), BLACK) ? WHITE : BLACK; }

// Writes numbers in the middle of squares, and leaves the surface's font as it was.
class Numbers {
public:
    Numbers(MyGraphics& g, int square)
        : m_g(g)
        , m_square(square)
        , m_letters(g, square * 2 / 3) {}
    ~Numbers() { setBold(false); }

    void setBold(bool bold) {
        m_g.m_bold = bold;
        m_g.onTextStyleChange();
    }

    void draw(int x, int y, int number, BaseRGB color) {
        m_g.setTextColor(color);
        m_g.drawText(x - m_square / 2, y - m_square / 2, m_square, m_square, std::to_wstring(number),
                     CENTRED);
    }

private:
    MyGraphics& m_g;
    int const m_square;
    Letters const m_letters;
};

// ----- sudoku

constexpr int BOX = 3, SIDE = BOX * BOX;
// How much of the board's picture the paper hides, and how much ink a line between two cells gets.
constexpr double LIGHT_BOX = 0.92, DARK_BOX = 0.68, SELECTED_CELL = 0.25, THIN_LINE = 0.35;

int strongLine(int cellSize) { return std::max(cellSize / 18, 2); }

void drawSudokuLines(MyGraphics& g, OutputAttributes const& layout) {
    int const size = layout.m_cellWidth;
    for (int i = 0; i <= SIDE; ++i) {
        int const width = i % BOX ? 1 : strongLine(size), length = SIDE * size + width;
        int const left = layout.m_left - width / 2, top = layout.m_top - width / 2;
        BaseColorItem const line = filled(ink(), i % BOX ? THIN_LINE : 1);
        g.drawRectangle(left + i * size, top, width, length, line);
        g.drawRectangle(left, top + i * size, length, width, line);
    }
}

void drawSelection(MyGraphics& g, CELL const& cell, int size) {
    g.drawRectangle(cell.m_left, cell.m_top, size, size, g_curStyle->selectedCell);
    BaseColorItem frame = filled(paper(), SELECTED_CELL);
    frame.setRGBEdge(pen().red, pen().green, pen().blue);
    frame.border = strongLine(size);
    g.drawRectangle(cell.m_left + 1, cell.m_top + 1, size - 2, size - 2, frame);
}

// ----- tiles that slide

BaseRGB tile() { return g_curStyle->lightTile ? g_curStyle->lightTile->meanColor() : paper(); }
BaseRGB tray() { return mix(g_curStyle->darkTile ? g_curStyle->darkTile->meanColor() : pen(), BLACK, 0.4); }

// ----- minesweeper

constexpr double OPENED_CELL = 0.8, TILE_PALENESS = 0.5, TILE_LIGHT = 0.5, TILE_SHADE = 0.45;

// The cells of a minefield, be they squares or hexagons.
class Tiles {
public:
    Tiles(MyGraphics& g, BaseBoard const& board)
        : m_g(g)
        , m_isHexagon(board.m_dimension == 6)
        , m_size(board.m_layout.m_cellWidth) {}

    int width() const { return m_isHexagon ? 2 * m_size : m_size; }
    int room() const { return width() * (m_isHexagon ? 80 : 88) / 100; } // the square for what a cell shows

    void drawFlat(CELL const& cell, BaseColorItem item) {
        BaseRGB const line = mix(paper(), ink(), THIN_LINE);
        item.setRGBEdge(line.red, line.green, line.blue);
        item.border = 1;
        draw(cell, 0, 0, item);
    }

    // Lit from the upper left.
    void drawRaised(CELL const& cell) {
        BaseRGB const face = mix(pen(), paper(), TILE_PALENESS);
        int const bevel = width() / 32 + 1;
        draw(cell, 0, 0, filled(mix(face, BLACK, TILE_SHADE)));
        draw(cell, bevel, -bevel / 2, filled(mix(face, WHITE, TILE_LIGHT)));
        draw(cell, 2 * bevel, 0, filled(face));
    }

private:
    void draw(CELL const& cell, int inset, int shift, BaseColorItem const& item) {
        if (m_isHexagon) return m_g.drawH(cell.m_x + shift, cell.m_y + shift, m_size - inset, item);
        m_g.drawRectangle(cell.m_left + inset + shift, cell.m_top + inset + shift, m_size - 2 * inset,
                          m_size - 2 * inset, item);
    }

    MyGraphics& m_g;
    bool const m_isHexagon;
    int const m_size;
};

} // namespace

void drawSudokuBlocks(MyGraphics& g, BaseBoard const& board, CELL const* selected) {
    OutputAttributes const& layout = board.m_layout;
    int const size = layout.m_cellWidth, boxSize = BOX * size;
    for (int box = 0; box < SIDE; ++box)
        g.drawRectangle(layout.m_left + box % BOX * boxSize, layout.m_top + box / BOX * boxSize, boxSize,
                        boxSize, filled(paper(), box % 2 ? DARK_BOX : LIGHT_BOX));
    drawSudokuLines(g, layout);
    if (selected) drawSelection(g, *selected, size);

    Numbers numbers(g, size);
    for (CELL const& cell : board.cells())
        if (cell.m_mark2) numbers.draw(cell.m_x, cell.m_y, cell.m_mark2, pen());
    numbers.setBold(true);
    for (CELL const& cell : board.cells())
        if (cell.m_mark) numbers.draw(cell.m_x, cell.m_y, cell.m_mark, ink());
}

void drawRow(MyGraphics& g, BaseBoard& board, BaseGame const& game, CELL const* selected) {
    OutputAttributes const& layout = board.m_layout;
    int const size = layout.m_cellWidth, gap = size / 16 + 1, key = size - 2 * gap;
    int const top = layout.m_bottom + size / 4;
    board.m_footerRect = {layout.m_left, layout.m_right, top, top + size};

    BaseColorItem lit = filled(paper());
    lit.setRGBEdge(pen().red, pen().green, pen().blue);
    lit.border = strongLine(size);
    // Pale says "doesn't fit", and only a selected cell can say so.
    BaseRGB const pale = g_curStyle->sudokuUndRow;
    BaseRGB const unlit = selected ? pale : mylb::readableOn(mylb::meanColor(g_curStyle->footerRow), pale);
    Numbers numbers(g, key);
    for (int i = 0; i < SIDE; ++i) {
        int const left = layout.m_left + i * size;
        bool const fits = selected && game.isValidFooterValue(selected, i);
        g.drawRoundRectangle(left + gap, top + gap, key, key, 2 * gap, fits ? lit : g_curStyle->footerRow);
        numbers.setBold(fits);
        numbers.draw(left + size / 2, top + size / 2, i + 1, fits ? pen() : unlit);
    }
}

void drawTray(MyGraphics& g, OutputAttributes const& layout) {
    int const left = layout.m_left, top = layout.m_top;
    g.drawRectangle(left, top, layout.m_right - left, layout.m_bottom - top, filled(tray()));
}

void drawTile(MyGraphics& g, int x, int y, int cellSize, int number) {
    BaseRGB const face = tile();
    int const size = cellSize - cellSize / 24 - 1, edge = cellSize / 32 + 1, corner = cellSize / 8;
    auto const layer = [&](int inset, int shift, BaseRGB color) {
        int const side = size - 2 * inset;
        g.drawRoundRectangle(x - side / 2 + shift, y - side / 2 + shift, side, side, corner, filled(color));
    };
    layer(0, 0, mix(face, BLACK, TILE_SHADE / 2));
    layer(edge, -edge / 2, mix(face, WHITE, TILE_LIGHT));
    layer(2 * edge, 0, face);
    Numbers numbers(g, size * 7 / 8);
    numbers.setBold(true);
    numbers.draw(x, y, number, mylb::readableOn(face, mix(tray(), BLACK, TILE_SHADE)));
}

void drawMinefield(MyGraphics& g, BaseBoard const& board, MinePictures pictures) {
    Tiles tiles(g, board);
    int const room = tiles.room();
    Numbers numbers(g, room);
    numbers.setBold(true);
    BaseColorItem blast; // the bright end of the colour for "not here"
    blast.values[0] = g_curStyle->nonAvailableBox.values[1];
    for (CELL const& cell : board.cells()) {
        bool const isMine = cell.m_type == type_MINE, isOpened = cell.m_available == available_NO;
        if (isOpened)
            tiles.drawFlat(cell, isMine ? blast : filled(paper(), OPENED_CELL));
        else
            tiles.drawRaised(cell);
        if (cell.m_mark) numbers.draw(cell.m_x, cell.m_y, cell.m_mark, ink());
        if (auto const* picture = isMine ? pictures.mine : pictures.flag; picture && !cell.isFree())
            g.drawImage(picture, cell.m_x - room / 2, cell.m_y - room / 2, room, room);
    }
}

} // namespace puzzleboards
