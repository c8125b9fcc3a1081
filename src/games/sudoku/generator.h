// Makes sudokus: a solved grid loses one digit after the other, always the one that is missed most.
#pragma once

#include "games/sudoku/grid.h"

#include <optional>

namespace sudoku {

// By level: how many digits are removed, if the puzzle stays one with a single solution that long. No puzzle
// bears the removals of the top levels: there the hardest of several counts.
inline constexpr std::array g_SUDOKU_LEVELS = {30, 40, 45, 50, 55, 70, 75, 80};
constexpr int OFFERED_LEVELS = 6;

struct Puzzle {
    Grid givens;
    Grid solution; // empty: not known

    // A line of a file of puzzles: "free cells,solution,givens".
    std::wstring line() const;
    static std::optional<Puzzle> fromLine(std::wstring_view); // nothing: it is damaged

    bool operator==(Puzzle const&) const = default;
};

Puzzle generateProblem(Grid const& solution, int removals);
Puzzle generatePuzzle(int removals); // from a solved grid of its own

} // namespace sudoku
