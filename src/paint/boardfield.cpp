// The fields of the kinds of boards, and what lies over their grids.
#include "core/play/xbase.h"
#include "paint/gboard.h"

#include <algorithm>
#include <span>
#include <string>

namespace {

struct Place {
    int row, col;
};

// Lines between cells of the mills boards, as steps from the corners of a board of 7 x 7.
struct Line {
    int from, to;
};
constexpr Line g_millLines[] = {
    {0, 6},   {6, 48},  {48, 42}, {42, 0},  {8, 12},  {12, 40}, {40, 36}, {36, 8}, {16, 18}, {18, 32},
    {32, 30}, {30, 16}, {3, 17},  {45, 31}, {23, 21}, {25, 27}, {0, 16},  {6, 18}, {42, 30}, {48, 32},
};
constexpr int MILL_LINES_WITHOUT_DIAGONALS = 16;

constexpr int g_bluePath[] = {4, 12, 21, 30, 38, 28, 37, 36, 46, 54, 55, 64, 56, 66, 57, 58, 48, 40};
constexpr int g_grayPath[] = {76, 68, 59, 50, 42, 52, 43, 44, 34, 26, 25, 16, 24, 14, 23, 22, 32, 40};

} // namespace

bool GBoard::isPlayingRow(int row) const {
    return row >= m_pGame->m_firstRow && (m_pGame->m_lastRow < 0 || row <= m_pGame->m_lastRow);
}

bool GBoard::isDark(CELL const& cell) const {
    return (cell.m_row + cell.m_col) % 2 == (m_pBoard->m_boardKind == field_NUMBERED_ODD);
}

bool GBoard::isHighlighted(CELL const& cell) const {
    return &cell == m_pMarkedFrom || &cell == m_pMarkedTo || &cell == m_pLastFrom || &cell == m_pLastTo;
}

void GBoard::drawField() {
    switch (m_pBoard->m_boardKind) {
    case field_CHECKERED:
    case field_NUMBERED:
    case field_NUMBERED_ODD: return drawCheckered();
    case field_BACKGAMMON: return drawBoardImage(), drawBackgammonPoints();
    case field_HEXAGONS: return drawHexagons();
    case field_BARE: return;
    case field_SUDOKU: return drawSudokuBlocks();
    default: return drawBoardImage(), drawSelectedCells();
    }
}

void GBoard::drawBoardImage() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const width = layout.m_right - layout.m_left, height = layout.m_bottom - layout.m_top;
    auto const* image = m_pBoard->m_boardKind == field_SHOGI && g_curStyle->shogiBoardImage
                            ? g_curStyle->shogiBoardImage
                            : g_curStyle->boardImage;
    if (!image)
        return drawGlazed(layout.m_left, layout.m_top, width, height, g_curStyle->darkTile,
                          g_curStyle->board);
    m_pGraphics->drawRectangle(layout.m_left, layout.m_top, width, height, *image);
    m_pGraphics->drawRectangle(layout.m_left, layout.m_top, width, height, 0, 0, 0, 1);
}

void GBoard::drawSelectedCells() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    auto const draw = [&](CELL const* cell, mylb::BaseColorItem const& item) {
        if (cell) m_pGraphics->drawRectangle(cell->m_left, cell->m_top, size, size, item);
    };
    draw(m_pMarkedFrom, g_curStyle->selectedCell);
    draw(m_pMarkedTo, g_curStyle->selectedCell);
    draw(m_pLastTo, g_curStyle->lastMove);
    draw(m_pLastFrom, g_curStyle->lastMove);
}

void GBoard::drawCheckered() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const size = layout.m_cellWidth;
    int const margin = std::max(m_pGame->m_firstRow, 0) * size;
    m_pGraphics->drawRectangle(layout.m_left, layout.m_top + margin, layout.m_right - layout.m_left,
                               layout.m_bottom - layout.m_top - 2 * margin, g_curStyle->board);
    for (CELL const& cell : m_pBoard->cells()) {
        if (!isPlayingRow(cell.m_row)) continue;
        if (auto const* tile = isDark(cell) ? g_curStyle->darkTile : g_curStyle->lightTile) {
            m_pGraphics->drawRectangle(cell.m_left, cell.m_top, size, size, *tile);
            m_pGraphics->drawRectangle(cell.m_left, cell.m_top, size, size, 0, 0, 0, 1);
        } else {
            m_pGraphics->drawRectangle(cell.m_left, cell.m_top, size, size,
                                       isDark(cell) ? g_curStyle->oddcell : g_curStyle->evencell);
        }
    }
    for (CELL const& cell : m_pBoard->cells())
        if (isPlayingRow(cell.m_row) && isHighlighted(cell))
            m_pGraphics->drawBorder(cell.m_left, cell.m_top, size, size,
                                    isDark(cell) ? g_curStyle->oddSelectedCell
                                                 : g_curStyle->evenSelectedCell);
}

