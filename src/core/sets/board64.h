// Sets of an 8 x 8 board in one word: bit = row * 8 + column. Side 0 goes up the rows, side 1 down.
#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstdlib>
#include <utility>

namespace nuvik {

inline constexpr uint64_t FIRST_COLUMN = 0x0101010101010101, LAST_COLUMN = FIRST_COLUMN << 7;
inline constexpr uint64_t FIRST_ROW = 0xff, LAST_ROW = FIRST_ROW << 56;
inline constexpr uint64_t DARK_CELLS = 0xaa55aa55aa55aa55;

constexpr uint64_t bit(int cell) { return uint64_t(1) << cell; }
constexpr uint64_t sideways(uint64_t set) { return (set & ~FIRST_COLUMN) >> 1 | (set & ~LAST_COLUMN) << 1; }
constexpr uint64_t ahead(uint64_t set, int side) { return side ? set >> 8 : set << 8; }
constexpr uint64_t diagonallyAhead(uint64_t set, int side) { return sideways(ahead(set, side)); }
constexpr uint64_t exchangeRows(uint64_t set) { return __builtin_bswap64(set); }

// Takes the lowest cell out of the set.
constexpr int pop(uint64_t& set) {
    int const cell = std::countr_zero(set);
    set &= set - 1;
    return cell;
}

// for (int cell : cellsOf(set)) visits the cells in ascending order.
struct CellsOfWord {
    uint64_t rest;

    constexpr CellsOfWord begin() const { return *this; }
    constexpr CellsOfWord end() const { return {0}; }
    constexpr int operator*() const { return std::countr_zero(rest); }
    constexpr void operator++() { rest &= rest - 1; }
    constexpr bool operator==(CellsOfWord const&) const = default;
};
constexpr CellsOfWord cellsOf(uint64_t set) { return {set}; }

// Steps of a king.
inline int distance(int a, int b) { return std::max(std::abs(a / 8 - b / 8), std::abs(a % 8 - b % 8)); }

// ----- what pieces see

struct CellLines {
    uint64_t column, falling, rising; // through the cell, without it
    uint64_t knight, king;
};
inline constexpr auto LINES = [] {
    std::array<CellLines, 64> lines{};
    for (int a = 0; a < 64; ++a)
        for (int b = 0; b < 64; ++b) {
            int const rows = b / 8 - a / 8, cols = b % 8 - a % 8, apart = rows * rows + cols * cols;
            if (apart == 0) continue;
            if (cols == 0) lines[a].column |= bit(b);
            if (rows == cols) lines[a].falling |= bit(b);
            if (rows == -cols) lines[a].rising |= bit(b);
            if (apart == 5) lines[a].knight |= bit(b);
            if (apart <= 2) lines[a].king |= bit(b);
        }
    return lines;
}();

// In a row: by the column, and by which of the six inner cells are occupied.
inline constexpr auto ROW_ATTACKS = [] {
    std::array<std::array<uint8_t, 64>, 8> attacks{};
    for (int column = 0; column < 8; ++column)
        for (int inner = 0; inner < 64; ++inner)
            for (int const step : {-1, 1})
                for (int c = column + step; c >= 0 && c < 8; c += step) {
                    attacks[column][inner] |= uint8_t(1 << c);
                    if (inner << 1 & 1 << c) break;
                }
    return attacks;
}();

// Subtracting the piece from the occupied cells of its line borrows up to the first one; with the rows
// exchanged the same works downwards.
constexpr uint64_t lineAttacks(uint64_t line, int cell, uint64_t occupied) {
    uint64_t const up = occupied & line, down = exchangeRows(up);
    return ((up - bit(cell)) ^ exchangeRows(down - bit(cell ^ 56))) & line;
}

// Cells up to and including the first piece on each line.
constexpr uint64_t rookAttacks(int cell, uint64_t occupied) {
    int const row = cell & 56;
    return lineAttacks(LINES[cell].column, cell, occupied) |
           uint64_t(ROW_ATTACKS[cell & 7][occupied >> row >> 1 & 63]) << row;
}
constexpr uint64_t bishopAttacks(int cell, uint64_t occupied) {
    return lineAttacks(LINES[cell].falling, cell, occupied) | lineAttacks(LINES[cell].rising, cell, occupied);
}

// Free cells where a disc of Othello encloses discs of the other side.
constexpr uint64_t genOthelloMoves(uint64_t own, uint64_t enemy) {
    uint64_t const inner = enemy & ~(FIRST_COLUMN | LAST_COLUMN); // runs sideways end before the edge
    uint64_t moves = 0;
    for (auto const& [step, between] : {std::pair(1, inner), {7, inner}, {9, inner}, {8, enemy}}) {
        uint64_t up = own << step & between, down = own >> step & between;
        for (int i = 0; i < 5; ++i) {
            up |= up << step & between;
            down |= down >> step & between;
        }
        moves |= up << step | down >> step;
    }
    return moves & ~(own | enemy);
}

} // namespace nuvik
