// Prints the library of sudokus: make_sudokus > resources/sudoku.txt
#include "base/random.h"
#include "games/sudoku/generator.h"

#include <iostream>
#include <set>

namespace {

constexpr uint32_t SEED = 1979;
constexpr int FREE_CELLS[] = {28, 36, 43, 48, 53, 56}; // one for each level of the list
constexpr size_t PUZZLES_PER_LEVEL = 100;

} // namespace

int main() {
    mylb::seedRandom(SEED);
    for (int freeCells : FREE_CELLS) {
        std::set<std::wstring> lines;
        while (lines.size() < PUZZLES_PER_LEVEL) {
            auto const puzzle = sudoku::generateProblem(sudoku::randomSolvedGrid(), freeCells);
            if (puzzle.givens.freeCells() == freeCells) lines.insert(puzzle.line());
        }
        for (std::wstring const& line : lines) std::wcout << line << L'\n';
    }
    return std::wcout.flush() ? 0 : 1;
}
