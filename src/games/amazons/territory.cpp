#include "games/amazons/territory.h"

#include <algorithm>

namespace amazons {
namespace {

using Set = AmazonsPosition::Set;
constexpr int SIZE = AmazonsPosition::SIZE;

constexpr Set cellsWhere(auto isIn) {
    Set set;
    for (int cell = 0; cell < SIZE * SIZE; ++cell)
        if (isIn(cell / SIZE, cell % SIZE)) set.add(cell);
    return set;
}

constexpr Set FIRST_COLUMN = cellsWhere([](int, int col) { return col == 0; });
constexpr Set LAST_COLUMN = FIRST_COLUMN.shifted(SIZE - 1);
constexpr Set QUARTER = cellsWhere([](int row, int col) { return row < SIZE / 2 && col < SIZE / 2; });
constexpr Set QUARTERS[] = {QUARTER, QUARTER.shifted(5), QUARTER.shifted(50), QUARTER.shifted(55)};

// The search spends its time here, so the steps are constants.
template<int STEP>
Set slide(Set from, Set open) {
    Set reached;
    for (from = from.shifted(STEP) & open; !from.empty(); from = from.shifted(STEP) & open)
        reached = reached | from;
    return reached;
}

Set queenMoves(Set from, Set open) {
    Set const right = open - FIRST_COLUMN, left = open - LAST_COLUMN; // nothing goes round the edge
    return slide<SIZE>(from, open) | slide<-SIZE>(from, open) | slide<1>(from, right) |
           slide<SIZE + 1>(from, right) | slide<1 - SIZE>(from, right) | slide<-1>(from, left) |
           slide<SIZE - 1>(from, left) | slide<-1 - SIZE>(from, left);
}

Set kingSteps(Set from, Set open) {
    Set const row = from | (from - LAST_COLUMN).shifted(1) | (from - FIRST_COLUMN).shifted(-1);
    return (row | row.shifted(SIZE) | row.shifted(-SIZE)) & open;
}

// Cells that were reached are closed: what lies behind one is reached from there no later.
template<size_t MOVES, Set (*step)(Set, Set)>
Distances<MOVES> grow(Set front, Set open) {
    Distances<MOVES> distances;
    for (size_t i = 0; i < MOVES && !front.empty(); ++i) {
        distances[i] = front = step(front, open);
        open = open - front;
    }
    return distances;
}

struct Race {
    int cells = 0;
    double nearness = 0;
    Set own, enemy; // all that they reach
};

template<size_t MOVES>
Race race(Distances<MOVES> const& own, Distances<MOVES> const& enemy) {
    Race result;
    double share = 0.5;
    for (size_t i = 0; i < MOVES; ++i, share /= 2) {
        result.own = result.own | own[i];
        result.enemy = result.enemy | enemy[i];
        result.cells += (own[i] - result.enemy).count() - (enemy[i] - result.own).count();
        result.nearness += share * (own[i].count() - enemy[i].count());
    }
    return result;
}

struct Range {
    int least = SIZE * SIZE, most = 0;

    void add(int value) {
        least = std::min(least, value);
        most = std::max(most, value);
    }
    int width() const { return std::max(most - least, 0); }
};

// What a side's amazons are worth where they stand.
struct Standing {
    double value = 0;
    Set isolated; // no enemy gets to a cell beside them
};

Standing standing(AmazonsPosition const& position, STONE side, Set reach, Set enemyReach, int arrows,
                  AmazonsWeights const& w) {
    Standing result;
    Range queenRange, kingRange;
    Set const free = position.free();
    for (int const cell : position.amazons[side]) {
        Set const beside = position.grid.m_kingBits[cell] & free;
        int const moves = position.targets(cell).count(), steps = beside.count();
        result.value += w.moves * moves;
        if (steps < std::ssize(w.cramped))
            result.value -= w.cramped[steps] / (arrows < END_GAME ? 1 : arrows + 1);
        if ((beside & enemyReach).empty()) {
            result.isolated.add(cell);
            continue;
        }
        queenRange.add(moves);
        kingRange.add(steps);
    }
    if (int const isolated = result.isolated.count())
        result.value += w.ownCells * ((reach - enemyReach).count() / isolated);
    if (arrows >= MIDDLE_GAME) return result;

    for (Set const& quarter : QUARTERS)
        result.value += w.quarters * !(quarter & position.amazons[side]).empty();
    result.value += w.queen.balance * queenRange.width() + w.king.balance * kingRange.width();
    return result;
}

Distances<4> queenDistances(AmazonsPosition const& position, STONE side) {
    return grow<4, queenMoves>(position.amazons[side], position.free());
}

} // namespace

Distances<9> kingDistances(AmazonsPosition const& position, STONE side) {
    return grow<9, kingSteps>(position.amazons[side], position.free());
}

Verdict judge(AmazonsPosition const& position, STONE side, AmazonsWeights const& w) {
    STONE const other = otherSide(side);
    bool const hasShot = position.shooter < 0;
    int const arrows = position.arrows.count();
    auto const worth = [&](Race const& race, AmazonsWeights::Ownership const& weight, int cellFactor) {
        double const added = weight.perArrow * arrows;
        return race.cells * (weight.cells * cellFactor + added) + race.nearness * (weight.nearness + added);
    };

    Race const queens = race(queenDistances(position, side), queenDistances(position, other));
    Standing const own = standing(position, side, queens.own, queens.enemy, arrows, w);
    Standing const enemy = standing(position, other, queens.enemy, queens.own, arrows, w);
    double value = worth(queens, w.queen, arrows + 1) + own.value - enemy.value;
    if (hasShot)
        value += worth(race(kingDistances(position, side), kingDistances(position, other)), w.king, 1);
    return {value, !hasShot && own.isolated.has(position.shooter) && own.isolated != position.amazons[side]};
}

} // namespace amazons
