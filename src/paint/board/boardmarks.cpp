// What is drawn on the field: grid, marks and dice.
#include "base/color.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/board/tools.h"

#include <algorithm>
#include <string>

namespace {

constexpr int MARK_COLORS = 6;

// The colours serve twice, for the marks 1 to 12. Null: it is no mark.
mylb::BaseColorItem const* markColor(int mark) {
    return mark >= 1 && mark <= 2 * MARK_COLORS ? &g_curStyle->marked[(mark - 1) % MARK_COLORS] : nullptr;
}

bool hasGrid(int boardKind) {
    constexpr int KINDS[] = {field_SHOGI, field_LINES,   field_POINTS,
                             field_CELLS, field_XIANGQI, field_BLUE_AND_GRAY};
    return std::ranges::count(KINDS, boardKind);
}

} // namespace

// Its lines are filled rather than drawn: so they lie on whole pixels, and are sharp.
void GBoard::drawGrid() {
    constexpr double INK = 0.6;
    constexpr int RIVER = 4; // the rows of xiangqi's cells above it
    int const kind = m_pBoard->m_boardKind;
    if (!hasGrid(kind)) return;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const size = layout.m_cellWidth, inset = standsOnPoints() ? size / 2 : 0;
    int const left = layout.m_left + inset, top = layout.m_top + inset;
    int const width = (m_pBoard->m_cols - standsOnPoints()) * size + standsOnPoints();
    int const height = (m_pBoard->m_rows - standsOnPoints()) * size;
    int const first = standsOnPoints() ? 0 : 1; // the outermost edges of cells are the frame's

    mylb::Translucent const softly(*m_pGraphics, INK);
    auto const line = [&, ink = mylb::filled(gridColor())](int x, int y, int w, int h) {
        m_pGraphics->drawRectangle(x, y, w, h, ink);
    };
    for (int row = first; row < m_pBoard->m_rows; ++row) line(left, top + row * size, width, 1);
    for (int col = first; col < m_pBoard->m_cols; ++col) {
        int const x = left + col * size, beyond = (RIVER + 1) * size;
        line(x, top, 1, kind == field_XIANGQI ? RIVER * size : height);
        if (kind == field_XIANGQI) line(x, top + beyond, 1, height - beyond);
    }
    if (kind != field_XIANGQI) return;
    Pen const pen(*m_pGraphics, gridColor(), 1);
    for (auto [from, to] : {std::pair{3, 23}, {5, 21}, {86, 66}, {84, 68}}) drawLine(from, to); // the palaces
}

void GBoard::drawMark() {
    int const style = m_pGame->m_markStyle;
    int const size = m_pBoard->m_layout.m_cellWidth;
    if (style == mark_NUMBER) return drawMarkNumbers();
    for (CELL const& cell : m_pBoard->cells()) {
        if (!markColor(cell.m_mark)) continue;
        mylb::BaseColorItem const& item = *markColor(cell.m_mark);
        int const x = cell.m_x, y = cell.m_y;
        switch (style) {
        case mark_HALF:
            m_pGraphics->drawRectangle(x - size / 4, y - size / 4, size / 2, size / 2, item);
            break;
        case mark_TINY:
            m_pGraphics->drawRectangle(x - size / 12, y - size / 12, size / 6, size / 6, item);
            break;
        case mark_ROUND: drawPoint(cell, size / 4, item); break;
        }
    }
}

// Marks that fill their cells. The board shows through; a colour too close to its own would vanish, and on a
// dark board a still darker one would hide black pieces.
void GBoard::drawTints() {
    constexpr double TINT = 0.42, PALER = 0.85;
    constexpr double DARK_BOARD = 8; // as its contrast with black
    constexpr mylb::BaseRGB WHITE{255, 255, 255}, BLACK{};
    if (m_pGame->m_markStyle != mark_CELL) return;
    mylb::BaseRGB const board = cellColor(m_pBoard->m_cells[0]);
    bool const isDarkBoard = mylb::contrast(board, BLACK) < DARK_BOARD;
    int const size = m_pBoard->m_layout.m_cellWidth;
    for (CELL const& cell : m_pBoard->cells()) {
        mylb::BaseColorItem const* const item = markColor(cell.m_mark);
        if (!item) continue;
        mylb::BaseRGB const own = mylb::meanColor(*item);
        mylb::BaseRGB const color = isDarkBoard ? mylb::mix(own, WHITE, PALER) : mylb::readableOn(board, own);
        m_pGraphics->drawRectangle(cell.m_left + 1, cell.m_top + 1, size - 1, size - 1,
                                   mylb::filled(color, TINT));
        if (cell.m_mark > MARK_COLORS)
            m_pGraphics->drawEllipse(cell.m_left, cell.m_top, size / 2, size / 2, *item);
    }
}

void GBoard::drawMarkNumbers() {
    constexpr int SMALLEST = 8;
    Letters const letters(*m_pGraphics, std::max(m_pBoard->m_layout.m_cellWidth / 2, SMALLEST));
    for (CELL const& cell : m_pBoard->cells())
        for (auto [number, color] :
             {std::pair{cell.m_mark, g_curStyle->markedText1}, {cell.m_mark2, g_curStyle->markedText2}})
            if (number) {
                m_pGraphics->setTextColor(color);
                drawCentred(cell.m_x, cell.m_y, std::to_wstring(number));
            }
}

void GBoard::drawCentred(int x, int y, std::wstring const& text) {
    // Digits are about three quarters as high as their font.
    m_pGraphics->drawText(x - m_pGraphics->getTextWidth(text) / 2, y + m_pGraphics->m_textHeight * 3 / 8,
                          text);
}

// In a row round that centre.
void GBoard::drawDice(int x, int y) {
    int const size = m_pBoard->m_layout.m_cellWidth;
    if (m_pGame->m_diceMode == dice_WAITING || !m_pGame->m_diceCount) {
        if (auto const* dice = m_images.dice)
            m_pGraphics->drawImage(dice, x - size, y - size, 2 * size, 2 * size);
        return;
    }
    int const step = size * 3 / 2, face = size * 5 / 4;
    for (int i = 0; i < m_pGame->m_diceCount; ++i) {
        auto const& [value, played] = m_pGame->m_dice[i];
        m_pGraphics->drawDice(
            x + (2 * i + 1 - m_pGame->m_diceCount) * step / 2 - face / 2, y - face / 2, face, face, value,
            played ? g_curStyle->disable_dice_background : g_curStyle->enable_dice_background,
            played ? g_curStyle->disable_dice_dot : g_curStyle->enable_dice_dot);
    }
}
