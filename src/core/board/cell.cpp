#include "core/board/cell.h"

#include <algorithm>
#include <cstdlib>

void CELL::setAnimation(ANIMATION kind) {
    m_animation = kind;
    switch (kind) {
    case anim_BLINK: m_animationSteps = 15; break;
    case anim_SLIDE: m_animationSteps = SLIDE_TICKS; break;
    case anim_FLIP: m_animationSteps = ANIMATION_STEPS_FOR_TURN; break;
    case anim_SIZE:
    case anim_HOLD: m_animationSteps = ANIMATION_STEPS_FOR_TURN / 2; break;
    case anim_NONE: break;
    }
}

void CELL::endAnimation() {
    if (isVanishing()) m_shownStone = STONE_FREE;
    m_animation = anim_NONE;
    m_animationSteps = 0;
}

// ----- neighbours

bool CELL::isFreeHorseMove() const { return countHorseCells(STONE_FREE) > 0; }

bool CELL::isFreeClosedCell() const { return countStones(STONE_FREE) > 0; }

int CELL::countStones(STONE stone) const {
    return int(std::count_if(m_neighbours.begin(), m_neighbours.begin() + m_dimension,
                             [&](CELL const* cell) { return cell && cell->m_stone == stone; }));
}

int CELL::countHorseCells(STONE stone) const {
    return int(std::count_if(m_knightCells.begin(), m_knightCells.end(),
                             [&](CELL const* cell) { return cell && cell->m_stone == stone; }));
}

int CELL::calculateFreeClosedCells(bool overStones, bool overBlocked, int& jumps) const {
    jumps = 0;
    for (int d = 0; d < m_dimension; ++d) {
        CELL const* const near = m_neighbours[d];
        if (!near) continue;
        bool const canPass = near->isFree() || (near->m_stone == STONE_BLOCKED ? overBlocked : overStones);
        CELL const* const far = near->m_neighbours[d];
        if (canPass && far && far->isFree()) ++jumps;
    }
    return countStones(STONE_FREE);
}

int CELL::countDifForClosedCells(STONE stone) const {
    return countStones(stone) - countStones(otherSide(stone));
}

int CELL::countFreeCells() { return m_freeNeighbours = countStones(STONE_FREE); }

int CELL::countFreeCells(int limit) { return m_freeNeighbours = std::min(countStones(STONE_FREE), limit); }

int CELL::countKingMoves() const { return countStones(STONE_FREE); }

int CELL::countQueenMoves() const {
    int count = 0;
    for (int d = 0; d < m_dimension; ++d)
        for (CELL const* cell = m_neighbours[d]; cell && cell->isFree(); cell = cell->m_neighbours[d])
            ++count;
    return count;
}

// ----- where another cell lies

int CELL::size(CELL const* other, int mode) const {
    if (m_dimension == 6) {
        int const rows = std::abs(m_layoutRow - other->m_layoutRow);
        int const halfCols = std::abs(m_layoutCol - other->m_layoutCol);
        return std::max(rows, (rows + halfCols) / 2);
    }
    int const rows = std::abs(m_row - other->m_row);
    int const cols = std::abs(m_col - other->m_col);
    return mode == 1 ? rows + cols : std::max(rows, cols);
}

bool CELL::isSameLine(CELL const* other) const { return m_row == other->m_row || m_col == other->m_col; }

bool CELL::isSameDiag(CELL const* other) const {
    return std::abs(m_row - other->m_row) == std::abs(m_col - other->m_col);
}

bool CELL::isHorseMove(CELL const* other) const {
    return m_dimension == 8 && !isSameLine(other) && !isSameDiag(other);
}

int CELL::getDirectionTo(CELL const* other) const {
    if (m_dimension == 6) {
        for (int d = 0; d < m_dimension; ++d)
            for (CELL const* cell = m_neighbours[d]; cell; cell = cell->m_neighbours[d])
                if (cell == other) return d;
        return -1;
    }
    int const down = other->m_row - m_row;
    int const right = other->m_col - m_col;
    if (right == 0) return down > 0 ? 1 : 0;
    if (down == 0) return right > 0 ? 3 : 2;
    if (down == right) return down > 0 ? 5 : 4;
    if (down == -right) return down > 0 ? 7 : 6;
    return -1;
}

// ----- captures by enclosing

bool CELL::isMoveToCapture(STONE stone) const {
    for (int d = 0; d < m_dimension; ++d) {
        CELL const* cell = m_neighbours[d];
        if (!cell || cell->m_stone != otherSide(stone)) continue;
        while (cell && cell->m_stone == otherSide(stone)) cell = cell->m_neighbours[d];
        if (cell && cell->m_stone == stone) return true;
    }
    return false;
}

int CELL::checkCaptures(STONE stone, int minRun, int maxRun, bool lookPastEmpty) {
    STONE const enemy = otherSide(stone);
    m_captures[stone] = m_captureThreats[stone] = 0;

    for (int d = 0; d < m_dimension; ++d) {
        int run = 0, captured = 0;
        CELL* gap = nullptr;
        bool closed = false; // the run may yet be enclosed by filling the gap
        for (CELL* cell = m_neighbours[d]; cell; cell = cell->m_neighbours[d]) {
            if (cell->m_stone == stone) {
                closed = true;
                if (!gap && run >= minRun && run <= maxRun) captured = run;
                break;
            }
            if (!cell->isFree()) {
                if (run++ >= maxRun) break;
                continue;
            }
            if (run >= minRun) {
                closed = gap != nullptr;
                if (!gap) m_captureThreats[stone] += run;
                break;
            }
            if (!lookPastEmpty || gap || run == maxRun) break;
            gap = cell;
        }

        if (gap && closed && run < maxRun && run + 1 >= minRun) ++gap->m_capturable[enemy];
        CELL* cell = m_neighbours[d];
        for (int i = 0; i < captured; ++i, cell = cell->m_neighbours[d]) ++cell->m_capturable[enemy];
        m_dirCaptures[stone][d] = captured;
        m_captures[stone] += captured;
    }
    return m_captures[stone];
}
