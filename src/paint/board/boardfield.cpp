// The fields of the kinds of boards, and what lies over their grids.
#include "base/color.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"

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

// 0 light, 1 between, 2 dark.
int hexagonShade(CELL const& cell) { return (cell.m_layoutCol % 3 + 3) % 3; }

} // namespace

bool GBoard::isPlayingRow(int row) const {
    return row >= m_pGame->m_firstRow && (m_pGame->m_lastRow < 0 || row <= m_pGame->m_lastRow);
}

bool GBoard::isCheckered() const { return m_pBoard->m_boardKind <= field_NUMBERED_ODD; }

bool GBoard::isDark(CELL const& cell) const {
    return (cell.m_row + cell.m_col) % 2 == (m_pBoard->m_boardKind == field_NUMBERED_ODD);
}

void GBoard::drawField() {
    switch (m_pBoard->m_boardKind) {
    case field_CHECKERED:
    case field_NUMBERED:
    case field_NUMBERED_ODD: return drawCheckered();
    case field_BACKGAMMON: return drawBoardImage(), drawBackgammonPoints();
    case field_HEXAGONS: return drawHexagons();
    case field_BARE: return;
    default: return drawBoardImage();
    }
}

// The scheme's width is that round large cells.
int GBoard::frameWidth() const {
    return std::min(g_curStyle->board.border, std::max(m_pBoard->m_layout.m_cellWidth / 12, 2));
}

void GBoard::drawFrame() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const unused = std::max(m_pGame->m_firstRow, 0) * layout.m_cellHeight, width = frameWidth();
    int const left = layout.m_left - width, top = layout.m_top + unused - width;
    int const w = layout.m_right + width - left, h = layout.m_bottom - unused + width - top;
    auto const edge = mylb::filled(mylb::toRGB(g_curStyle->board.edge));
    for (int const y : {top, top + h - width}) m_pGraphics->drawRectangle(left, y, w, width, edge);
    for (int const x : {left, left + w - width}) m_pGraphics->drawRectangle(x, top, width, h, edge);
}

void GBoard::drawBoardImage() {
    constexpr double GLAZE = 0.12;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const width = layout.m_right - layout.m_left, height = layout.m_bottom - layout.m_top;
    auto const* image = m_pBoard->m_boardKind == field_SHOGI && g_curStyle->shogiBoardImage
                            ? g_curStyle->shogiBoardImage
                            : g_curStyle->boardImage;
    drawFrame();
    if (image) return m_pGraphics->drawRectangle(layout.m_left, layout.m_top, width, height, *image);
    drawGlazed(layout.m_left, layout.m_top, width, height, g_curStyle->darkTile, g_curStyle->board, GLAZE);
}

bool GBoard::hasCutCorners() const {
    return m_pBoard->m_boardKind == field_CELLS && m_pBoard->m_cells[0].m_shownStone == STONE_OFF_BOARD;
}

// Only the playing cells, row by row, in a frame that follows their outline.
void GBoard::drawCutBoard() {
    int const size = m_pBoard->m_layout.m_cellWidth, frame = frameWidth();
    auto const edge = mylb::filled(mylb::toRGB(g_curStyle->board.edge));
    auto const isOutside = [](CELL const& cell) { return cell.m_shownStone == STONE_OFF_BOARD; };
    for (CELL const& cell : m_pBoard->cells())
        if (!isOutside(cell))
            m_pGraphics->drawRectangle(cell.m_left - frame, cell.m_top - frame, size + 2 * frame,
                                       size + 2 * frame, edge);
    for (int row = 0; row < m_pBoard->m_rows; ++row) {
        auto const cells = m_pBoard->row(row);
        for (auto first = cells.begin();
             (first = std::find_if_not(first, cells.end(), isOutside)) != cells.end();) {
            auto const end = std::find_if(first, cells.end(), isOutside);
            int const left = std::min(first->m_left, end[-1].m_left);
            m_pGraphics->pushClip(left, first->m_top, int(end - first) * size, size);
            drawBoardImage();
            drawGrid();
            m_pGraphics->popClip();
            first = end;
        }
    }
}

