// What is shown, and the steps of a board's picture.
#include "paint/board/gboard.h"

#include "base/color.h"
#include "base/messages.h"
#include "core/diagram/diagram.h"
#include "core/play/xbase.h"
#include "paint/board/puzzleboards.h"
#include "paint/board/warehouse.h"
#include "paint/pages/rulepage.h"

#include <algorithm>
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
    if (!m_pGraphics) return;
    drawBackground(rect);
    if (!findGame()) return;

    m_isTextPage = false;
    BoardMode mode = m_boardMode;
    auto const page = [](std::wstring const& text) {
        return mylb::getMessage(msg_PAGE_START) + text + mylb::getMessage(msg_PAGE_END);
    };
    if (m_pBase->m_mode == mode_GAME_OVER) {
        drawResult(rect);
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
        drawPage(rect, page(nuvik::pageText(*m_pGame, MyMenuP::s_textCode)));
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
    constexpr double GLAZE = 0.05;
    drawGlazed(rect.left, rect.top, rect.right - rect.left + 1, rect.bottom - rect.top + 1,
               g_curStyle->groundTile, g_curStyle->background, GLAZE);
}

void GBoard::drawGround(mylb::MyGraphics* surface, int width, int height) {
    mylb::MyGraphics* const old = set(surface);
    drawBackground({0, width, 0, height});
    set(old);
}

// The colours of a scheme are strong: over a picture they lie thinly, so that they tint it.
void GBoard::drawGlazed(int x, int y, int w, int h, mylb::MyBaseImage const* picture,
                        mylb::BaseColorItem item, double glaze) {
    item.border = 0;
    if (picture) {
        m_pGraphics->drawRectangle(x, y, w, h, *picture);
        for (auto& value : item.values) value.alpha *= glaze;
    }
    m_pGraphics->drawRectangle(x, y, w, h, item);
}

void GBoard::drawPage(mylb::IRect const& rect, std::wstring const& text) {
    m_isTextPage = true;
    m_pageText = text;
    m_text.setSize(rect.right - rect.left, rect.bottom - rect.top);
    m_text.m_textColor = g_curStyle->textColor;
    m_text.m_linkColor = g_curStyle->linkColor;
    m_text.m_card = g_curStyle->card;
    m_text.drawPage(text);
}

// The winning row, else the last turn and a king in check.
std::vector<mylb::IRect> GBoard::cellsInSight() const {
    std::vector<mylb::IRect> row, others;
    int const size = m_pBoard->m_layout.m_cellWidth;
    for (CELL const& cell : m_pBoard->cells()) {
        mylb::IRect const place{cell.m_x - size / 2, cell.m_x + size / 2, cell.m_y - size / 2,
                                cell.m_y + size / 2};
        auto const isTouched = [&](Step const& step) { return step.from == &cell || step.to == &cell; };
        if (cell.m_shownStone == STONE_X_MARKED || cell.m_shownStone == STONE_O_MARKED)
            row.push_back(place);
        else if (isInCheck(cell) || std::ranges::any_of(m_lastTurn, isTouched))
            others.push_back(place);
    }
    return row.empty() ? others : row;
}

// A small card over the last position.
void GBoard::drawResult(mylb::IRect const& rect) {
    constexpr int LINE_LENGTH = 17, SMALLEST_TEXT = 10;
    constexpr int SHARE = 30; // of the board's size that its letters have at most
    drawBoard();
    OutputAttributes const& layout = m_pBoard->m_layout;
    int const letters = m_text.m_defaultTextHeight;
    int const lineLength = std::exchange(m_text.m_lineLength, LINE_LENGTH);
    m_text.m_defaultTextHeight =
        std::min(std::max((layout.m_right - layout.m_left) / SHARE, SMALLEST_TEXT), letters * 5 / 4);
    m_text.m_inSight = cellsInSight();
    drawPage(rect, mylb::getText(m_pGame->m_isPuzzle ? L"end_solitaire_text" : L"end_text"));
    m_text.m_inSight.clear();
    m_text.m_defaultTextHeight = letters;
    m_text.m_lineLength = lineLength;
}

void GBoard::findMarkedCells() {
    m_isAdvice = !m_pBoard->m_pSelectedFrom && !m_pBoard->m_pSelectedTo;
    m_pMarkedFrom = m_isAdvice ? m_pBoard->cell(m_pBoard->m_highlightFrom) : m_pBoard->m_pSelectedFrom;
    m_pMarkedTo = m_isAdvice ? m_pBoard->cell(m_pBoard->m_highlightTo) : m_pBoard->m_pSelectedTo;
    findLastTurn();
    if (m_lastTurn.empty()) return;
    bool const isPlayed = m_pMarkedFrom == m_lastTurn[0].from && m_pMarkedTo == m_lastTurn[0].to;
    if (isPlayed && (m_pBoard->m_animationRunning || m_pGame->m_isEnded))
        m_pMarkedFrom = m_pMarkedTo = nullptr;
}

