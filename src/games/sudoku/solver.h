// Solves a sudoku as a person does: each step is the easiest technique of a ladder that gets any further.
// How high it has to climb, and how often, is the puzzle's difficulty.
#pragma once

#include "games/sudoku/grid.h"

#include <optional>

namespace sudoku {

// The ladder. A step scores the square of its rung.
enum Technique {
    NAKED_SINGLE,
    SAME_CANDIDATES,
    NAKED_TRIPLE,
    NAKED_QUAD,
    HIDDEN_SINGLE,
    HIDDEN_PAIR,
    POINTING_DIGIT,
    X_WING,
    GUESS
};

enum Verdict { SOLVABLE = 0, NO_SOLUTION = -1, MANY_SOLUTIONS = -2 };

// What a hint says about a candidate.
enum Mark : uint8_t {
    UNMARKED,
    NOTED,   // the digit to place, or what else the technique is about
    PATTERN, // justifies the step
    STRUCK   // would be removed
};

class Solver {
public:
    explicit Solver(PencilGrid const& state)
        : m_state(state) {}
    explicit Solver(Grid const& puzzle)
        : m_state(puzzle) {}

    Verdict solve(bool hint);   // one step; a hint only marks what it would do
    Verdict findSolutionStep(); // steps until the grid is full, and adds up the score

    Mark markOf(int cell, int digit) const { return m_marks[cell][digit - 1]; }

    PencilGrid m_state;
    Technique m_stepLevel = NAKED_SINGLE; // of the last step
    int m_score = 0;

private:
    // Each says whether it got any further.
    bool simpleMove();
    bool nakedRows();
    bool naked3Rows() { return nakedSubsets(3); }
    bool naked4Rows() { return nakedSubsets(4); }
    bool reduction();
    bool hiddenPairs();
    bool pointingPairs();
    bool xWings();
    Verdict dirtyForce();

    // A set of places in a unit: bit 0 is its first cell.
    using Places = unsigned;
    Places placesOf(Unit const&, Digits) const; // where one of them is a candidate
    bool nakedSubsets(int size);
    bool growSubset(Unit const&, int size, Places open, Places chosen, Digits held);
    bool claim(Unit const&, Places owners, Digits);
    bool pointAlong(int cell, Unit const& line);
    bool xWing(int digit, int firstBase, int firstCover);

    // All that a technique does to the grid, or in a hint to the marks.
    void place(int cell, int digit);
    bool strike(int cell, Digits, Mark);
    void mark(int cell, Digits, Mark);

    bool m_isHint = false;
    std::array<std::array<Mark, SIDE>, CELLS> m_marks{};
    std::optional<Solutions> m_solutions; // found for the first guess; no step changes them
};

} // namespace sudoku
