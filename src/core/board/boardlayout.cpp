// Where the cells lie on the screen, and how their pieces move there.
#include "core/board/board.h"
#include "core/game/basegame.h"
#include "core/play/engine.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <ranges>
#include <span>

namespace {

constexpr double SQRT3 = 1.7320508075688772;

// These kinds of board are turned by a half turn to show the other side, the others are mirrored.
bool isTurned(int boardKind) { return boardKind <= field_SHOGI || boardKind == field_BACKGAMMON; }

// The lowest and the highest layout row or column.
auto range(std::span<CELL const> cells, int CELL::*place) {
    return std::ranges::minmax(cells | std::views::transform(place));
}

} // namespace

void BaseBoard::setSizes(int width, int height, OutputAttributes* pAttr, int marginX, int marginY) {
    OutputAttributes& attr = pAttr ? *pAttr : m_layout;
    if (width && height) {
        bool const small = std::min(width, height) < 400;
        attr.m_width = width;
        attr.m_height = height;
        attr.m_textHeight = small ? 14 : 28;
        attr.m_leftGutter = (small ? 5 : 10) * (m_rows > 9 ? 2 : 1);
        attr.m_marginX = small && !marginX ? 5 : marginX;
        attr.m_marginY = small && !marginY ? 5 : marginY;
    }
    findCellLocation(attr);
}

void BaseBoard::setSizes8(OutputAttributes& attr) const {
    int const digitRow = m_boardKind == field_SUDOKU;
    int const width = attr.m_width - attr.m_leftGutter - attr.m_rightGutter;
    int const size =
        std::min((width - 2 * attr.m_marginX) / (m_cols + 1),
                 (attr.m_height - attr.m_textHeight - 2 * attr.m_marginY) / (m_rows + 1 + digitRow));
    attr.m_left = (width - attr.m_marginX - m_cols * size) / 2 + attr.m_leftGutter + attr.m_marginX;
    attr.m_top = (attr.m_height - attr.m_marginY - (m_rows + digitRow) * size) / 2 + attr.m_marginY;
    attr.m_right = attr.m_left + m_cols * size;
    attr.m_bottom = attr.m_top + m_rows * size;
    attr.m_cellWidth = attr.m_cellHeight = size;
    attr.m_offsetX = attr.m_offsetY = 0;
    attr.m_pieceSize = size - size / 3;
}

// The cell size of a board of hexagons is the distance from a centre to a side.
void BaseBoard::setSizes6(OutputAttributes& attr) const {
    auto const [left, right] = range(cells(), &CELL::m_layoutCol);
    auto const [top, bottom] = range(cells(), &CELL::m_layoutRow);
    double const halfWidth = (right - left + 2) / 2.; // of the board, in cell sizes
    double const halfHeight = (bottom - top) * SQRT3 / 2 + 2 / SQRT3;
    int const margin = attr.m_textHeight; // for what stands above and below
    int const size = int(std::min((attr.m_width / 2. - attr.m_marginX) / halfWidth,
                                  (attr.m_height / 2. - attr.m_marginY - margin) / halfHeight));
    attr.m_cellWidth = attr.m_cellHeight = std::max(size, 0);
    attr.m_left = int(attr.m_width / 2. - halfWidth * size);
    attr.m_right = int(attr.m_width / 2. + halfWidth * size);
    attr.m_top = int(attr.m_height / 2. - halfHeight * size);
    attr.m_bottom = int(attr.m_height / 2. + halfHeight * size);
    attr.m_offsetX = attr.m_offsetY = 0;
    attr.m_pieceSize = size - size / 3;
}

void BaseBoard::findCellLocation(OutputAttributes& attr) {
    if (!m_cellCount) return;
    if (m_dimension == 6) {
        setSizes6(attr);
        int const size = attr.m_cellWidth;
        int const turn = isUpsideDown() ? -1 : 1;
        auto const [left, right] = range(cells(), &CELL::m_layoutCol);
        auto const [top, bottom] = range(cells(), &CELL::m_layoutRow);
        for (CELL& cell : cells()) {
            cell.m_x = attr.m_width / 2 + turn * (2 * cell.m_layoutCol - left - right) * size / 2;
            cell.m_y =
                attr.m_height / 2 + int(turn * (2 * cell.m_layoutRow - top - bottom) * size * SQRT3 / 2);
            cell.m_left = cell.m_x - size;
            cell.m_top = cell.m_y - size;
        }
    } else {
        setSizes8(attr);
        bool const turned = isUpsideDown() && isTurned(m_boardKind);
        for (CELL& cell : cells()) {
            int const col = turned ? m_cols - 1 - cell.m_col : cell.m_col;
            int const row = rowsFromTop() ? cell.m_row : m_rows - 1 - cell.m_row;
            cell.m_left = attr.m_left + col * attr.m_cellWidth;
            cell.m_top = attr.m_top + row * attr.m_cellHeight;
            cell.m_x = cell.m_left + attr.m_cellWidth / 2;
            cell.m_y = cell.m_top + attr.m_cellHeight / 2;
        }
    }
    CELL::ANIMATION_STEPS_FOR_TURN = 2 * attr.m_pieceSize;
}

