// The fields of the kinds of boards, and what lies over their grids.
#include "base/color.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/board/tools.h"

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

constexpr int SMALLEST_NAME = 9; // the height of a cell's name

// The lines along which pieces move are bolder than the grid.
int lineWidth(int cellSize) { return std::max(cellSize / 25, 2); }

// 0 light, 1 between, 2 dark.
int hexagonShade(CELL const& cell) { return (cell.m_layoutCol % 3 + 3) % 3; }

} // namespace

bool GBoard::isPlayingRow(int row) const {
    return row >= m_pGame->m_firstRow && (m_pGame->m_lastRow < 0 || row <= m_pGame->m_lastRow);
}

bool GBoard::isCheckered() const { return m_pBoard->m_boardKind <= field_NUMBERED_ODD; }

bool GBoard::isHexagonal() const { return m_pBoard->m_dimension == 6; }

bool GBoard::standsOnPoints() const {
    constexpr int KINDS[] = {field_LINES, field_POINTS, field_XIANGQI, field_NINE_MEN, field_TWELVE_MEN};
    return std::ranges::count(KINDS, m_pBoard->m_boardKind);
}

mylb::IRect GBoard::field() const {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const unused = std::max(m_pGame->m_firstRow, 0) * layout.m_cellHeight; // above, and as much below
    return {layout.m_left, layout.m_right - 1, layout.m_top + unused, layout.m_bottom - unused - 1};
}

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
    mylb::IRect const inside = field();
    int const width = frameWidth(), left = inside.left - width, top = inside.top - width;
    int const w = inside.right + 1 + width - left, h = inside.bottom + 1 + width - top;
    auto const edge = mylb::filled(mylb::toRGB(g_curStyle->board.edge));
    for (int const y : {top, top + h - width}) m_pGraphics->drawRectangle(left, y, w, width, edge);
    for (int const x : {left, left + w - width}) m_pGraphics->drawRectangle(x, top, width, h, edge);
}

// The scheme's picture for a board whose cells are all alike. Null: it has none.
mylb::MyBaseImage const* GBoard::plainTile() const {
    bool const isShogi = m_pBoard->m_boardKind == field_SHOGI && g_curStyle->shogiBoardImage;
    return isShogi ? g_curStyle->shogiBoardImage : g_curStyle->boardImage;
}

void GBoard::drawBoardImage() {
    constexpr double GLAZE = 0.12;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const width = layout.m_right - layout.m_left, height = layout.m_bottom - layout.m_top;
    drawFrame();
    if (auto const* const tile = plainTile())
        return m_pGraphics->drawRectangle(layout.m_left, layout.m_top, width, height, *tile);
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
    if (!isCheckered() && !isHexagonal()) {
        auto const* const tile = plainTile() ? plainTile() : style.darkTile;
        return tile ? tile->meanColor() : mylb::meanColor(style.board);
    }
    if (!style.lightTile || !style.darkTile)
        return mylb::meanColor(isHexagonal() ? style.board : isDark(cell) ? style.oddcell : style.evencell);
    return mylb::mix(style.lightTile->meanColor(), style.darkTile->meanColor(),
                     isHexagonal() ? hexagonShade(cell) / 2. : isDark(cell));
}

// A line as bright as its board could hardly be followed, whatever its hue.
mylb::BaseRGB GBoard::gridColor() const {
    return mylb::readableOn(cellColor(m_pBoard->m_cells[0]), g_curStyle->grid);
}

void GBoard::drawOverlay() {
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
    case field_POINTS: drawStarPoints(); break;
    case field_BLUE_AND_GRAY: drawBlueAndGray(); break;
    case field_NINE_MEN:
    case field_TWELVE_MEN: drawMills(); break;
    default: break;
    }
}

