// The pieces: pictures, or discs in the colours of the scheme.
#include "base/color.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/board/puzzleboards.h"
#include "paint/board/tools.h"

#include <algorithm>
#include <string>

using mylb::Translucent;

namespace {

// Which set of pictures fits: the first whose limit isn't reached, else the last.
int sizeClass(int size, std::initializer_list<int> limits) {
    return int(std::ranges::find_if(limits, [&](int limit) { return size < limit; }) - limits.begin());
}

// Kinds in the order of their pictures.
constexpr STONE_TYPE g_shogiKinds[] = {
    type_SHOGI_PAWN,      type_SHOGI_KING,    type_GOLD,           type_SILVER,          type_LANCE,
    type_SHOGI_KNIGHT,    type_SHOGI_BISHOP,  type_SHOGI_ROOK,     type_PROMOTED_PAWN,   type_PROMOTED_SILVER,
    type_PROMOTED_BISHOP, type_PROMOTED_ROOK, type_PROMOTED_LANCE, type_PROMOTED_KNIGHT,
};
constexpr STONE_TYPE g_xiangqiKinds[] = {type_XQ_PAWN, type_XQ_ADVISOR, type_XQ_ELEPHANT, type_XQ_CANNON,
                                         type_XQ_ROOK, type_XQ_HORSE,   type_XQ_KING};

// Its place in the list, -1: it isn't there.
template<size_t N>
int placeOf(STONE_TYPE type, STONE_TYPE const (&kinds)[N]) {
    auto const found = std::ranges::find(kinds, type);
    return found == std::end(kinds) ? -1 : int(found - kinds);
}

STONE partner(STONE stone) {
    switch (stone) {
    case STONE_X: return STONE_O;
    case STONE_O: return STONE_X;
    case STONE_X_MARKED: return STONE_O_MARKED;
    case STONE_O_MARKED: return STONE_X_MARKED;
    case STONE_X_KILLED: return STONE_O_KILLED;
    case STONE_O_KILLED: return STONE_X_KILLED;
    default: return stone;
    }
}

// A cell's piece at this moment of its animation.
struct Pose {
    STONE stone;
    int x, y, size;
    int squeeze = 0;
};

Pose poseOf(CELL const& cell, int size, int halfTurn) {
    Pose pose{cell.m_shownStone, cell.m_x, cell.m_y, size};
    int const steps = cell.m_animationSteps;
    switch (cell.m_animation) {
    case anim_BLINK:
        if (steps / 2 % 2) pose.stone = STONE_FREE;
        break;
    case anim_SLIDE:
        pose.x = cell.m_animationX;
        pose.y = cell.m_animationY;
        break;
    case anim_SIZE: pose.size = steps; break; // a removed piece shrinks
    case anim_FLIP: // first the side that lay on top, ever narrower, then the new one
        if (steps > halfTurn) pose.stone = otherSide(pose.stone);
        pose.squeeze = steps > halfTurn ? 2 * halfTurn - steps : steps;
        break;
    default: break;
    }
    return pose;
}

} // namespace

int GBoard::pieceSize() const {
    int const size = m_pBoard->m_layout.m_cellWidth;
    return isHexagonal() ? size * 3 / 2 : size;
}

void GBoard::drawStones() {
    for (CELL const& cell : m_pBoard->cells()) {
        if (&cell == carriedPiece()) continue;
        auto const [stone, x, y, size, squeeze] = poseOf(cell, pieceSize(), m_pBoard->m_layout.m_pieceSize);
        if (cell.m_shownType == type_USER || cell.m_shownStone == STONE_FREE || stone == STONE_FREE) continue;
        bool const standsOnTile = m_pGame->m_markStyle == mark_CELL && cell.m_mark2;
        if (standsOnTile && !cell.m_animation) {
            int const side = size - size / 4;
            m_pGraphics->drawRectangle(x - side / 2, y - side / 2, side, side, g_curStyle->block);
        }
        drawPiece(cell, stone, x, y, size, squeeze);
    }
}

void GBoard::drawPiece(CELL const& cell, STONE stone, int x, int y, int size, int squeeze) {
    if (hasTiles()) return puzzleboards::drawTile(*m_pGraphics, x, y, size, cell.m_tag);
    drawStone(m_pGraphics, &cell, cell.m_shownType, stone, x, y, size, size, squeeze);
    if (m_pGame->m_showTags || (m_pGame->m_showMoveNumbers && cell.m_moveNumber))
        drawNumberOnStone(cell, stone, x, y);
}

