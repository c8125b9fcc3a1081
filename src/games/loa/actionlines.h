// How the pieces of Lines of action and Fields of action move: along a line, exactly as many cells as it has
// pieces; over friends but not over enemies, and onto a free cell or an enemy, which is taken.
#pragma once

#include "core/board/stonesets.h"
#include "core/sets/grid64.h"

#include <array>

struct ActionLines {
    nuvik::Grid64 grid;
    std::array<std::array<uint64_t, 8>, 64> rays{}; // by cell and direction

    constexpr explicit ActionLines(int size)
        : grid(size, size) {
        for (int cell = 0; cell < size * size; ++cell)
            for (int way = 0; way < 8; ++way)
                rays[cell][way] = grid.slide(cell, nuvik::CELL_STEPS[way], grid.all);
    }

    uint64_t targets(StoneSets const& stones, STONE side, int from) const {
        uint64_t reached = 0;
        for (int way = 0; way < 8; ++way) {
            uint64_t const ahead = rays[from][way], behind = rays[from][way ^ 1];
            int const length = 1 + std::popcount(stones.occupied() & (ahead | behind));
            if (length > std::popcount(ahead)) continue;
            int const to =
                from + length * (nuvik::CELL_STEPS[way].row * grid.cols + nuvik::CELL_STEPS[way].col);
            if (!(ahead & rays[to][way ^ 1] & stones.men[otherSide(side)])) reached |= nuvik::bit(to);
        }
        return reached & ~stones.men[side];
    }
};

inline constexpr ActionLines ACTION_LINES_7(7), ACTION_LINES_8(8);
