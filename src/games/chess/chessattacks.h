#pragma once

#include <array>
#include <cstdint>

// Squares that chess pieces attack, as 64-bit sets (bit = square).
namespace chess {

inline constexpr uint64_t FILE_A = 0x0101010101010101, FILE_H = FILE_A << 7, RANK_1 = 0xff;
inline constexpr uint64_t RANK_8 = RANK_1 << 56, DARK_SQUARES = 0xaa55aa55aa55aa55;

constexpr uint64_t bit(int square) { return uint64_t(1) << square; }
constexpr uint64_t sideways(uint64_t set) { return (set & ~FILE_A) >> 1 | (set & ~FILE_H) << 1; }
constexpr uint64_t ahead(uint64_t set, int side) { return side ? set >> 8 : set << 8; }
constexpr uint64_t pawnAttacks(uint64_t pawns, int side) { return sideways(ahead(pawns, side)); }

// Takes the lowest square out of the set.
inline int pop(uint64_t& set) {
    int const square = __builtin_ctzll(set);
    set &= set - 1;
    return square;
}

struct Lines {
    uint64_t file, diagonal, antiDiagonal; // through the square, without it
    uint64_t knight, king;
};

constexpr std::array<Lines, 64> makeLines() {
    std::array<Lines, 64> lines{};
    for (int s = 0; s < 64; s++)
        for (int t = 0; t < 64; t++) {
            int const rows = t / 8 - s / 8, cols = t % 8 - s % 8;
            int const apart = rows * rows + cols * cols;
            if (apart == 0) continue;
            if (cols == 0) lines[s].file |= bit(t);
            if (rows == cols) lines[s].diagonal |= bit(t);
            if (rows == -cols) lines[s].antiDiagonal |= bit(t);
            if (apart == 5) lines[s].knight |= bit(t);
            if (apart <= 2) lines[s].king |= bit(t);
        }
    return lines;
}
inline constexpr auto LINES = makeLines();

// What a slider attacks on its rank: by its file and the occupancy of the six inner squares.
constexpr std::array<std::array<uint8_t, 64>, 8> makeRankAttacks() {
    std::array<std::array<uint8_t, 64>, 8> attacks{};
    for (int file = 0; file < 8; file++)
        for (int inner = 0; inner < 64; inner++)
            for (int step : {-1, 1})
                for (int f = file + step; f >= 0 && f < 8; f += step) {
                    attacks[file][inner] |= uint8_t(1 << f);
                    if (inner << 1 & 1 << f) break;
                }
    return attacks;
}
inline constexpr auto RANK_ATTACKS = makeRankAttacks();

// Subtracting a slider from the occupied squares of its line borrows up to the first blocker; with the bytes
// swapped the same works downwards.
inline uint64_t lineAttacks(uint64_t occupied, uint64_t line, int square) {
    uint64_t const up = occupied & line, down = __builtin_bswap64(up);
    return ((up - bit(square)) ^ __builtin_bswap64(down - bit(square ^ 56))) & line;
}

inline uint64_t bishopAttacks(int square, uint64_t occupied) {
    return lineAttacks(occupied, LINES[square].diagonal, square) |
           lineAttacks(occupied, LINES[square].antiDiagonal, square);
}

inline uint64_t rookAttacks(int square, uint64_t occupied) {
    int const rank = square & 56;
    return lineAttacks(occupied, LINES[square].file, square) |
           uint64_t(RANK_ATTACKS[square & 7][occupied >> rank >> 1 & 63]) << rank;
}

} // namespace chess
