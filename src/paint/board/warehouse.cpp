#include "paint/board/warehouse.h"

#include "base/color.h"
#include "base/style.h"
#include "core/board/board.h"

#include <algorithm>

using mylb::BaseRGB;
using mylb::mix;

namespace {

constexpr BaseRGB WHITE{255, 255, 255}, BLACK{0, 0, 0};
constexpr double SHADOW = 0.16;
constexpr int COURSES = 4; // of bricks in a cell; an even number, so that the bond goes on in the next one

// The scheme's board, paler the stronger it is: a dark one stays dark.
BaseRGB floorColor() {
    mylb::ColorValue const board = g_curStyle->board.values[0];
    return mix(mylb::toRGB(board), WHITE, 0.7 * std::max({board.red, board.green, board.blue}));
}

BaseRGB goalColor() { return mylb::meanColor(g_curStyle->marked[1]); }

} // namespace

Warehouse::Warehouse(mylb::MyGraphics& surface, BaseBoard const& board)
    : m_surface(surface)
    , m_board(board)
    , m_size(board.m_layout.m_cellWidth)
    , m_line(std::max(m_size / 40, 1)) {}

void Warehouse::drawBuilding() const {
    for (CELL const& cell : m_board.cells()) {
        if (cell.m_shownStone == STONE_BLOCKED)
            drawWall(cell);
        else if (cell.m_shownStone != STONE_OFF_BOARD)
            drawFloor(cell);
    }
}

void Warehouse::drawFloor(CELL const& cell) const {
    int const x = cell.m_left, y = cell.m_top, depth = m_size / 10;
    fill(x, y, m_size, m_size, mix(floorColor(), BLACK, 0.12));
    fill(x + 1, y + 1, m_size - 1, m_size - 1, floorColor());
    if (cell.m_mark) drawGoal(cell);

    // The light comes from the upper left.
    int const below = isWall(cell.m_row - 1, cell.m_col) ? depth : 0;
    if (below) fill(x, y, m_size, depth, BLACK, SHADOW);
    if (isWall(cell.m_row, cell.m_col - 1))
        fill(x, y + below, depth, m_size - below, BLACK, SHADOW);
    else if (!below && isWall(cell.m_row - 1, cell.m_col - 1))
        fill(x, y, depth, depth, BLACK, SHADOW);
}

// The whole cell is tinted, so that it shows around the keeper.
void Warehouse::drawGoal(CELL const& cell) const {
    fill(cell.m_left + 1, cell.m_top + 1, m_size - 1, m_size - 1, mix(floorColor(), goalColor(), 0.45));
    auto const disc = [&](int radius, BaseRGB color) {
        m_surface.drawEllipse(cell.m_x - radius, cell.m_y - radius, 2 * radius, 2 * radius,
                              mylb::filled(color));
    };
    disc(m_size / 4 + m_line, mix(goalColor(), BLACK, 0.45));
    disc(m_size / 4 - m_line, goalColor());
}

void Warehouse::drawWall(CELL const& cell) const {
    int const x = cell.m_left, y = cell.m_top;
    BaseRGB const brick = mylb::toRGB(g_curStyle->block.values[0]);
    BaseRGB const joint = mix(brick, BLACK, 0.35), edge = mix(brick, BLACK, 0.6);
    fill(x, y, m_size, m_size, mix(brick, WHITE, 0.08));
    for (int course = 0; course < COURSES; ++course) {
        int const top = y + course * m_size / COURSES, bottom = y + (course + 1) * m_size / COURSES;
        fill(x, top, m_size, m_line, joint);
        for (int const quarter : {course % 2, course % 2 + 2})
            fill(x + quarter * m_size / 4, top, m_line, bottom - top, joint);
    }

    int const width = 2 * m_line, far = m_size - width;
    if (!isWall(cell.m_row - 1, cell.m_col)) fill(x, y, m_size, width, edge);
    if (!isWall(cell.m_row + 1, cell.m_col)) fill(x, y + far, m_size, width, edge);
    if (!isWall(cell.m_row, cell.m_col - 1)) fill(x, y, width, m_size, edge);
    if (!isWall(cell.m_row, cell.m_col + 1)) fill(x + far, y, width, m_size, edge);
    for (int const down : {-1, 1})
        for (int const right : {-1, 1})
            if (!isWall(cell.m_row + down, cell.m_col + right))
                fill(right < 0 ? x : x + far, down < 0 ? y : y + far, width, width, edge);
}

void Warehouse::drawPieces(PieceImages const& images) const {
    for (CELL const& cell : m_board.cells()) {
        if (!isSide(cell.m_shownStone) || (m_board.m_isCarried && &cell == m_board.m_pHeld)) continue;
        bool const isBox = cell.m_shownStone == STONE_O, slides = cell.m_animation == anim_SLIDE;
        auto const behind = [&](int distance) { // a box waits for the keeper
            return !slides ? 0 : isBox ? std::clamp(distance, -m_size, m_size) : distance;
        };
        bool const isHome = isBox && cell.m_mark && !slides;
        if (auto const* picture = isHome ? images.boxOnGoal : images.sokoban[cell.m_shownStone])
            m_surface.drawImage(picture, cell.m_left + behind(cell.m_animationX - cell.m_x),
                                cell.m_top + behind(cell.m_animationY - cell.m_y), m_size, m_size);
    }
}

void Warehouse::fill(int x, int y, int w, int h, BaseRGB color, double alpha) const {
    m_surface.drawRectangle(x, y, w, h, mylb::filled(color, alpha));
}

bool Warehouse::isWall(int row, int col) const {
    if (row < 0 || row >= m_board.m_rows || col < 0 || col >= m_board.m_cols) return false;
    return m_board.m_cells[row * m_board.m_cols + col].m_shownStone == STONE_BLOCKED;
}
