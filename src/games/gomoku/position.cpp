#include "games/gomoku/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

#include <cstdlib>

namespace gomoku {

bool Position::mustStayNearCentre() const {
    if (placed == 0) return rules.opening >= opening_CENTRE;
    return placed == 1 && rules.opening >= opening_TOURNAMENT && !rules.captureGoal;
}

bool Position::isOpen(int cell) const {
    constexpr int SQUARE = 2, CROSS = 4; // how far from the centre the third stone is kept out
    if (placed == OPENING_STONES) return true;
    int const rows = std::abs(point(cell).row - rules.size / 2);
    int const cols = std::abs(point(cell).col - rules.size / 2);
    int const distance = std::max(rows, cols);
    if (mustStayNearCentre()) return distance == placed;
    if (placed < 2 || rules.opening < opening_TOURNAMENT) return true;
    return distance > (rules.opening == opening_G && (!rows || !cols) ? CROSS : SQUARE);
}

bool Position::isLegal(STONE side, int cell) const {
    return stone(cell) == STONE_FREE && isOpen(cell) && !isFoul(side, cell);
}

int Position::moves(STONE side, XMove* list) const {
    int count = 0;
    for (int cell = 0; cell < rules.size * rules.size; ++cell)
        if (isLegal(side, cell)) list[count++] = {-1, cell};
    return count;
}

MoveCode Position::play(STONE side, XMove move) {
    stones[side].add(move.to);
    placed = std::min(placed + 1, OPENING_STONES);
    if (rules.captureGoal) capture(side, point(move.to));
    findWinningRows(side, point(move.to));
    if (!winningRow.empty() || rules.winsByCapturing(captured[side])) return move_WIN;
    return occupied().count() == rules.size * rules.size ? move_NULL : move_OK;
}

void Position::capture(STONE side, Point from) {
    STONE const enemy = otherSide(side);
    for (nuvik::CellStep const step : nuvik::CELL_STEPS) {
        int const run = runAfter(from, step, 1, enemy);
        if (run < FEWEST_CAPTURED || run > rules.mostCaptured || at(from.moved(step, run + 1)) != side)
            continue;
        for (int i = 1; i <= run; ++i) stones[enemy].remove(cell(from.moved(step, i)));
        captured[side] += run;
    }
}

void Position::findWinningRows(STONE side, Point through) {
    for (nuvik::CellStep const line : nuvik::LINE_STEPS) {
        int const back = runAfter(through, line, -1, side), forth = runAfter(through, line, 1, side);
        if (!rules.wins(back + 1 + forth)) continue;
        for (int i = -back; i <= forth; ++i) winningRow.add(cell(through.moved(line, i)));
    }
}

uint64_t Position::key() const {
    return keyOfSets(captured[0] << 16 | captured[1] << 8 | placed, stones[STONE_X], stones[STONE_O]);
}

// A position that was set up is past the opening, unless the board is empty.
bool Position::read(BaseBoard const& board) {
    *this = {rules};
    for (CELL const& cell : board.cells())
        if (STONE const stone = unmarked(cell.m_stone); isSide(stone)) stones[stone].add(cell.m_index);
    if (!occupied().empty()) placed = OPENING_STONES;
    for (STONE const side : {STONE_X, STONE_O})
        for (int const cell : stones[side]) findWinningRows(side, point(cell));
    return winningRow.empty();
}

STONE Position::stone(int cell) const {
    STONE const stone = stoneAt(stones, cell);
    return winningRow.has(cell) ? marked(stone) : stone;
}

} // namespace gomoku
