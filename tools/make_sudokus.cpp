// Prints the library of sudokus: make_sudokus > resources/sudoku.txt
#include "base/random.h"
#include "games/sudoku/generator.h"

#include <iostream>
#include <set>

namespace {

constexpr uint32_t SEED = 1979;
// One for each level of the list, the last as hard as the top level makes them.
constexpr struct {
    int freeCells, removals;
} SHELVES[] = {{28, 28}, {36, 36}, {43, 43}, {48, 48}, {53, 53}, {56, 70}};
constexpr size_t PUZZLES_PER_LEVEL = 100;

} // namespace

int main() {
    mylb::seedRandom(SEED);
    for (auto const& [freeCells, removals] : SHELVES) {
        std::set<std::wstring> lines;
        while (lines.size() < PUZZLES_PER_LEVEL) {
            auto const puzzle = sudoku::generatePuzzle(removals);
            if (puzzle.givens.freeCells() == freeCells) lines.insert(puzzle.line());
        }
        for (std::wstring const& line : lines) std::wcout << line << L'\n';
    }
    return std::wcout.flush() ? 0 : 1;
}