void GBoard::drawCheckered() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    drawFrame();
    for (CELL const& cell : m_pBoard->cells()) {
        if (!isPlayingRow(cell.m_row)) continue;
        if (auto const* tile = isDark(cell) ? g_curStyle->darkTile : g_curStyle->lightTile)
            m_pGraphics->drawRectangle(cell.m_left, cell.m_top, size, size, *tile);
        else
            m_pGraphics->drawRectangle(cell.m_left, cell.m_top, size, size,
                                       isDark(cell) ? g_curStyle->oddcell : g_curStyle->evencell);
    }
}

void GBoard::drawBackgammonPoints() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const middle = layout.m_top + (layout.m_bottom - layout.m_top) / 2;
    int const gap = (layout.m_bottom - layout.m_top) / 6;
    int const size = layout.m_cellWidth;
    for (int col = 1; col < m_pBoard->m_cols - 1; ++col) {
        int const x = m_pBoard->cellAt(0, col)->m_left;
        if (col == m_pBoard->m_cols / 2) { // the bar
            m_pGraphics->drawRectangle(x + size / 8, layout.m_top, size - size / 4,
                                       layout.m_bottom - layout.m_top, g_curStyle->block);
            continue;
        }
        auto const& item = col % 2 ? g_curStyle->oddcell : g_curStyle->evencell;
        for (auto [edge, tip] :
             {std::pair{layout.m_top, middle - gap}, std::pair{layout.m_bottom, middle + gap}}) {
            mylb::MyPoint<int> const corners[] = {{x, edge}, {x + size, edge}, {x + size / 2, tip}};
            m_pGraphics->drawPolygon(corners, 3, item);
        }
    }
}

// In three shades, so that no two neighbours are alike.
void GBoard::drawHexagons() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    for (CELL const& cell : m_pBoard->cells()) {
        if (!g_curStyle->lightTile || !g_curStyle->darkTile) {
            m_pGraphics->drawH(cell.m_x, cell.m_y, size, mylb::filled(mylb::meanColor(g_curStyle->board)));
            continue;
        }
        int const shade = hexagonShade(cell);
        m_pGraphics->drawH(cell.m_x, cell.m_y, size,
                           *(shade == 2 ? g_curStyle->darkTile : g_curStyle->lightTile));
        if (shade != 1) continue;
        mylb::Translucent const half(*m_pGraphics, 0.5);
        m_pGraphics->drawH(cell.m_x, cell.m_y, size, *g_curStyle->darkTile);
    }
    auto const edge = mylb::outlined(mylb::toRGB(g_curStyle->board.edge), 1);
    for (CELL const& cell : m_pBoard->cells()) m_pGraphics->drawH(cell.m_x, cell.m_y, size, edge);
}

// What the cell looks like from afar.
mylb::BaseRGB GBoard::cellColor(CELL const& cell) const {
    XStyle const& style = *g_curStyle;
    bool const hexagons = m_pBoard->m_dimension == 6;
    if (m_pBoard->m_boardKind == field_CELLS) { // all alike
        auto const* const picture = style.boardImage ? style.boardImage : style.darkTile;
        return picture ? picture->meanColor() : mylb::meanColor(style.board);
    }
    if (!style.lightTile || !style.darkTile)
        return mylb::meanColor(!isCheckered() ? style.board : isDark(cell) ? style.oddcell : style.evencell);
    if (!isCheckered() && !hexagons)
        return (style.boardImage ? style.boardImage : style.darkTile)->meanColor();
    return mylb::mix(style.lightTile->meanColor(), style.darkTile->meanColor(),
                     hexagons ? hexagonShade(cell) / 2. : isDark(cell));
}

