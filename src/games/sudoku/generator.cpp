#include "games/sudoku/generator.h"

#include "base/random.h"
#include "games/sudoku/solver.h"

#include <numeric>
#include <utility>
#include <vector>

namespace sudoku {

std::wstring Puzzle::line() const {
    return std::to_wstring(givens.freeCells()) + L',' + solution.text() + L',' + givens.text();
}

std::optional<Puzzle> Puzzle::fromLine(std::wstring_view line) {
    size_t const first = line.find(L','), last = line.rfind(L',');
    Puzzle const puzzle{Grid::fromText(line.substr(last + 1)), Grid::fromText(line.substr(first + 1))};
    if (puzzle.line() != line || !puzzle.solution.solves(puzzle.givens)) return std::nullopt;
    return puzzle;
}

namespace {

constexpr int MOST_REMOVALS = CELLS - 17; // no puzzle has fewer givens
constexpr int ATTEMPTS = 10;

// The score of the puzzle; nothing: it has no single solution.
std::optional<int> scoreOf(Grid const& givens) {
    Solver solver(givens);
    if (solver.findSolutionStep() != SOLVABLE) return std::nullopt;
    return solver.m_score;
}

} // namespace

Puzzle generateProblem(Grid const& solution, int removals) {
    Grid givens = solution;
    std::vector<int> removable(CELLS);
    std::iota(removable.begin(), removable.end(), 0);
    for (int pass = 0; pass < removals; ++pass) {
        mylb::shuffle(removable);
        int hardest = -1, highest = -1;
        // A given that is needed now is needed with fewer givens too, and isn't tried again.
        for (int cell : std::exchange(removable, {})) {
            Grid without = givens;
            without.digits[cell] = 0;
            auto const score = scoreOf(without);
            if (!score) continue;
            removable.push_back(cell);
            if (*score <= highest) continue;
            hardest = cell;
            highest = *score;
        }
        if (hardest < 0) break;
        givens.digits[hardest] = 0;
        std::erase(removable, hardest);
    }
    return {givens, solution};
}

Puzzle generatePuzzle(int removals) {
    Puzzle hardest = generateProblem(randomSolvedGrid(), removals);
    if (removals <= MOST_REMOVALS) return hardest;
    for (int attempt = 1; attempt < ATTEMPTS; ++attempt) {
        Puzzle const other = generateProblem(randomSolvedGrid(), removals);
        if (scoreOf(other.givens) > scoreOf(hardest.givens)) hardest = other;
    }
    return hardest;
}

} // namespace sudoku