CELL const* GBoard::carriedPiece() const { return m_pBoard->m_isCarried ? m_pBoard->m_pHeld : nullptr; }

// Its shadow stays at home.
void GBoard::drawCarriedPiece() {
    CELL const* const cell = carriedPiece();
    if (!cell) return;
    {
        Translucent const faintly(*m_pGraphics, 0.3);
        drawPiece(*cell, cell->m_shownStone, cell->m_x, cell->m_y, pieceSize());
    }
    drawPiece(*cell, cell->m_shownStone, m_pBoard->m_pointerX, m_pBoard->m_pointerY, pieceSize());
}

void GBoard::drawNumberOnStone(CELL const& cell, STONE stone, int x, int y) {
    int const room = m_pBoard->m_layout.m_pieceSize;
    bool const isX = (stone == STONE_X || stone == STONE_X_MARKED) == m_pGame->m_ownColours;
    Letters const letters(*m_pGraphics, m_pGame->m_showTags ? room / 2 : room * 4 / 5);
    m_pGraphics->setTextColor(mylb::readableOn(mylb::meanColor(isX ? g_curStyle->x : g_curStyle->o),
                                               isX ? g_curStyle->cellTextX : g_curStyle->cellTextO));
    drawCentred(x, y, std::to_wstring(m_pGame->m_showTags ? cell.m_tag : cell.m_moveNumber));
}

// At night a chess piece gets a patch of the board to stand on: a black one would be lost on the ground.
void GBoard::drawSample(mylb::MyGraphics* surface, STONE side, int x, int y, int size) {
    if (!findGame()) return;
    STONE_TYPE const type = m_pGame->m_pieceType;
    if (g_curStyle->isDark() && g_curStyle->lightTile && m_pGame->m_sideNaming == pieces_CHESS)
        surface->drawRoundRectangle(x - size / 2, y - size / 2, size, size, size / 5,
                                    mylb::filled(g_curStyle->lightTile->meanColor()));
    bool const wasSingle = std::exchange(m_singlePiece, true);
    drawStone(surface, nullptr, type, side, x, y, size, size);
    m_singlePiece = wasSingle;
}

void GBoard::drawStone(mylb::MyGraphics* surface, CELL const* cell, STONE_TYPE type, STONE stone, int x,
                       int y, int w, int h, int squeeze) {
    if (stone == STONE_FREE || w < 1 || h < 1 || !findGame()) return;
    mylb::MyGraphics* const old = set(surface);
    if (stone == STONE_OFF_BOARD) {
        if (!hasCutCorners()) surface->drawRectangle(x - w / 2, y - h / 2, w, h + 1, g_curStyle->notUsedCell);
    } else {
        if (!m_pGame->m_ownColours) stone = partner(stone);
        int const kind = m_pGame->m_sideNaming;
        if (auto const* picture = findPicture(type, stone, w, h))
            surface->drawImage(picture, x - w / 2 + w / 20, y - h / 2 + h / 20, 2 * (w / 2 - w / 20),
                               2 * (h / 2 - h / 20));
        else if (kind == pieces_TOWERS && cell)
            drawTower(cell, x, y, w, h);
        else if ((kind != pieces_DRAUGHTS && kind != pieces_TOWERS) || !drawCheckers(stone, type, x, y, w, h))
            drawDisc(cell, type, stone, x, y, w - w / 6 - squeeze, h - h / 6);
    }
    set(old);
}

