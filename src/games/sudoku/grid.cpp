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

using DigitOrder = std::array<int, SIDE>;
constexpr DigitOrder ASCENDING = {1, 2, 3, 4, 5, 6, 7, 8, 9};

// The empty cell with the fewest candidates; -1: the grid is full.
int narrowestCell(PencilGrid const& state) {
    int best = -1, fewest = SIDE + 1;
    for (int cell = 0; cell < CELLS && fewest > 1; ++cell) {
        int const count = std::popcount(state.candidates[cell]);
        if (state.grid.digits[cell] || count >= fewest) continue;
        best = cell;
        fewest = count;
    }
    return best;
}

// Tries every digit, in the order that nextOrder() gives for each cell, until enough solutions are found.
void search(PencilGrid const& state, int enough, DigitOrder (*nextOrder)(), Solutions& found) {
    int const cell = narrowestCell(state);
    if (cell < 0) {
        if (found.count++ == 0) found.first = state.grid;
        return;
    }
    for (int digit : nextOrder()) {
        if (!(state.candidates[cell] & only(digit))) continue;
        PencilGrid next = state;
        next.set(cell, digit);
        search(next, enough, nextOrder, found);
        if (found.count == enough) return;
    }
}

DigitOrder ascending() { return ASCENDING; }

DigitOrder shuffled() {
    DigitOrder order = ASCENDING;
    mylb::shuffle(order);
    return order;
}

} // namespace

Solutions findSolutions(Grid const& grid) {
    Solutions found;
    if (!grid.hasConflict()) search(PencilGrid(grid), 2, ascending, found);
    return found;
}

Grid randomSolvedGrid() {
    Solutions found;
    search(PencilGrid(Grid{}), 1, shuffled, found);
    return found.first;
}

} // namespace sudoku