void GBoard::drawOverlay() {
    static constexpr Place pente15[] = {{3, 3}, {11, 3}, {3, 11}, {11, 11}};
    static constexpr Place pente19[] = {{3, 3},  {15, 3}, {3, 15}, {15, 15}, {3, 9},  {9, 3},
                                        {9, 15}, {15, 9}, {6, 6},  {6, 12},  {12, 6}, {12, 12}};
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const radius = m_isDiagram ? 2 : std::clamp(ofCell(0.1), 2, 5); // larger ones would pass for stones
    auto const drawPoints = [&](std::span<Place const> places) {
        for (auto [row, col] : places) drawPoint(*m_pBoard->cellAt(row, col), radius, g_curStyle->block);
    };
    switch (m_pBoard->m_boardKind) {
    case field_NUMBERED:
    case field_NUMBERED_ODD:
        if (m_pGame->m_firstRow <= 0 && !m_isDiagram) drawCellNames();
        break;
    case field_CELLS: // where moves are written in the numbers of cells
        if (m_pGame->m_notation == notation_DEFAULT && !m_pGame->m_isPuzzle && !m_isDiagram) drawCellNames();
        break;
    case field_HEXAGONS:
        if (m_pGame->m_showHexNames && !m_isDiagram) drawCellNames();
        break;
    case field_SHOGI:
        for (int row : {3, 6})
            for (int col : {3, 6})
                m_pGraphics->drawEllipse(layout.m_left + col * layout.m_cellWidth - radius,
                                         layout.m_top + row * layout.m_cellHeight - radius, 2 * radius,
                                         2 * radius, g_curStyle->block);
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
}

// The game's size is that on small cells.
int GBoard::markSize() const {
    return std::max(m_pGame->m_availableMarkSize,
                    m_pGame->m_availableMarkSize * m_pBoard->m_layout.m_cellWidth / 40);
}

void GBoard::drawPoint(CELL const& cell, int radius, mylb::BaseColorItem const& item) {
    m_pGraphics->drawEllipse(cell.m_x - radius, cell.m_y - radius, 2 * radius, 2 * radius, item);
}

// In the corner of a square, in the top of a hexagon: where no piece hides them.
void GBoard::drawCellNames() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    bool const hexagons = m_pBoard->m_dimension == 6;
    auto const color = m_pGraphics->m_textColor;
    int const height = m_pGraphics->setTextHeight(std::max(hexagons ? size / 3 : size / 5, 9));
    for (CELL const& cell : m_pBoard->cells()) {
        if (cell.m_available == available_NEVER) continue;
        std::wstring const name = cell.toString(m_pGame->m_notation);
        m_pGraphics->setTextColor(mylb::readableOn(cellColor(cell), g_curStyle->textOnBoard));
        if (hexagons)
            m_pGraphics->drawText(cell.m_x - m_pGraphics->getTextWidth(name) / 2, cell.m_y - size * 5 / 8,
                                  name);
        else
            m_pGraphics->drawText(cell.m_left + 2, cell.m_top + m_pGraphics->m_textHeight, name);
    }
    m_pGraphics->setTextHeight(height);
    m_pGraphics->setTextColor(color);
}

void GBoard::drawMills() {
    size_t const lines =
        m_pBoard->m_boardKind == field_TWELVE_MEN ? std::size(g_millLines) : MILL_LINES_WITHOUT_DIAGONALS;
    int const penWidth = startLines();
    for (auto [from, to] : std::span(g_millLines).first(lines)) drawLine(from, to);
    m_pGraphics->m_penWidth = penWidth;
    int const radius = markSize();
    for (CELL const& cell : m_pBoard->cells())
        if (cell.m_available != available_NEVER) drawPoint(cell, radius, g_curStyle->block);
}

// A cell of a path is linked to the next one, and its group is the captain's side. White's path is hollow.
void GBoard::drawBlueAndGray() {
    constexpr int CENTRE = 40;
    constexpr mylb::BaseRGB DARK{60, 60, 60}, LIGHT{255, 255, 255}, RIM{170, 170, 170};
    int const penWidth = m_pGraphics->m_penWidth, width = std::max(ofCell(0.05), 2);
    auto const drawPath = [&](STONE side, mylb::BaseRGB color, int pen) {
        m_pGraphics->m_penWidth = pen;
        m_pGraphics->setPenColor(color);
        m_pGraphics->onPenColorChange();
        for (CELL const& cell : m_pBoard->cells()) {
            if (cell.m_link <= 0 || cell.m_group != side) continue;
            drawLine(cell.m_index, cell.m_link);
            drawPoint(cell, width + pen / 2, mylb::filled(color));
        }
    };
    constexpr double FAINT = 2; // as a contrast
    if (mylb::contrast(DARK, cellColor(m_pBoard->m_cells[CENTRE])) < FAINT) drawPath(STONE_O, RIM, width + 2);
    drawPath(STONE_O, DARK, width);
    drawPath(STONE_X, DARK, width + 2);
    drawPath(STONE_X, LIGHT, width);
    m_pGraphics->m_penWidth = penWidth;
    drawPoint(m_pBoard->m_cells[CENTRE], ofCell(0.3), g_curStyle->markedStone);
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