mylb::MyBaseImage const* GBoard::findPicture(STONE_TYPE type, STONE stone, int w, int h) const {
    int const size = std::min(w, h);
    int const pieceSet = m_pGame->m_pieceSet;
    switch (m_pGame->m_sideNaming) {
    case pieces_CHESS:
        if (type < type_PAWN || type > type_CHESS_KING || !isSide(stone)) return nullptr;
        return m_images.chess[sizeClass(size, {45, 77, 99})][type - type_PAWN][stone];
    case pieces_SHOGI: {
        int const kind = placeOf(type, g_shogiKinds);
        if (kind < 0 || !isSide(stone)) return nullptr;
        int const side = m_pBoard->m_rowsFromTop ? stone : otherSide(stone); // who looks up the board
        int const sizes = sizeClass(size, {32, 70});
        if (pieceSet < 2) return m_images.shogi[sizes][kind][side][sizes ? pieceSet : 0];
        return pieceSet == 2 ? m_images.shogiWestern[sizes][kind][side] : m_images.shogiAlfaerie[kind][side];
    }
    case pieces_CATS_AND_DOGS: return isSide(stone) ? m_images.catsDogs[stone] : nullptr;
    case pieces_MUSKETEERS: return isSide(stone) ? m_images.musketeers[stone] : nullptr;
    case pieces_SOKOBAN: return isSide(stone) ? m_images.sokoban[stone] : nullptr;
    case pieces_XIANGQI: {
        int const kind = placeOf(type, g_xiangqiKinds);
        if (kind < 0 || !isSide(stone)) return nullptr;
        auto const& pictures = m_images.xiangqi[kind];
        if (pieceSet == 2) return pictures[6][stone];
        return pieceSet == 1 ? pictures[3 + sizeClass(size, {40, 70})][stone]
                             : pictures[sizeClass(size, {65, 90})][stone];
    }
    default:
        if (type == type_MINE) return m_images.mines[sizeClass(size, {17, 25})];
        return type == type_FLAG ? m_images.flags[sizeClass(size, {17, 25})] : nullptr;
    }
}

void GBoard::drawDisc(CELL const* cell, STONE_TYPE type, STONE stone, int x, int y, int w, int h) {
    auto const draw = [&](mylb::BaseColorItem item, int width, int height) {
        item.border = 0;
        // Stones on lined boards are translucent: a second coat hides the lines.
        for (int coats = item.values[0].alpha < 1 ? 2 : 1; coats; --coats)
            m_pGraphics->drawEllipse(x - width / 2, y - height / 2, width, height, item);
    };
    if (type == type_NEUTRON) {
        draw(g_curStyle->markedStone, w, h);
        return drawStoneMark(x, y, w, h);
    }
    if (cell && m_pBoard->m_boardKind == field_BACKGAMMON)
        return drawBackgammonStack(*cell, stone, x, y, w, h);
    if (stone == STONE_BLOCKED)
        return m_pGraphics->drawRectangle(x - w / 2, y - h / 2, w, h, g_curStyle->block);
    bool const isX = stone == STONE_X || stone == STONE_X_MARKED;
    if (!isX && stone != STONE_O && stone != STONE_O_MARKED) return;
    draw(isX ? g_curStyle->x : g_curStyle->o, w, h);
    if (type == type_KING) draw(isX ? g_curStyle->o : g_curStyle->x, w / 2, h / 2);
    if (!isSide(stone)) drawStoneMark(x, y, w, h);
}

// A bright ring between two dark lines shows on every stone.
void GBoard::drawStoneMark(int x, int y, int w, int h) {
    mylb::BaseColorItem const& mark = g_curStyle->markedStone;
    int const width = std::max(h / 9, 2);
    for (auto const& ring :
         {mylb::outlined(mylb::toRGB(mark.edge), width + 2 * std::max(mark.border, h / 30)),
          mylb::outlined(mylb::meanColor(mark), width)})
        m_pGraphics->drawEllipse(x - w / 2 + width / 2, y - h / 2 + width / 2, w - width, h - width, ring);
}

// The men of one point, from the edge of the board towards its middle.
void GBoard::drawBackgammonStack(CELL const& cell, STONE stone, int x, int y, int w, int h) {
    int const count = cell.m_mark;
    if (count < 1) return;
    int const cellHeight = m_pBoard->m_layout.m_cellHeight;
    int const step = std::min(cellHeight, 6 * cellHeight / count) *
                     ((cell.m_row == 0) == m_pBoard->m_rowsFromTop ? 1 : -1);
    int top = y - h / 2;
    for (int i = 0; i < count; ++i, top += step)
        m_pGraphics->drawEllipse(x - w / 2, top, w, h, stone == STONE_X ? g_curStyle->x : g_curStyle->o);
    if (cell.m_available != available_YES || m_pBoard->m_animationRunning) return;
    int const size = markSize();
    m_pGraphics->drawRectangle(x - size / 2, top - step, size, size, g_curStyle->availableBox);
}
