// What stands round the board: the side to move, the coordinates, the counts.
#include "base/text.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/board/tools.h"

#include <algorithm>
#include <string>

namespace {

// Heights of the coordinates: they grow with the cells, and shrink only where those are as small.
constexpr int SMALLEST_LABEL = 9, USUAL_LABEL = 12, LARGEST_LABEL = 20;

} // namespace

// Off the upper left corner.
void GBoard::drawSideToMove() {
    if (m_pGame->m_isPuzzle) return;
    STONE const side =
        m_pBoard->m_setupState == setup_EDITING ? m_pBoard->m_setupStone : m_pBase->m_engine.m_sideToMove;
    mylb::IRect const board = field();
    if (isHexagonal()) {
        int const size = std::max(pieceSize() * 2 / 3, USUAL_LABEL);
        return drawSample(m_pGraphics, side, board.left + size, board.top + size / 2, size);
    }
    int const frame = frameWidth(), room = std::min(board.left, board.top + labelHeight() / 2) - 2 * frame;
    int const size = std::min(std::max(pieceSize() / 2, labelHeight() * 3 / 2), room);
    int const aboveLabel = board.top + (pieceSize() - labelHeight() - size) / 2 - 2;
    drawSample(m_pGraphics, side, board.left - 2 * frame - size / 2,
               std::min(board.top - size / 4, aboveLabel), size);
}

void GBoard::drawBoardCoord() {
    if (isHexagonal()) return;
    Letters const letters(*m_pGraphics, labelHeight());
    drawRowNames(field().left);
    drawColumnNames(field().top);
}

int GBoard::labelHeight() const {
    int const cell = ofCell(1);
    return std::clamp(cell / 4, std::clamp(cell * 3 / 4, SMALLEST_LABEL, USUAL_LABEL), LARGEST_LABEL);
}

// Sets the colour for the label of a row or column: it is lit when it belongs to a selected cell. False: the
// cells are so small that only every other one has a label, and this one hasn't.
bool GBoard::startLabel(int CELL::*place, int value) {
    bool const lit =
        (m_pMarkedFrom && m_pMarkedFrom->*place == value) || (m_pMarkedTo && m_pMarkedTo->*place == value);
    m_pGraphics->setTextColor(lit ? g_curStyle->selCoordText : g_curStyle->regCoordText);
    return ofCell(1) > m_pGraphics->m_textHeight || value % 2 == 0;
}

void GBoard::drawRowNames(int left) {
    int const kind = m_pBoard->m_boardKind;
    if (kind == field_BACKGAMMON || (kind == field_XIANGQI && m_pGame->m_notation == notation_XIANGQI))
        return;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const height = m_pGraphics->m_textHeight;
    int const first = std::max(m_pGame->m_firstRow, 0);
    for (int place = 0; place < m_pBoard->m_rows; ++place) {
        int const row = m_pBoard->rowsFromTop() ? place : m_pBoard->m_rows - 1 - place;
        if (!isPlayingRow(row) || !startLabel(&CELL::m_row, row)) continue;
        int const y = layout.m_top + place * layout.m_cellHeight + layout.m_cellHeight / 2;
        std::wstring name = std::to_wstring(row - first + 1);
        if (kind == field_SHOGI) {
            int const number = m_pBoard->m_rows - row;
            auto const letters = m_pGame->m_notation == notation_AN_NO_I ? mylb::g_ABC1 : mylb::g_ABC;
            name = letters[number - 1];
            int const right = layout.m_right + frameWidth() + height / 4;
            Pen const pen(*m_pGraphics, m_pGraphics->m_textColor, 1);
            m_pGraphics->drawJapanNumber(number, right, y - height / 2, right + height, y + height / 2);
        }
        int const x = left - frameWidth() - m_pGraphics->getTextWidth(L"9") / 2;
        m_pGraphics->drawText(x - m_pGraphics->getTextWidth(name), y + height * 3 / 8, name);
    }
}

void GBoard::drawColumnNames(int top) {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const kind = m_pBoard->m_boardKind;
    int const cols = m_pBoard->m_cols;
    int const above = top - m_pGraphics->m_textHeight / 3 - frameWidth();
    int const below = layout.m_bottom + frameWidth() + m_pGraphics->m_textHeight;
    bool const turned = m_pBoard->isUpsideDown() && (kind <= field_SHOGI || kind == field_BACKGAMMON);
    for (int place = 0; place < cols; ++place) {
        int const col = turned ? cols - 1 - place : place;
        int const x = layout.m_left + place * layout.m_cellWidth + layout.m_cellWidth / 2;
        auto const draw = [&](int y, std::wstring const& name) {
            m_pGraphics->drawText(x - m_pGraphics->getTextWidth(name) / 2, y, name);
        };
        if (!startLabel(&CELL::m_col, col)) continue;
        if (kind == field_BACKGAMMON) {
            if (place % (cols / 2) == 0) continue;                   // the bar and the edges
            int const point = cols - 2 - place + (place > cols / 2); // 12 to 1 from the left
            draw(above, std::to_wstring(m_pBoard->m_rowsFromTop ? point + 12 : point));
            draw(below, std::to_wstring(m_pBoard->m_rowsFromTop ? 13 - point : 25 - point));
        } else if (kind == field_XIANGQI && m_pGame->m_notation == notation_XIANGQI) {
            // Each side counts the files from its right hand.
            draw(m_pBoard->m_rowsFromTop ? above : below, std::to_wstring(cols - col));
            draw(m_pBoard->m_rowsFromTop ? below : above, std::to_wstring(col + 1));
        } else {
            draw(above, kind == field_SHOGI ? std::to_wstring(cols - col)
                                            : nuvik::columnName(col, m_pGame->m_notation));
        }
    }
}

// The pieces left, or what the game tells about itself.
void GBoard::drawStoneInfo() {
    if (!m_pGame->isStoneInfo()) return;
    int const height = std::max(labelHeight(), USUAL_LABEL) + 2, size = height * 3 / 2, gap = height / 3;
    Letters const letters(*m_pGraphics, height);
    int x = field().left;
    int const y = field().bottom + (isHexagonal() ? 0 : frameWidth()) + gap + size / 2;
    m_pGraphics->setTextColor(g_curStyle->regCoordText);
    auto const text = [&](std::wstring const& words) {
        m_pGraphics->drawText(x, y + m_pGraphics->m_textHeight * 3 / 8, words);
        x += m_pGraphics->getTextWidth(words) + gap;
    };
    auto const count = [&](STONE side) {
        drawSample(m_pGraphics, side, x + size / 2, y, size);
        x += size + gap;
        m_pGraphics->setTextColor(g_curStyle->regCoordText);
        text(std::to_wstring(m_pGame->getStoneInfo(side)));
    };
    if (hasMines()) { // the flags: "3 of 10"
        count(STONE_O);
        return text(m_pGame->getStoneInfoText());
    }
    if (std::wstring const words = m_pGame->getStoneInfoText(); !words.empty()) text(words);
    if (!m_pGame->isShowStoneCount()) return;
    count(STONE_X);
    x += 2 * gap;
    count(STONE_O);
}
