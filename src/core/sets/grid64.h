// Sets of a rectangular board of up to 64 cells in one word: bit = the cell's index.
#pragma once

#include "core/sets/board64.h"
#include "core/sets/cellsteps.h"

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

    constexpr uint64_t row(int number) const { return (bit(cols) - 1) << number * cols; }
    // Every cell moved to its neighbour in one of the eight directions.
    constexpr uint64_t shift(uint64_t set, CellStep step) const {
        set = step.col < 0 ? (set & ~firstColumn) >> 1 : step.col > 0 ? (set & ~lastColumn) << 1 : set;
        return step.row < 0 ? set >> cols : step.row > 0 ? set << cols & all : set;
    }
    // The run of open cells that begins beside a cell.
    constexpr uint64_t slide(int cell, CellStep step, uint64_t open) const {
        uint64_t run = 0;
        for (uint64_t next = shift(bit(cell), step) & open; next; next = shift(next, step) & open)
            run |= next;
        return run;
    }
    constexpr uint64_t queenMoves(int cell, uint64_t open) const {
        uint64_t reached = 0;
        for (CellStep const step : CELL_STEPS) reached |= slide(cell, step, open);
        return reached;
    }
};

} // namespace nuvik
