// What is drawn on and around the field: grid, marks, coordinates, dice, rows below the board.
#include "base/color.h"
#include "base/text.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"

#include <algorithm>
#include <string>

void GBoard::drawGrid() {
    int const kind = m_pBoard->m_boardKind;
    if (kind <= field_NUMBERED_ODD || (kind >= field_BACKGAMMON && kind <= field_BARE) ||
        kind >= field_NINE_MEN)
        return;
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const size = layout.m_cellWidth;
    int const inset = kind == field_LINES || kind == field_POINTS || kind == field_XIANGQI ? size / 2 : 0;
    int const left = layout.m_left + inset, right = layout.m_right - inset;
    int const top = layout.m_top + inset, bottom = layout.m_bottom - inset;
    // The other boards on edges have no line at the right and at the bottom.
    int const closing = kind == field_CELLS;

    mylb::Translucent const softly(*m_pGraphics, 0.55);
    m_pGraphics->setPenColor(g_curStyle->grid);
    for (int row = 0; row < m_pBoard->m_rows + closing; ++row)
        m_pGraphics->drawLine(left, top + row * size, right, top + row * size);
    for (int col = 0; col < m_pBoard->m_cols + closing; ++col) {
        int const x = left + col * size;
        if (kind == field_XIANGQI) { // not through the river
            m_pGraphics->drawLine(x, top, x, top + 4 * size);
            m_pGraphics->drawLine(x, top + 5 * size, x, bottom);
        } else {
            m_pGraphics->drawLine(x, top, x, bottom);
        }
    }
    if (kind == field_XIANGQI)
        for (auto [from, to] : {std::pair{3, 23}, {5, 21}, {86, 66}, {84, 68}}) drawLine(from, to);
}

void GBoard::drawMark() {
    constexpr double TINT = 0.36; // dark pieces are still seen on it
    int const style = m_pGame->m_markStyle;
    int const size = m_pBoard->m_layout.m_cellWidth;
    if (style == mark_NUMBER) return drawMarkNumbers();
    for (CELL const& cell : m_pBoard->cells()) {
        int const mark = cell.m_mark;
        if (mark < 1 || mark > 12) continue;
        int const x = cell.m_x, y = cell.m_y;
        mylb::BaseColorItem item = g_curStyle->marked[(mark - 1) % 6];
        switch (style) {
        case mark_HALF:
            m_pGraphics->drawRectangle(x - size / 4, y - size / 4, size / 2, size / 2, item);
            break;
        case mark_TINY:
            m_pGraphics->drawRectangle(x - size / 12, y - size / 12, size / 6, size / 6, item);
            break;
        case mark_CELL:
            // The board shows through; a colour too close to its own would vanish.
            item = mylb::filled(mylb::readableOn(cellColor(cell), mylb::meanColor(item)), TINT);
            m_pGraphics->drawRectangle(x + 1 - size / 2, y + 1 - size / 2, size - 2, size - 2, item);
            break;
        case mark_ROUND:
            m_pGraphics->drawEllipse(x - size / 4, y - size / 4, size / 2, size / 2, item);
            break;
        }
    }
}

void GBoard::drawMarkNumbers() {
    int const size = m_pBoard->m_layout.m_cellWidth;
    int const height = m_pGraphics->setTextHeight(size >= 20 ? size / 2 : 8);
    for (CELL const& cell : m_pBoard->cells())
        for (auto [number, color] :
             {std::pair{cell.m_mark, g_curStyle->markedText1}, {cell.m_mark2, g_curStyle->markedText2}})
            if (number) {
                m_pGraphics->setTextColor(color);
                drawCentred(cell.m_x, cell.m_y, std::to_wstring(number));
            }
    m_pGraphics->setTextHeight(height);
}

void GBoard::drawCentred(int x, int y, std::wstring const& text) {
    // Digits are about three quarters as high as their font.
    m_pGraphics->drawText(x - m_pGraphics->getTextWidth(text) / 2, y + m_pGraphics->m_textHeight * 3 / 8,
                          text);
}

