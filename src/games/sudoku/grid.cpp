#include "games/sudoku/grid.h"

#include "base/random.h"

#include <algorithm>

namespace sudoku {

Grid Grid::fromText(std::wstring_view text) {
    Grid grid;
    for (int cell = 0; cell < std::min<int>(CELLS, text.size()); ++cell)
        if (text[cell] >= L'1' && text[cell] <= L'9') grid.digits[cell] = text[cell] - L'0';
    return grid;
}

std::wstring Grid::text() const {
    std::wstring text;
    for (int digit : digits) text += wchar_t(L'0' + digit);
    return text;
}

Digits Grid::candidates(int cell) const {
    if (digits[cell]) return 0;
    Digits left = ALL_DIGITS;
    for (int peer : PEERS[cell]) left &= ~only(digits[peer]);
    return left;
}

int Grid::freeCells() const { return std::ranges::count(digits, 0); }

bool Grid::hasConflict() const {
    for (Unit const& unit : UNITS) {
        Digits seen = 0;
        for (int cell : unit) {
            if (seen & only(digits[cell])) return true;
            seen |= only(digits[cell]);
        }
    }
    return false;
}

bool Grid::solves(Grid const& puzzle) const {
    auto const keeps = [](int digit, int given) { return !given || digit == given; };
    return isSolved() && std::ranges::equal(digits, puzzle.digits, keeps);
}

PencilGrid::PencilGrid(Grid const& start)
    : grid(start) {
    for (int cell = 0; cell < CELLS; ++cell) candidates[cell] = grid.candidates(cell);
}

void PencilGrid::set(int cell, int digit) {
    grid.digits[cell] = digit;
    candidates[cell] = 0;
    for (int peer : PEERS[cell]) candidates[peer] &= ~only(digit);
}

namespace {

// Where to go on, and the digits that come into question there.
struct Choice {
    int cell = -1;     // -1: the grid is full
    Digits digits = 0; // none: it has no solution
};

// The empty cell with the fewest candidates.
Choice narrowestCell(PencilGrid const& state) {
    Choice best;
    int fewest = SIDE + 1;
    for (int cell = 0; cell < CELLS && fewest > 1; ++cell) {
        int const count = std::popcount(state.candidates[cell]);
        if (state.grid.digits[cell] || count >= fewest) continue;
        best = {cell, state.candidates[cell]};
        fewest = count;
    }
    return best;
}

// That cell, unless a digit has fewer places in a unit. Without this look some grids take half a minute.
Choice narrowestChoice(PencilGrid const& state) {
    Choice best = narrowestCell(state);
    if (std::popcount(best.digits) < 2) return best;
    for (Unit const& unit : UNITS) {
        Digits held = 0, once = 0, twice = 0, more = 0;
        for (int cell : unit) {
            Digits const candidates = state.candidates[cell];
            held |= only(state.grid.digits[cell]);
            more |= twice & candidates;
            twice |= once & candidates;
            once |= candidates;
        }
        if ((held | once) != ALL_DIGITS) return {unit[0]};
        for (int cell : unit) {
            Digits const candidates = state.candidates[cell];
            if (candidates & ~twice) return {cell, candidates & ~twice};
            if (candidates & ~more && std::popcount(best.digits) > 2) best = {cell, candidates & ~more};
        }
    }
    return best;
}

// Tries a digit, then goes on without it, until enough solutions are found.
void search(PencilGrid state, int enough, int (*pick)(Digits), Solutions& found) {
    while (found.count < enough) {
        Choice const choice = narrowestChoice(state);
        if (choice.cell < 0 && found.count++ == 0) found.first = state.grid;
        if (!choice.digits) return;
        int const digit = pick(choice.digits);
        PencilGrid next = state;
        next.set(choice.cell, digit);
        search(next, enough, pick, found);
        state.candidates[choice.cell] &= ~only(digit);
    }
}

int anyOf(Digits digits) {
    for (int others = mylb::getMyRandValue(std::popcount(digits)); others > 0; --others) digits &= digits - 1;
    return lowest(digits);
}

} // namespace

Solutions findSolutions(Grid const& grid) {
    Solutions found;
    if (!grid.hasConflict()) search(PencilGrid(grid), 2, lowest, found);
    return found;
}

Grid randomSolvedGrid() {
    Solutions found;
    search(PencilGrid(Grid{}), 1, anyOf, found);
    return found.first;
}

} // namespace sudoku