int nuvik::yForHex(int n, OutputAttributes const& attr) { return int(n * attr.m_cellHeight * SQRT3); }

void BaseBoard::setRowStartFromTop(bool fromTop) {
    m_rowsFromTop = fromTop;
    findCellLocation(m_layout);
}

CELL* BaseBoard::findCell(int x, int y, OutputAttributes* pAttr) {
    OutputAttributes const& attr = pAttr ? *pAttr : m_layout;
    if (m_dimension == 6) { // a hexagon holds what is nearest to its centre
        auto const distance = [&](CELL const& cell) { return std::hypot(cell.m_x - x, cell.m_y - y); };
        auto const nearest = std::ranges::min_element(cells(), {}, distance);
        return nearest != cells().end() && distance(*nearest) <= attr.m_cellWidth * 2 / SQRT3 ? &*nearest
                                                                                              : nullptr;
    }
    for (CELL& cell : cells())
        if (cell.m_left < x && x < cell.m_left + attr.m_cellWidth && cell.m_top < y &&
            y < cell.m_top + attr.m_cellHeight)
            return &cell;

    auto const distance = [&](CELL const& cell) { return std::abs(cell.m_x - x) + std::abs(cell.m_y - y); };
    auto const nearest = std::ranges::min_element(cells(), {}, distance);
    return nearest != cells().end() && distance(*nearest) <= m_layout.m_cellWidth ? &*nearest : nullptr;
}

// ----- the row of nine below the board

int BaseBoard::findFooterRowValue(int x, int y) const {
    mylb::IRect const& row = m_footerRect;
    if (row.right <= row.left || !row.holds(x, y)) return -1;
    return std::min(8, (x - row.left) * 9 / (row.right - row.left));
}

// ----- animations

void BaseBoard::updateRectToUpdate(CELL const& cell) { updateRectToUpdate(cell.m_x, cell.m_y); }

void BaseBoard::updateRectToUpdate(int x, int y) {
    int const reach = m_dimension == 6 ? m_layout.m_cellWidth + 1 : m_layout.m_cellWidth / 2 + 1;
    m_repaintRect.left = std::min(m_repaintRect.left, x - reach);
    m_repaintRect.right = std::max(m_repaintRect.right, x + reach);
    m_repaintRect.top = std::min(m_repaintRect.top, y - reach);
    m_repaintRect.bottom = std::max(m_repaintRect.bottom, y + reach);
}

int BaseBoard::setNextAnimationPoint(int ticks) {
    if (!m_animationRunning) return 0;
    m_repaintRect = {10000, -10000, 10000, -10000};
    bool const sliding = std::ranges::count(cells(), anim_SLIDE, &CELL::m_animation) > 0;
    int const shrinking = (m_layout.m_pieceSize + 14) / 15; // pixels a tick, so that size takes no time
    bool running = false;
    for (CELL& cell : cells()) {
        if (cell.m_animation == anim_NONE) continue;
        if (cell.m_animation == anim_SLIDE) {
            int const left = std::max(cell.m_animationSteps, 1), steps = std::min(ticks, left);
            updateRectToUpdate(cell.m_animationX, cell.m_animationY);
            cell.m_animationX += (cell.m_x - cell.m_animationX) * steps / left;
            cell.m_animationY += (cell.m_y - cell.m_animationY) * steps / left;
            updateRectToUpdate(cell.m_animationX, cell.m_animationY);
            cell.m_animationSteps = left - steps;
            if (!cell.m_animationSteps) cell.m_animation = anim_NONE;
        } else {
            updateRectToUpdate(cell);
            if (cell.m_animationSteps <= 0)
                cell.endAnimation();
            else if (!sliding || !cell.isVanishing()) // a piece is taken when the mover has arrived
                cell.m_animationSteps = std::max(
                    cell.m_animationSteps - ticks * (cell.m_animation == anim_BLINK ? 2 : shrinking), 0);
        }
        running |= cell.m_animation != anim_NONE;
    }
    if (running) return 1;
    m_animationRunning = false;
    XEngine::pMe->checkForNextMove();
    return 2;
}

void BaseBoard::resetAnimation() {
    for (CELL& cell : cells()) cell.endAnimation();
    m_animationRunning = false;
}
