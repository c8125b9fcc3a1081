// A knight's tour from every start, and Undo on the largest minefield.
#include "bareprogram.h"
#include "games/puzzles/toursearch.h"
#include "games/settings.h"
#include "measure.h"

#include <algorithm>

namespace {

void measureTours(int size) {
    std::pair<double, int> worst;
    for (int start = 0; start < size * size; ++start)
        worst = std::max(worst, {secondsOf([&] { knightTour::solveKnightTour(size, {start}); }), start});
    std::printf("tours on %d x %d: at worst %.2f ms, from column %d, row %d\n", size, size, worst.first * 1e3,
                worst.second % size, worst.second / size);
}

void measureUndo() {
    constexpr int LARGEST_AND_DENSEST = 0x208, MOVES = 100;
    Program p;
    p.base.setGameForCode(settings::Mine.code);
    p.base.m_pGame->setSubCode(LARGEST_AND_DENSEST);
    p.engine.startNewGame();
    p.board.m_rightClick = true;
    for (int i = 0; i < MOVES; ++i) p.board.selectCell(p.board.cell(i), p.board.cell(i));
    measure("undo after 100 moves on 127 hexagons", [&] { p.engine.undo(true); });
}

} // namespace

int main() {
    for (BoardSize const size : settings::KnightTour.sizes)
        if (size.rows) measureTours(size.rows);
    measureUndo();
}
