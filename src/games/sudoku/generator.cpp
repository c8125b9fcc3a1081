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

Grid patternGrid() {
    Grid grid;
    for (int cell = 0; cell < CELLS; ++cell)
        grid.digits[cell] = (rowOf(cell) % BOX * BOX + rowOf(cell) / BOX + columnOf(cell)) % SIDE + 1;
    return grid;
}

namespace {

// An order of the rows, or of the columns, in which those of a box stay together.
std::array<int, SIDE> shuffledLines() {
    std::array<int, SIDE> lines;
    std::array bands = {0, 1, 2}, within = bands;
    mylb::shuffle(bands);
    for (int band = 0; band < BOX; ++band) {
        mylb::shuffle(within);
        for (int i = 0; i < BOX; ++i) lines[band * BOX + i] = bands[band] * BOX + within[i];
    }
    return lines;
}

// The score of the puzzle without this given; nothing: it would have more than one solution.
std::optional<int> scoreWithout(Grid givens, int cell) {
    givens.digits[cell] = 0;
    Solver solver(givens);
    if (solver.findSolutionStep() != SOLVABLE) return std::nullopt;
    return solver.m_score;
}

} // namespace

Grid generateSolution(Grid const& solved) {
    auto const rows = shuffledLines(), columns = shuffledLines();
    bool const transposed = mylb::getMyRandValue(2);
    Grid grid;
    for (int cell = 0; cell < CELLS; ++cell) {
        int row = rows[rowOf(cell)], column = columns[columnOf(cell)];
        if (transposed) std::swap(row, column);
        grid.digits[cell] = solved.digits[row * SIDE + column];
    }
    return grid;
}

Puzzle generateProblem(Grid const& solution, int removals) {
    Grid givens = solution;
    std::vector<int> removable(CELLS);
    std::iota(removable.begin(), removable.end(), 0);
    for (int pass = 0; pass < removals; ++pass) {
        mylb::shuffle(removable);
        int hardest = -1, highest = -1;
        // A given that is needed now is needed with fewer givens too, and isn't tried again.
        for (int cell : std::exchange(removable, {})) {
            auto const score = scoreWithout(givens, cell);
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

} // namespace sudoku
