// A hundred sudokus of each level: the processor's time for one, its free cells and its score.
#include "base/random.h"
#include "games/sudoku/generator.h"
#include "games/sudoku/solver.h"
#include "measure.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace {

constexpr int PUZZLES = 100;

void measureLevel(int level) {
    std::vector<double> times, freeCells, scores;
    for (int i = 0; i < PUZZLES; ++i) {
        sudoku::Grid givens;
        times.push_back(1e3 * processorSecondsOf([&] {
                            givens = sudoku::generatePuzzle(sudoku::g_SUDOKU_LEVELS[level]).givens;
                        }));
        sudoku::Solver solver(givens);
        solver.findSolutionStep();
        freeCells.push_back(givens.freeCells());
        scores.push_back(solver.m_score);
    }
    std::printf("level %d: median %6.1f ms, maximum %6.1f ms, %2.0f free cells, score %4.0f\n", level,
                median(times), std::ranges::max(times), median(freeCells), median(scores));
}

} // namespace

int main() {
    mylb::seedRandom(1);
    for (int level = 0; level < sudoku::OFFERED_LEVELS; ++level) measureLevel(level);
}