void GBoard::drawBoardCoord() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const frame = frameWidth();
    if (!m_pGame->m_isPuzzle) {
        STONE const side =
            m_pBoard->m_setupState == setup_EDITING ? m_pBoard->m_setupStone : m_pBase->m_engine.m_sideToMove;
        bool const hexagons = m_pBoard->m_dimension == 6;
        int const size = hexagons ? layout.m_textHeight
                                  : std::min(layout.m_left - layout.m_marginX, layout.m_cellWidth) / 2;
        int const x = hexagons ? size : layout.m_left - size - frame;
        int const y = hexagons ? size : layout.m_top - frame;
        drawStone(m_pGraphics, nullptr, m_pGame->m_pieceType, side, x, y, size, size);
    }
    if (m_pBoard->m_dimension == 6) return;
    int const height = m_pGraphics->setTextHeight(labelHeight());
    drawRowNames(layout.m_left);
    drawColumnNames(layout.m_top + std::max(m_pGame->m_firstRow, 0) * layout.m_cellHeight);
    m_pGraphics->setTextHeight(height);
}

int GBoard::labelHeight() const { return std::clamp(m_pBoard->m_layout.m_cellWidth / 4, 12, 20); }

// A label is lit when it belongs to a selected cell.
void GBoard::setLabelColor(int CELL::*place, int value) {
    bool const lit =
        (m_pMarkedFrom && m_pMarkedFrom->*place == value) || (m_pMarkedTo && m_pMarkedTo->*place == value);
    m_pGraphics->setTextColor(lit ? g_curStyle->selCoordText : g_curStyle->regCoordText);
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
        if (!isPlayingRow(row)) continue;
        int const y = layout.m_top + place * layout.m_cellHeight + layout.m_cellHeight / 2;
        std::wstring name = std::to_wstring(row - first + 1);
        setLabelColor(&CELL::m_row, row);
        if (kind == field_SHOGI) {
            int const number = m_pBoard->m_rows - row;
            auto const letters = m_pGame->m_notation == notation_AN_NO_I ? mylb::g_ABC1 : mylb::g_ABC;
            name = letters[number - 1];
            m_pGraphics->setPenColor(g_curStyle->regCoordText);
            m_pGraphics->drawJapanNumber(number, layout.m_right + 4, y - height / 2,
                                         layout.m_right + 4 + height, y + height / 2);
            setLabelColor(&CELL::m_row, row);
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
    bool const turned = m_pBoard->m_rowsFromTop && !m_pBoard->m_readsFromTop &&
                        (kind <= field_SHOGI || kind == field_BACKGAMMON);
    for (int place = 0; place < cols; ++place) {
        int const col = turned ? cols - 1 - place : place;
        int const x = layout.m_left + place * layout.m_cellWidth + layout.m_cellWidth / 2;
        auto const draw = [&](int y, std::wstring const& name) {
            m_pGraphics->drawText(x - m_pGraphics->getTextWidth(name) / 2, y, name);
        };
        setLabelColor(&CELL::m_col, col);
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

// The pieces left, or what the game tells about itself.
void GBoard::drawStoneInfo() {
    OutputAttributes const& layout = m_pBoard->m_layout;
    bool const isMinesweeper = m_pGame->m_gameCode == game_MINESWEEPER;
    if (!isMinesweeper && !m_pGame->isStoneInfo()) return;
    int const height = m_pGraphics->setTextHeight(labelHeight() + 2);
    int const size = std::min(pieceSize() / 2, 25);
    bool const hexagons = m_pBoard->m_dimension == 6;
    int x = hexagons ? size : layout.m_left + size / 2;
    int const y =
        hexagons ? std::min(layout.m_height - size, layout.m_bottom + size) : layout.m_bottom + size;
    m_pGraphics->setTextColor(g_curStyle->regCoordText);
    auto const text = [&](std::wstring const& words) {
        m_pGraphics->drawText(x, y + m_pGraphics->m_textHeight * 3 / 8, words);
        x += m_pGraphics->getTextWidth(words);
    };
    auto const count = [&](STONE side) {
        drawStone(m_pGraphics, nullptr, m_pGame->m_pieceType, side, x, y, size, size);
        x += size;
        text(std::to_wstring(m_pGame->getStoneInfo(side)));
    };
    if (isMinesweeper) {
        count(STONE_O);
        text(L" " + m_pGame->getStoneInfoText());
    } else {
        if (std::wstring const words = m_pGame->getStoneInfoText(); !words.empty()) {
            text(words);
            x += size;
        }
        if (m_pGame->isShowStoneCount()) {
            if (!m_pGame->getStoneInfoText().empty()) x += size / 2; // a stone is drawn round its middle
            count(STONE_X);
            x += 2 * size;
            count(STONE_O);
        }
    }
    m_pGraphics->setTextHeight(height);
}
