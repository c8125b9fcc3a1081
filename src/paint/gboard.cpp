// What is shown, and the steps of a board's picture.
#include "paint/gboard.h"

#include "core/play/xbase.h"

#include <utility>

GBoard::GBoard() { me = this; }

GBoard::~GBoard() {
    if (me == this) me = nullptr;
}

mylb::MyGraphics* GBoard::set(mylb::MyGraphics* surface) {
    m_text.m_pGraphics = surface;
    return std::exchange(m_pGraphics, surface);
}

// The game may have changed since the last drawing.
bool GBoard::findGame() {
    m_pBase = XBase::me();
    m_pBoard = BaseBoard::pMe;
    m_pGame = m_pBase ? m_pBase->m_pGame : nullptr;
    return m_pGame && m_pBoard;
}

void GBoard::draw(mylb::IRect const& rect) {
    if (!m_ready || !m_pGraphics) return;
    drawBackground(rect);
    if (!findGame()) return;

    m_isTextPage = false;
    BoardMode mode = m_boardMode;
    auto const page = [](std::wstring const& text) {
        return mylb::getMessage(msg_PAGE_START) + text + mylb::getMessage(msg_PAGE_END);
    };
    if (m_pBase->m_mode == mode_GAME_OVER) {
        drawPage(rect, mylb::getText(m_pGame->m_isPuzzle ? L"end_solitaire_text" : L"end_text"));
        mode = board_TEXT;
    } else if (m_pBase->m_mode == mode_MENU) {
        if (MyMenuP* menu = sg::getMenu()) {
            menu->draw(m_pGraphics, rect);
            mode = board_MENU;
        }
    } else if (!MyMenuP::s_text.empty()) {
        drawPage(rect, page(MyMenuP::s_text));
        mode = board_TEXT;
    } else if (!MyMenuP::s_textCode.empty()) {
        drawPage(rect, page(mylb::getText(MyMenuP::s_textCode)));
        mode = board_TEXT;
    } else {
        drawBoard();
        mode = board_BOARD;
    }

    if (mode == m_boardMode) return;
    bool const isPageClosed = m_boardMode == board_TEXT && mode == board_BOARD; // by the window, which knows
    m_boardMode = mode;
    if (!isPageClosed) onNewMode();
}

void GBoard::drawBackground(mylb::IRect const& rect) {
    drawGlazed(rect.left, rect.top, rect.right - rect.left + 1, rect.bottom - rect.top + 1,
               g_curStyle->lightTile, g_curStyle->background);
}

// The colours of a scheme are strong: over a picture they lie thinly, so that they tint it.
void GBoard::drawGlazed(int x, int y, int w, int h, mylb::MyBaseImage const* picture,
                        mylb::BaseColorItem item) {
    if (picture) {
        m_pGraphics->drawRectangle(x, y, w, h, *picture);
        for (auto& value : item.values) value.alpha *= 0.25;
    }
    m_pGraphics->drawRectangle(x, y, w, h, item);
}

void GBoard::drawPage(mylb::IRect const& rect, std::wstring const& text) {
    m_isTextPage = true;
    m_pageText = text;
    m_text.setSize(rect.right - rect.left, rect.bottom - rect.top);
    m_text.m_textColor = g_curStyle->textColor;
    m_text.m_linkColor = g_curStyle->linkColor;
    m_text.drawPage(text);
}

void GBoard::drawBoard() {
    if (!findGame()) return;
    XEngine const& engine = m_pBase->m_engine;
    bool const isPicked = m_pBoard->m_pSelectedFrom || m_pBoard->m_pSelectedTo;
    m_pMarkedFrom = isPicked ? m_pBoard->m_pSelectedFrom : m_pBoard->cell(m_pBoard->m_highlightFrom);
    m_pMarkedTo = isPicked ? m_pBoard->m_pSelectedTo : m_pBoard->cell(m_pBoard->m_highlightTo);
    m_pLastFrom = m_pLastTo = nullptr;
    if (engine.m_moveNumber && m_pBoard->m_setupState != setup_EDITING) {
        XMoveH const& last = engine.m_history[engine.m_moveNumber - 1];
        m_pLastFrom = m_pBoard->cell(last.from);
        m_pLastTo = m_pBoard->cell(last.to);
    }

    drawField();
    drawGrid();
    drawOverlay();
    drawMark();
    drawStones(m_cacheBackground ? 2 : 0);
    drawAvailableMark();
    drawBoardCoord();
    if (m_pGame->m_diceGame)
        if (CELL const* middle = m_pBoard->cellAt(m_pBoard->m_rows / 2, m_pBoard->m_cols / 2))
            drawDice(middle->m_left, middle->m_top + m_pBoard->m_layout.m_cellHeight);
    drawMoveLines();
    if (m_pGame->m_boardKind == field_SUDOKU) drawRow();
    drawStoneInfo();
}