// A capture that goes on, a mill and the stone it takes, moves while the other side has to pass.
void GBoard::findLastTurn() {
    m_lastTurn.clear();
    if (m_pBoard->m_setupState == setup_EDITING) return;
    XEngine const& engine = m_pBase->m_engine;
    STONE mover = STONE_FREE;
    for (int i = engine.m_moveNumber - 1; i >= 0; --i) {
        XMoveH const& step = engine.m_history[i];
        if (!m_lastTurn.empty() && (step.side != mover || m_pGame->m_isPuzzle)) break;
        if (step.to < 0) continue; // a pass
        mover = step.side;
        m_lastTurn.push_back({m_pBoard->cell(step.from), m_pBoard->cell(step.to)});
    }
}

void GBoard::drawPosition() {
    findMarkedCells();
    if (m_pGame->m_sideNaming == pieces_SOKOBAN) return drawWarehouse();
    if (hasCutCorners()) {
        drawCutBoard();
    } else {
        drawField();
        if (drawPuzzleBoard()) return;
        hasTiles() ? puzzleboards::drawTray(*m_pGraphics, m_pBoard->m_layout) : drawGrid();
    }
    drawTints();
    drawLastTurn();
    drawCheck();
    drawSelection();
    drawOverlay();
    drawMark();
    drawStones();
    drawComingMove();
}

void GBoard::drawWarehouse() {
    Warehouse const warehouse(*m_pGraphics, *m_pBoard);
    warehouse.drawBuilding();
    if (m_pMarkedFrom) // only a frame: a goal shall show under the keeper
        drawCellShape(m_pMarkedFrom,
                      mylb::outlined(mylb::toRGB(g_curStyle->evenSelectedCell.edge), strokeWidth()));
    warehouse.drawPieces(m_images);
    // The ring of a target alone would get lost on a box.
    for (CELL const& cell : m_pBoard->cells()) {
        if (cell.m_shownStone != STONE_O || cell.m_available != available_YES || !m_pMarkedFrom) continue;
        drawPoint(cell, ofCell(0.2), mylb::filled({255, 255, 255}));
        drawPoint(cell, ofCell(0.13), g_curStyle->availableBox);
    }
}

bool GBoard::hasMines() const { return m_pGame->m_pieceType == type_MINE; }
bool GBoard::hasTiles() const { return m_pGame->m_isPuzzle && m_pGame->m_showTags; }

bool GBoard::drawPuzzleBoard() {
    if (m_pBoard->m_boardKind == field_SUDOKU) {
        puzzleboards::drawSudokuBlocks(*m_pGraphics, *m_pBoard, m_pMarkedTo);
        return true;
    }
    if (!hasMines()) return false;
    auto const picture = [&](STONE_TYPE type) { return findPicture(type, STONE_X, ofCell(1), ofCell(1)); };
    puzzleboards::drawMinefield(*m_pGraphics, *m_pBoard, {picture(type_MINE), picture(type_FLAG)});
    return true;
}

void GBoard::drawBoard() {
    if (!findGame()) return;
    drawPosition();
    drawAvailableMark();
    drawSideToMove();
    drawBoardCoord();
    if (m_pGame->m_diceGame)
        if (CELL const* middle = m_pBoard->cellAt(m_pBoard->m_rows / 2, m_pBoard->m_cols / 2))
            drawDice(middle->m_x, middle->m_y);
    if (m_pGame->m_boardKind == field_SUDOKU)
        puzzleboards::drawRow(*m_pGraphics, *m_pBoard, *m_pGame, m_pMarkedTo);
    drawStoneInfo();
    drawCarriedPiece();
}

void GBoard::drawDiagram(Diagram const& diagram, mylb::IRect const& view) {
    if (!findGame()) return;
    OutputAttributes const& layout = m_pBoard->m_layout;
    // The frame shows where the board ends, and only there.
    auto const rim = [&](int edgeOfView, int edgeOfBoard) {
        return edgeOfView == edgeOfBoard ? frameWidth() : 0;
    };
    mylb::IRect const all = field();
    int const left = view.left - rim(view.left, all.left), top = view.top - rim(view.top, all.top);
    int const width = view.right + 1 + rim(view.right, all.right) - left;
    int const height = view.bottom + 1 + rim(view.bottom, all.bottom) - top;

    m_isDiagram = true;
    m_pGraphics->pushClip(left, top, width, height);
    drawPosition();
    if (diagram.m_showsTargets) drawAvailableMark();
    drawRemarks(diagram);
    m_pGraphics->popClip();
    m_isDiagram = false;
    if (isHexagonal()) return;

    int const far = 2 * std::max(layout.m_width, layout.m_height);
    m_pGraphics->pushClip(-far, top, 2 * far, height);
    drawRowNames(view.left);
    m_pGraphics->popClip();
    m_pGraphics->pushClip(left, -far, width, 2 * far);
    drawColumnNames(view.top);
    m_pGraphics->popClip();
}
