#include "games/sudoku/solver.h"

#include "core/sets/board64.h"

#include <algorithm>

namespace sudoku {

namespace {

using nuvik::cellsOf;

constexpr unsigned ALL_PLACES = (1 << SIDE) - 1;

} // namespace

// ----- the ladder

Verdict Solver::solve(bool hint) {
    static constexpr bool (Solver::*ladder[GUESS])() = {
        &Solver::simpleMove, &Solver::nakedRows,   &Solver::naked3Rows,    &Solver::naked4Rows,
        &Solver::reduction,  &Solver::hiddenPairs, &Solver::pointingPairs, &Solver::xWings};
    m_isHint = hint;
    for (int rung = 0; rung < GUESS; ++rung) {
        if (hint) m_marks = {};
        if (!(this->*ladder[rung])()) continue;
        m_stepLevel = Technique(rung);
        return SOLVABLE;
    }
    if (hint) m_marks = {};
    return dirtyForce();
}

Verdict Solver::findSolutionStep() {
    m_score = 0;
    if (m_state.grid.hasConflict()) return NO_SOLUTION;
    while (m_state.grid.freeCells() > 0) {
        if (Verdict const verdict = solve(false); verdict != SOLVABLE) return verdict;
        m_score += m_stepLevel * m_stepLevel;
    }
    return SOLVABLE;
}

// ----- the techniques

// A cell with one candidate takes it.
bool Solver::simpleMove() {
    bool found = false;
    for (int cell = 0; cell < CELLS; ++cell) {
        if (!std::has_single_bit(m_state.candidates[cell])) continue;
        place(cell, lowest(m_state.candidates[cell]));
        found = true;
    }
    return found;
}

// N cells of a unit with the same N candidates keep them for themselves.
bool Solver::nakedRows() {
    bool found = false;
    for (Unit const& unit : UNITS)
        for (int cell : unit) {
            Digits const digits = m_state.candidates[cell];
            if (!digits) continue;
            Places twins = 0;
            for (int i = 0; i < SIDE; ++i) twins |= (m_state.candidates[unit[i]] == digits) << i;
            if (std::popcount(twins) != std::popcount(digits) || !claim(unit, twins, digits)) continue;
            for (int i : cellsOf(ALL_PLACES & ~twins)) mark(unit[i], ~digits, NOTED);
            found = true;
        }
    return found;
}

// So do N cells that hold N digits together.
bool Solver::nakedSubsets(int size) {
    bool found = false;
    for (Unit const& unit : UNITS) {
        Places const empty = placesOf(unit, ALL_DIGITS);
        if (std::popcount(empty) > size) found |= growSubset(unit, size, empty, 0, 0);
    }
    return found;
}

// Tries every way to add open places to the chosen ones.
bool Solver::growSubset(Unit const& unit, int size, Places open, Places chosen, Digits held) {
    if (std::popcount(chosen) == size) return std::popcount(held) == size && claim(unit, chosen, held);
    bool found = false;
    while (std::popcount(open | chosen) >= size) {
        int const i = std::countr_zero(open);
        open &= open - 1;
        Digits const together = held | m_state.candidates[unit[i]];
        if (std::popcount(together) <= size) found |= growSubset(unit, size, open, chosen | 1 << i, together);
    }
    return found;
}

// The digits belong to these places: the rest of the unit loses them.
bool Solver::claim(Unit const& unit, Places owners, Digits digits) {
    bool found = false;
    for (int i : cellsOf(ALL_PLACES & ~owners)) found |= strike(unit[i], digits, STRUCK);
    if (found)
        for (int i : cellsOf(owners)) mark(unit[i], digits, PATTERN);
    return found;
}

// A digit with one place in a unit is all that this cell can take.
bool Solver::reduction() {
    bool found = false;
    for (Unit const& unit : UNITS) {
        Digits once = 0, twice = 0;
        for (int cell : unit) {
            twice |= once & m_state.candidates[cell];
            once |= m_state.candidates[cell];
        }
        for (int cell : unit) {
            Digits const alone = m_state.candidates[cell] & ~twice;
            if (!alone || !strike(cell, ~only(lowest(alone)), UNMARKED)) continue;
            mark(cell, only(lowest(alone)), NOTED);
            found = true;
        }
    }
    return found;
}

// Two digits with the same two places in a unit fill both.
bool Solver::hiddenPairs() {
    bool found = false;
    for (Unit const& unit : UNITS)
        for (int a = 1; a < SIDE; ++a) {
            Places const places = placesOf(unit, only(a));
            if (std::popcount(places) != 2) continue;
            for (int b = a + 1; b <= SIDE; ++b) {
                if (placesOf(unit, only(b)) != places) continue;
                Digits const pair = only(a) | only(b);
                bool narrowed = false;
                for (int i : cellsOf(places)) narrowed |= strike(unit[i], ~pair, NOTED);
                if (narrowed)
                    for (int i : cellsOf(places)) mark(unit[i], pair, PATTERN);
                found |= narrowed;
            }
        }
    return found;
}

// A digit of a cell with two candidates that its box holds in one line only leaves the rest of that line.
bool Solver::pointingPairs() {
    bool found = false;
    for (int box = 0; box < SIDE; ++box)
        for (int cell : UNITS[FIRST_BOX + box]) {
            if (std::popcount(m_state.candidates[cell]) != 2) continue;
            found |= pointAlong(cell, UNITS[FIRST_COLUMN + columnOf(cell)]);
            found |= pointAlong(cell, UNITS[FIRST_ROW + rowOf(cell)]);
        }
    return found;
}

bool Solver::pointAlong(int cell, Unit const& line) {
    Digits const first = only(lowest(m_state.candidates[cell]));
    Digits confined = m_state.candidates[cell];
    int partner = -1; // shares the line, the box and the first candidate
    for (int other : UNITS[FIRST_BOX + boxOf(cell)]) {
        if (std::ranges::find(line, other) == line.end())
            confined &= ~m_state.candidates[other];
        else if (other != cell && m_state.candidates[other] & first)
            partner = other;
    }
    if (partner < 0) return false;

    bool found = false;
    for (int other : line)
        if (boxOf(other) != boxOf(cell)) found |= strike(other, confined, NOTED);
    if (found)
        for (int pointer : {cell, partner}) mark(pointer, confined, PATTERN);
    return found;
}

// A digit that two rows hold in the same two columns only leaves the rest of those columns; or the other
// way round.
bool Solver::xWings() {
    for (int digit = 1; digit <= SIDE; ++digit)
        if (xWing(digit, FIRST_ROW, FIRST_COLUMN) || xWing(digit, FIRST_COLUMN, FIRST_ROW)) return true;
    return false;
}

bool Solver::xWing(int digit, int firstBase, int firstCover) {
    for (int a = 0; a < SIDE; ++a) {
        Places const corners = placesOf(UNITS[firstBase + a], only(digit));
        if (std::popcount(corners) != 2) continue;
        for (int b = a + 1; b < SIDE; ++b) {
            if (placesOf(UNITS[firstBase + b], only(digit)) != corners) continue;
            bool found = false;
            for (int i : cellsOf(corners))
                found |= claim(UNITS[firstCover + i], 1 << a | 1 << b, only(digit));
            if (!found) continue;
            for (int base : {a, b})
                for (int cell : UNITS[firstBase + base]) mark(cell, only(digit), PATTERN);
            return true;
        }
    }
    return false;
}

// The first empty cell takes the one candidate that leads to no contradiction.
Verdict Solver::dirtyForce() {
    if (!m_solutions) m_solutions = findSolutions(m_state.grid);
    if (m_solutions->count != 1) return m_solutions->count ? MANY_SOLUTIONS : NO_SOLUTION;
    auto const& digits = m_state.grid.digits;
    int const cell = std::ranges::find(digits, 0) - digits.begin();
    if (cell == CELLS) return SOLVABLE;
    place(cell, m_solutions->first.digits[cell]);
    m_stepLevel = GUESS;
    return SOLVABLE;
}

// ----- the pencil

Solver::Places Solver::placesOf(Unit const& unit, Digits digits) const {
    Places places = 0;
    for (int i = 0; i < SIDE; ++i) places |= bool(m_state.candidates[unit[i]] & digits) << i;
    return places;
}

void Solver::place(int cell, int digit) {
    if (m_isHint)
        mark(cell, only(digit), NOTED);
    else
        m_state.set(cell, digit);
}

// False: the cell has none of these digits.
bool Solver::strike(int cell, Digits digits, Mark shown) {
    if (!(m_state.candidates[cell] & digits)) return false;
    if (!m_isHint) m_state.candidates[cell] &= ~digits;
    mark(cell, digits, shown);
    return true;
}

void Solver::mark(int cell, Digits digits, Mark shown) {
    if (!m_isHint) return;
    // Patterns overlap: what one of them strikes stays struck.
    for (int i : cellsOf(m_state.candidates[cell] & digits))
        m_marks[cell][i] = std::max(m_marks[cell][i], shown);
}

} // namespace sudoku