void GBoard::drawBackgammonPoints() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const middle = layout.m_top + (layout.m_bottom - layout.m_top) / 2;
    int const gap = (layout.m_bottom - layout.m_top) / 6;
    int const size = layout.m_cellWidth;
    for (int col = 1; col < m_pBoard->m_cols - 1; ++col) {
        if (col == m_pBoard->m_cols / 2) continue;
        int const x = m_pBoard->cellAt(0, col)->m_left;
        auto const& item = col % 2 ? g_curStyle->oddcell : g_curStyle->evencell;
        for (auto [edge, tip] :
             {std::pair{layout.m_top, middle - gap}, std::pair{layout.m_bottom, middle + gap}}) {
            mylb::MyPoint<int> const corners[] = {{x, edge}, {x + size, edge}, {x + size / 2, tip}};
            m_pGraphics->drawPolygon(corners, 3, item);
        }
    }
}

void GBoard::drawHexagons() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    auto field = g_curStyle->board;
    if (g_curStyle->lightTile) // as in drawGlazed
        for (auto& value : field.values) value.alpha *= 0.3;
    for (CELL const& cell : m_pBoard->cells()) {
        bool const selected = &cell == m_pMarkedFrom || &cell == m_pMarkedTo;
        m_pGraphics->drawH(cell.m_x, cell.m_y, size, selected ? g_curStyle->selectedCell : field);
    }
    if (!m_pGame->m_showHexNames) return;
    auto const color = m_pGraphics->setTextColor(g_curStyle->textOnBoard);
    int const height = m_pGraphics->setTextHeight(std::max(size / 3, 8));
    for (CELL const& cell : m_pBoard->cells()) { // above the piece
        std::wstring const name = cell.toString(m_pGame->m_notation);
        m_pGraphics->drawText(cell.m_x - m_pGraphics->getTextWidth(name) / 2, cell.m_y - size * 2 / 3, name);
    }
    m_pGraphics->setTextHeight(height);
    m_pGraphics->setTextColor(color);
}

void GBoard::drawSudokuBlocks() {
    drawBoardImage();
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const size = 3 * layout.m_cellWidth;
    mylb::BaseColorItem veil;
    veil.values[0] = {1, 1, 1, 0.35};
    for (int block = 0; block < 9; block += 2) // every other one is lighter
        m_pGraphics->drawRectangle(layout.m_left + block % 3 * size, layout.m_top + block / 3 * size, size,
                                   size, veil);
    if (CELL const* cell = m_pMarkedTo) drawPoint(*cell, 3, g_curStyle->availableBox);
}

void GBoard::drawOverlay() {
    static constexpr Place pente15[] = {{3, 3}, {11, 3}, {3, 11}, {11, 11}};
    static constexpr Place pente19[] = {{3, 3},  {15, 3}, {3, 15}, {15, 15}, {3, 9},  {9, 3},
                                        {9, 15}, {15, 9}, {6, 6},  {6, 12},  {12, 6}, {12, 12}};
    OutputAttributes const& layout = m_pBoard->m_layout;
    auto const drawPoints = [&](std::span<Place const> places) {
        for (auto [row, col] : places) drawPoint(*m_pBoard->cellAt(row, col), 5, g_curStyle->block);
    };
    switch (m_pBoard->m_boardKind) {
    case field_NUMBERED:
    case field_NUMBERED_ODD:
        if (m_pGame->m_firstRow <= 0) drawCellNames();
        break;
    case field_SHOGI:
        for (int row : {3, 6})
            for (int col : {3, 6})
                m_pGraphics->drawEllipse(layout.m_left + col * layout.m_cellWidth - 5,
                                         layout.m_top + row * layout.m_cellHeight - 5, 10, 10,
                                         g_curStyle->block);
        break;
    case field_POINTS:
        if (m_pBoard->m_rows == 15) drawPoints(pente15);
        if (m_pBoard->m_rows == 19) drawPoints(pente19);
        break;
    case field_BLUE_AND_GRAY: drawBlueAndGray(); break;
    case field_NINE_MEN:
    case field_TWELVE_MEN: drawMills(); break;
    default: break;
    }
    if (m_pGame->m_gameCode == game_MINESWEEPER) drawMinesweeperCover();
}

