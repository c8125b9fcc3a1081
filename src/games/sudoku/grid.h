// The 81 digits of a sudoku, its rows, columns and boxes, and the exact search for its solutions.
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <string>
#include <string_view>

namespace sudoku {

constexpr int BOX = 3;
constexpr int SIDE = BOX * BOX;
constexpr int CELLS = SIDE * SIDE;

// A set of digits: bit 0 is the 1.
using Digits = unsigned;
constexpr Digits ALL_DIGITS = (1 << SIDE) - 1;
constexpr Digits only(int digit) { return 1u << digit >> 1; } // of 0: no digit
constexpr int lowest(Digits digits) { return std::countr_zero(digits) + 1; }

constexpr int rowOf(int cell) { return cell / SIDE; }
constexpr int columnOf(int cell) { return cell % SIDE; }
constexpr int boxOf(int cell) { return rowOf(cell) / BOX * BOX + columnOf(cell) / BOX; }

// Nine cells that hold every digit once: the rows, then the columns, then the boxes.
using Unit = std::array<uint8_t, SIDE>;
constexpr int FIRST_ROW = 0, FIRST_COLUMN = SIDE, FIRST_BOX = 2 * SIDE;
inline constexpr auto UNITS = [] {
    std::array<Unit, 3 * SIDE> units{};
    for (int cell = 0; cell < CELLS; ++cell) {
        int const row = rowOf(cell), column = columnOf(cell);
        units[FIRST_ROW + row][column] = cell;
        units[FIRST_COLUMN + column][row] = cell;
        units[FIRST_BOX + boxOf(cell)][row % BOX * BOX + column % BOX] = cell;
    }
    return units;
}();

// The twenty cells that share a unit with a cell.
inline constexpr auto PEERS = [] {
    std::array<std::array<uint8_t, 20>, CELLS> peers{};
    for (int a = 0; a < CELLS; ++a)
        for (int b = 0, found = 0; b < CELLS; ++b)
            if (a != b && (rowOf(a) == rowOf(b) || columnOf(a) == columnOf(b) || boxOf(a) == boxOf(b)))
                peers[a][found++] = b;
    return peers;
}();

struct Grid {
    std::array<uint8_t, CELLS> digits{}; // row by row from the top left; 0: empty

    static Grid fromText(std::wstring_view); // every character but 1 to 9 is an empty cell
    std::wstring text() const;

    Digits candidates(int cell) const; // what no peer holds; nothing for a filled cell
    int freeCells() const;
    bool hasConflict() const; // a digit stands twice in a unit
    bool isSolved() const { return freeCells() == 0 && !hasConflict(); }
    bool solves(Grid const& puzzle) const;

    bool operator==(Grid const&) const = default;
};

// A grid with the pencil marks of somebody who solves it.
struct PencilGrid {
    Grid grid;
    std::array<Digits, CELLS> candidates;

    explicit PencilGrid(Grid const&);
    void set(int cell, int digit); // its peers lose the digit
};

struct Solutions {
    int count = 0; // 2: two or more
    Grid first;
};
Solutions findSolutions(Grid const&);
Grid randomSolvedGrid();

} // namespace sudoku
