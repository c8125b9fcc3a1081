#include "games/draughts/endings.h"

#include "core/sets/board64.h"

#include <bit>
#include <initializer_list>

namespace draughts {

namespace {

constexpr uint64_t cells(std::initializer_list<int> list) {
    uint64_t set = 0;
    for (int cell : list) set |= nuvik::bit(cell);
    return set;
}

constexpr uint64_t MAIN_ROAD = cells({0, 9, 18, 27, 36, 45, 54, 63});
constexpr uint64_t DOUBLE_CORNERS = cells({6, 15, 48, 57});
constexpr uint64_t BESIDE_THE_ROAD = cells({6, 13, 15, 20, 22, 29, 34, 41, 43, 48, 50, 57});

// How well the lone king stands, the lower the better for it.
constexpr int EXPOSURE[] = {
    1, 0, 3, 0, 4, 0, 2, 0, //
    0, 1, 0, 3, 0, 2, 0, 2, //
    3, 0, 1, 0, 2, 0, 2, 0, //
    0, 3, 0, 1, 0, 2, 0, 4, //
    4, 0, 2, 0, 1, 0, 3, 0, //
    0, 2, 0, 2, 0, 1, 0, 3, //
    2, 0, 2, 0, 3, 0, 1, 0, //
    0, 2, 0, 4, 0, 3, 0, 1, //
};

// Steps of the winning triangle.
struct Triangle {
    uint64_t kings;
    int lone;
    int value;
};
constexpr Triangle TRIANGLES[] = {
    {cells({18, 20, 43}), 59, 20000}, {cells({20, 43, 45}), 4, 20000},  {cells({18, 29, 34}), 31, 20000},
    {cells({29, 34, 45}), 32, 20000}, {cells({18, 20, 25}), 59, 30000}, {cells({11, 18, 34}), 31, 30000},
    {cells({18, 25, 41}), 50, 40000}, {cells({29, 45, 52}), 32, 40000}, {cells({13, 18, 25}), 31, 40000},
    {cells({11, 18, 20}), 4, 40000},  {cells({11, 18, 41}), 59, 40000},
};

// They have to come near.
int twoKingsAgainstOne(uint64_t kings, uint64_t lone) {
    int const cell = std::countr_zero(lone);
    return -20 * (nuvik::distance(std::countr_zero(kings), cell) +
                  nuvik::distance(63 - std::countl_zero(kings), cell));
}

int threeKingsAgainstOne(uint64_t kings, uint64_t lone) {
    if (lone & MAIN_ROAD) return 0;
    int const cell = std::countr_zero(lone);
    int const base = 10 * EXPOSURE[cell];
    for (Triangle const& triangle : TRIANGLES)
        if (triangle.kings == kings && triangle.lone == cell) return base + triangle.value;

    // One king has to hold the main road; the two others close in.
    uint64_t const onRoad = kings & MAIN_ROAD;
    if (!onRoad) return -20000;
    uint64_t const others = kings ^ (onRoad & -onRoad);
    int const beside = std::popcount(others & BESIDE_THE_ROAD);
    if (lone & BESIDE_THE_ROAD)
        return base + 250 + 25 * std::popcount(others & DOUBLE_CORNERS) + 250 * beside;
    if (lone & cells({2, 11, 16, 25, 38, 47, 52, 61})) {
        if (beside < 2 || !(others & cells({20, 29}))) return base + 800;
        return base + (others & cells({20}) ? 850 : 800) + (others & cells({29}) ? 50 : 0);
    }
    if (lone & cells({4, 31, 32, 59}) && beside == 2) return base + 1500;
    return base;
}

// With two moves a turn the kings go to the double corners, and from there close the net.
int fourKingsAgainstOne(uint64_t kings, uint64_t lone, bool secondMove) {
    constexpr uint64_t net = cells({15, 27, 48, 57}), otherNet = cells({15, 36, 48, 57});
    if (secondMove &&
        ((kings == net && lone & cells({0, 9, 18})) || (kings == otherNet && lone & cells({0}))))
        return 12000;
    return 2500 * std::popcount(kings & DOUBLE_CORNERS);
}

} // namespace

int kingsAgainstOne(Rules const& rules, uint64_t kings, uint64_t enemy, bool secondMove) {
    if (!std::has_single_bit(enemy)) return 0;
    int const count = std::popcount(kings);
    if (rules.twoMoves) return count == 4 ? fourKingsAgainstOne(kings, enemy, secondMove) : 0;
    if (count == 2) return twoKingsAgainstOne(kings, enemy);
    return count == 3 && rules.kings == Kings::Flying ? threeKingsAgainstOne(kings, enemy) : 0;
}

} // namespace draughts