// They help the eye to find its way: on corners of shogi's cells, on crossings of Pente's lines.
void GBoard::drawStarPoints() {
    static constexpr Place shogi[] = {{3, 3}, {3, 6}, {6, 3}, {6, 6}};
    static constexpr Place pente15[] = {{3, 3}, {11, 3}, {3, 11}, {11, 11}};
    static constexpr Place pente19[] = {{3, 3},  {15, 3}, {3, 15}, {15, 15}, {3, 9},  {9, 3},
                                        {9, 15}, {15, 9}, {6, 6},  {6, 12},  {12, 6}, {12, 12}};
    std::span<Place const> places;
    if (m_pBoard->m_boardKind == field_SHOGI) places = shogi;
    if (m_pBoard->m_rows == 15) places = pente15;
    if (m_pBoard->m_rows == 19) places = pente19;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const size = layout.m_cellWidth, inset = standsOnPoints() ? size / 2 : 0;
    int const radius = m_isDiagram ? 2 : std::clamp(ofCell(0.08), 1, 5); // larger ones would pass for stones
    for (auto const [row, col] : places) // one pixel wider, for the line that runs through
        m_pGraphics->drawEllipse(layout.m_left + inset + col * size - radius,
                                 layout.m_top + inset + row * size - radius, 2 * radius + 1, 2 * radius + 1,
                                 g_curStyle->block);
}

// The game's size is that on small cells.
int GBoard::markSize() const {
    return std::max(m_pGame->m_availableMarkSize,
                    m_pGame->m_availableMarkSize * m_pBoard->m_layout.m_cellWidth / 40);
}

void GBoard::drawPoint(CELL const& cell, int radius, mylb::BaseColorItem const& item) {
    m_pGraphics->drawEllipse(cell.m_x - radius, cell.m_y - radius, 2 * radius, 2 * radius, item);
}

// In the corner of a square, in the top of a hexagon. A name that a piece would cover in part is left out,
// and on the smallest cells all are.
void GBoard::drawCellNames() {
    constexpr int BESIDE_PIECE = 4 * SMALLEST_NAME, ALONE = 2 * SMALLEST_NAME; // the cell that a name needs
    if (ofCell(1) < ALONE) return;
    int const size = m_pBoard->m_layout.m_cellWidth;
    int const height = std::max(isHexagonal() ? size / 3 : size / 5, SMALLEST_NAME);
    Letters const letters(*m_pGraphics, height);
    for (CELL const& cell : m_pBoard->cells()) {
        if (cell.m_available == available_NEVER) continue;
        if (cell.m_shownStone != STONE_FREE && ofCell(1) < BESIDE_PIECE) continue;
        std::wstring const name = cell.toString(m_pGame->m_notation);
        m_pGraphics->setTextColor(mylb::readableOn(cellColor(cell), g_curStyle->textOnBoard));
        if (isHexagonal())
            drawCentred(cell.m_x, cell.m_y - size * 7 / 8 + height * 3 / 8, name);
        else
            m_pGraphics->drawText(cell.m_left + std::max(size / 30, 1), cell.m_top + height * 9 / 10, name);
    }
}

void GBoard::drawMills() {
    size_t const lines =
        m_pBoard->m_boardKind == field_TWELVE_MEN ? std::size(g_millLines) : MILL_LINES_WITHOUT_DIAGONALS;
    Pen const pen(*m_pGraphics, gridColor(), lineWidth(m_pBoard->m_layout.m_cellWidth));
    for (auto [from, to] : std::span(g_millLines).first(lines)) drawLine(from, to);
    int const radius = markSize();
    for (CELL const& cell : m_pBoard->cells())
        if (cell.m_available != available_NEVER) drawPoint(cell, radius, g_curStyle->block);
}

// A cell of a path is linked to the next one, and its group is the captain's side. White's path is hollow.
void GBoard::drawBlueAndGray() {
    constexpr int CENTRE = 40;
    constexpr mylb::BaseRGB DARK{45, 45, 45}, LIGHT{255, 255, 255};
    int const width = std::max(ofCell(0.05), 2);
    auto const drawPath = [&](STONE side, mylb::BaseRGB color, int thickness) {
        Pen const pen(*m_pGraphics, color, thickness);
        for (CELL const& cell : m_pBoard->cells()) {
            if (cell.m_link <= 0 || cell.m_group != side) continue;
            drawLine(cell.m_index, cell.m_link);
            drawPoint(cell, width + thickness / 2, mylb::filled(color));
        }
    };
    drawPath(STONE_O, DARK, width);
    drawPath(STONE_X, DARK, width + 2);
    drawPath(STONE_X, LIGHT, width);
    drawPoint(m_pBoard->m_cells[CENTRE], ofCell(0.3), g_curStyle->markedStone);
}

void GBoard::drawLine(int from, int to) {
    CELL const &a = m_pBoard->m_cells[from], &b = m_pBoard->m_cells[to];
    m_pGraphics->drawLine(a.m_x, a.m_y, b.m_x, b.m_y);
}
