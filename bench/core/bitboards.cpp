// What the sets of moves of sliding pieces cost.
#include "core/sets/board64.h"
#include "core/sets/cellset.h"
#include "measure.h"

#include <algorithm>
#include <cstdio>
#include <random>

using namespace nuvik;

constexpr int POSITIONS = 256, ROUNDS = 100, CALLS = 200'000;
int volatile result; // so that nothing is left out

// The best of many short rounds: other programs disturb some of them.
template<class Set, class Look>
static double nanoseconds(std::vector<Set> const& positions, int cells, Look look) {
    double best = 1e9;
    for (int round = 0; round < ROUNDS; ++round) {
        Set all;
        double const seconds = secondsOf([&] {
            for (int i = 0, cell = 0; i < CALLS; ++i) {
                all = all ^ look(positions[i % POSITIONS], cell);
                if (++cell == cells) cell = 0;
            }
        });
        best = std::min(best, seconds * 1e9 / CALLS);
        result = all.count();
    }
    return best;
}

template<int WORDS>
static void measureBoard(int rows, int cols) {
    using Set = mylb::uXInteger<WORDS>;
    auto const& sets = CellSets<WORDS>::of(rows, cols);
    std::mt19937_64 random(1);
    std::vector<Set> positions(POSITIONS);
    for (Set& position : positions)
        for (int i = 0; i < rows * cols / 3; ++i) position.add(int(random() % (rows * cols)));

    auto const time = [&](auto look) { return nanoseconds(positions, rows * cols, look); };
    std::printf("%2d x %-2d  rook %5.2f  cannon %5.2f  slide %5.2f  bishop %5.2f ns\n", rows, cols,
                time([&](Set const& p, int cell) { return sets.rookMove(p, cell); }),
                time([&](Set const& p, int cell) { return sets.cannonMove(p, cell); }),
                time([&](Set const& p, int cell) { return sets.rookMoveClean(p, cell); }),
                time([&](Set const& p, int cell) { return sets.bishopMove(p, cell); }));
}

int main() {
    measureBoard<1>(8, 8);
    measureBoard<2>(9, 9);
    measureBoard<2>(10, 9);
    measureBoard<2>(10, 10);
    measureBoard<2>(11, 11);
}
