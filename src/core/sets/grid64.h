// Sets of a rectangular board of up to 64 cells in one word: bit = the cell's index.
#pragma once

#include "core/sets/board64.h"

namespace nuvik {

struct Grid64 {
    int rows = 0, cols = 0;
    uint64_t all = 0, firstColumn = 0, lastColumn = 0;

    constexpr Grid64() = default;
    constexpr Grid64(int rows, int cols)
        : rows(rows)
        , cols(cols)
        , all(~uint64_t(0) >> (64 - rows * cols)) {
        for (int row = 0; row < rows; ++row) firstColumn |= bit(row * cols);
        lastColumn = firstColumn << (cols - 1);
    }

    constexpr uint64_t sideways(uint64_t set) const {
        return (set & ~firstColumn) >> 1 | (set & ~lastColumn) << 1;
    }
    constexpr uint64_t upAndDown(uint64_t set) const { return (set << cols & all) | set >> cols; }
    // The neighbours of its cells, in four and in eight directions.
    constexpr uint64_t beside(uint64_t set) const { return sideways(set) | upAndDown(set); }
    constexpr uint64_t around(uint64_t set) const { return sideways(set) | upAndDown(set | sideways(set)); }
};

} // namespace nuvik
