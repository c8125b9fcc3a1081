// Sets of an 8 x 8 board in one word: bit = row * 8 + column.
#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace nuvik {

inline constexpr uint64_t FIRST_COLUMN = 0x0101010101010101, LAST_COLUMN = FIRST_COLUMN << 7;
inline constexpr uint64_t FIRST_ROW = 0xff, LAST_ROW = FIRST_ROW << 56;

enum BoardLine : int {
    line_FILE,
    line_RANK,
    line_LEFT_TO_DOWN,
    line_LEFT_TO_UP
}; // the last two are diagonals

// The other cells of the lines through a cell, as in CELL::m_lineMask.
inline constexpr auto LINE_MASKS = [] {
    std::array<std::array<uint64_t, 64>, 4> masks{};
    for (int a = 0; a < 64; ++a)
        for (int b = 0; b < 64; ++b) {
            int const down = b / 8 - a / 8, right = b % 8 - a % 8;
            uint64_t const bit = uint64_t(a != b) << b;
            if (!right) masks[line_FILE][a] |= bit;
            if (!down) masks[line_RANK][a] |= bit;
            if (down == right) masks[line_LEFT_TO_DOWN][a] |= bit;
            if (down == -right) masks[line_LEFT_TO_UP][a] |= bit;
        }
    return masks;
}();

// Cells of a line up to and including the first piece on either side.
constexpr uint64_t lineAttacks(BoardLine line, int cell, uint64_t occupied) {
    uint64_t const mask = LINE_MASKS[line][cell], above = ~uint64_t(1) << cell;
    uint64_t const higher = mask & occupied & above;
    uint64_t const lower = mask & occupied & ~above;
    // Counting up from the cell flips all bits as far as the first piece.
    uint64_t const upwards = (higher - (uint64_t(2) << cell)) ^ higher;
    uint64_t const downwards = ~uint64_t(0) << (63 - std::countl_zero(lower | 1));
    return mask & ((upwards & above) | (downwards & ~above));
}

constexpr uint64_t rookAttacks(int cell, uint64_t occupied) {
    return lineAttacks(line_FILE, cell, occupied) | lineAttacks(line_RANK, cell, occupied);
}

constexpr uint64_t bishopAttacks(int cell, uint64_t occupied) {
    return lineAttacks(line_LEFT_TO_DOWN, cell, occupied) | lineAttacks(line_LEFT_TO_UP, cell, occupied);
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
