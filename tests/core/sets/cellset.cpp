#include "core/sets/cellset.h"

#include "core/sets/board64.h"

#include <doctest/doctest.h>

#include <random>

using namespace nuvik;

namespace {

// A board walked cell by cell.
template<int WORDS>
struct Walk {
    using Set = mylb::uXInteger<WORDS>;
    int rows, cols;
    Set occupied;

    // Takes each cell of the ray until it answers false.
    template<class Take>
    void along(int cell, CellStep step, Take take) const {
        int row = cell / cols + step.row, col = cell % cols + step.col;
        while (row >= 0 && row < rows && col >= 0 && col < cols && take(row * cols + col)) {
            row += step.row;
            col += step.col;
        }
    }

    Set slides(int cell, int firstDirection) const {
        Set reached;
        for (int d = firstDirection; d < firstDirection + 4; ++d)
            along(cell, CELL_STEPS[d], [&](int next) {
                reached.add(next);
                return !occupied.has(next);
            });
        return reached;
    }

    Set cannon(int cell) const {
        Set reached;
        for (int d = 0; d < 4; ++d) {
            int pieces = 0;
            along(cell, CELL_STEPS[d], [&](int next) {
                pieces += occupied.has(next);
                if (occupied.has(next) ? pieces == 2 : pieces == 0) reached.add(next);
                return pieces < 2;
            });
        }
        return reached;
    }
};

template<int WORDS>
void compare(int rows, int cols) {
    auto const& sets = CellSets<WORDS>::of(rows, cols);
    CHECK(&sets == &CellSets<WORDS>::of(rows, cols));
    CHECK(sets.m_all.count() == rows * cols);
    std::mt19937_64 random(rows * 100 + cols);
    for (int round = 0; round < 60; ++round) {
        Walk<WORDS> walk{rows, cols, {}};
        for (int cell = 0; cell < rows * cols; ++cell)
            if (random() % 12 < uint64_t(round % 12)) walk.occupied.add(cell);

        int wrong = 0;
        for (int cell = 0; cell < rows * cols; ++cell) {
            wrong += sets.rookMove(walk.occupied, cell) != walk.slides(cell, to_N);
            wrong += sets.bishopMove(walk.occupied, cell) != walk.slides(cell, to_NW);
            if (cols <= 11) wrong += sets.cannonMove(walk.occupied, cell) != walk.cannon(cell);
        }
        for (int d = 0; d < 8; ++d) {
            typename Walk<WORDS>::Set moved;
            for (int cell : walk.occupied)
                walk.along(cell, CELL_STEPS[d], [&](int next) {
                    moved.add(next);
                    return false;
                });
            wrong += sets.shift(walk.occupied, d) != moved;
        }
        CHECK(wrong == 0);
    }
}

} // namespace

TEST_CASE("What pieces see agrees with a walk over the board, whatever its size") {
    compare<1>(8, 8);
    compare<1>(7, 5);
    compare<2>(9, 9);
    compare<2>(10, 9);
    compare<2>(10, 10);
    compare<2>(11, 11);
    compare<2>(16, 8);
    compare<3>(16, 12);
    compare<4>(16, 14);
    compare<7>(19, 19);
}

TEST_CASE("Sets know their cells") {
    mylb::uXInteger<3> set;
    for (int cell : {0, 63, 64, 130, 191}) set.add(cell);
    CHECK(set.count() == 5);
    CHECK(set.first() == 0);
    CHECK(set.last() == 191);
    std::vector<int> cells;
    for (int cell : set - mylb::uXInteger<3>::of(63)) cells.push_back(cell);
    CHECK(cells == std::vector{0, 64, 130, 191});
    auto const& sets = Board128::of(10, 9);
    CHECK(sets.m_knightBits[0] == (u128Integer::of(11) | u128Integer::of(19)));
    CHECK(sets.m_edges.count() == 34);
}

TEST_CASE("Lines and Othello moves of an 8 x 8 board agree with a walk") {
    std::mt19937_64 random(3);
    for (int round = 0; round < 200; ++round) {
        uint64_t const own = random() & random(), enemy = random() & ~own;
        Walk<1> const walk{8, 8, {{own | enemy}}};
        uint64_t moves = 0;
        int wrong = 0;
        for (int cell = 0; cell < 64; ++cell) {
            wrong += rookAttacks(cell, own | enemy) != walk.slides(cell, to_N).words[0];
            wrong += bishopAttacks(cell, own | enemy) != walk.slides(cell, to_NW).words[0];
            if (walk.occupied.has(cell)) continue;
            for (CellStep const step : CELL_STEPS) {
                int enclosed = 0;
                walk.along(cell, step, [&](int next) {
                    if (enemy >> next & 1) return ++enclosed > 0;
                    if (enclosed && (own >> next & 1)) moves |= uint64_t(1) << cell;
                    return false;
                });
            }
        }
        CHECK(wrong == 0);
        CHECK(genOthelloMoves(own, enemy) == moves);
    }
}