// The game's size is that on small cells.
int GBoard::markSize() const {
    return std::max(m_pGame->m_availableMarkSize,
                    m_pGame->m_availableMarkSize * m_pBoard->m_layout.m_cellWidth / 40);
}

void GBoard::drawPoint(CELL const& cell, int radius, mylb::BaseColorItem const& item) {
    m_pGraphics->drawEllipse(cell.m_x - radius, cell.m_y - radius, 2 * radius, 2 * radius, item);
}

void GBoard::drawCellNames() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    auto const color = m_pGraphics->setTextColor(g_curStyle->textOnBoard);
    int const height = m_pGraphics->setTextHeight(std::max(size / 5, 8));
    for (CELL const& cell : m_pBoard->cells())
        if (cell.m_available != available_NEVER)
            m_pGraphics->drawText(cell.m_left + 4, cell.m_top + 2 + m_pGraphics->m_textHeight,
                                  cell.toString(m_pGame->m_notation));
    m_pGraphics->setTextHeight(height);
    m_pGraphics->setTextColor(color);
}

// Cells that are still to be opened.
void GBoard::drawMinesweeperCover() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    bool const hexagons = m_pBoard->m_dimension == 6;
    if (size <= (hexagons ? 12 : 25)) return;
    auto item = g_curStyle->oddSelectedCell;
    item.border = 1;
    if (!item.count) item.values[0] = {1, 1, 1, 0.45}; // a frame alone would look open
    for (CELL const& cell : m_pBoard->cells()) {
        if (cell.m_available != available_NO) continue;
        if (hexagons)
            m_pGraphics->drawH(cell.m_x, cell.m_y, size - 8, item);
        else
            m_pGraphics->drawRectangle(cell.m_left + 8, cell.m_top + 8, size - 16, size - 16, item);
    }
}

void GBoard::drawMills() {
    size_t const lines =
        m_pBoard->m_boardKind == field_TWELVE_MEN ? std::size(g_millLines) : MILL_LINES_WITHOUT_DIAGONALS;
    int const penWidth = startLines();
    for (auto [from, to] : std::span(g_millLines).first(lines)) drawLine(from, to);
    m_pGraphics->m_penWidth = penWidth;
    int const radius = markSize();
    for (CELL const& cell : m_pBoard->cells()) {
        if (cell.m_available == available_NEVER) continue;
        drawPoint(cell, radius, g_curStyle->block);
        if (isHighlighted(cell)) drawPoint(cell, radius / 2, g_curStyle->availableBox);
    }
    drawSelectedCells();
}

void GBoard::drawBlueAndGray() {
    int const penWidth = startLines();
    for (std::span<int const> path : {std::span(g_bluePath), std::span(g_grayPath)})
        for (size_t i = 1; i < path.size(); ++i) drawLine(path[i - 1], path[i]);
    m_pGraphics->m_penWidth = penWidth;
    CELL const& centre = m_pBoard->m_cells[40];
    int const side = std::max(m_pBoard->m_layout.m_cellWidth / 10, 4);
    m_pGraphics->drawRectangle(centre.m_x - side / 2, centre.m_y - side / 2, side, side,
                               g_curStyle->availableMark);
}

// The lines along which pieces move are bolder than the grid. Returns the width to be put back.
int GBoard::startLines() {
    int const penWidth =
        std::exchange(m_pGraphics->m_penWidth, std::max(m_pBoard->m_layout.m_cellWidth / 25, 2));
    m_pGraphics->setPenColor(g_curStyle->grid);
    m_pGraphics->onPenColorChange();
    return penWidth;
}

void GBoard::drawLine(int from, int to) {
    CELL const &a = m_pBoard->m_cells[from], &b = m_pBoard->m_cells[to];
    m_pGraphics->drawLine(a.m_x, a.m_y, b.m_x, b.m_y);
}
