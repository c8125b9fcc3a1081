#include "games/othello/troll.h"

#include "core/sets/floodfill.h"
#include "core/sets/grid64.h"
#include "games/othello/flips.h"
#include "games/settings.h"

#include <algorithm>
#include <bit>

using namespace nuvik;

namespace {

constexpr Grid64 GRID(8, 8);
constexpr uint64_t FIRST_EDGE[] = {FIRST_COLUMN, FIRST_ROW}, LAST_EDGE[] = {LAST_COLUMN, LAST_ROW}; // by side

// The stones that are joined to the seeds.
uint64_t grow(uint64_t seeds, uint64_t stones) {
    return floodFill(seeds, stones, [](uint64_t set) { return GRID.beside(set); });
}

} // namespace

uint64_t TrollPosition::targets(STONE side) const {
    STONE const enemy = otherSide(side);
    return ~(occupied() | FIRST_EDGE[enemy] | LAST_EDGE[enemy]);
}

uint64_t TrollPosition::winningGroup(STONE side) const {
    uint64_t const own = men[side];
    return grow(grow(own & FIRST_EDGE[side], own) & LAST_EDGE[side], own);
}

MoveCode TrollPosition::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    uint64_t const flipped = flippedBy(move.to, men[side], men[enemy]);
    men[side] |= flipped | bit(move.to);
    men[enemy] &= ~flipped;
    chain = winningGroup(side);
    return chain ? move_WIN : nextTurn(*this, side);
}

bool TrollPosition::read(BaseBoard const& board) {
    chain = 0;
    return StoneSets::read(board);
}

STONE TrollPosition::stone(int cell) const {
    STONE const stone = StoneSets::stone(cell);
    return chain & bit(cell) ? marked(stone) : stone;
}

// ----- what a position is worth

namespace {

// clang-format off
constexpr int CELL_WEIGHTS[2][64] = {
    { 0, 0,  0,  0,  0,  0, 0,  0,
      8, 0,  0,  0,  0,  0, 0,  8,
      9, 0, 14, 15, 15, 14, 0,  9,
     10, 0, 15, 20, 20, 15, 0, 10,
     10, 0, 14, 15, 15, 14, 0, 10,
      9, 0,  0,  4,  0,  0, 0,  9,
      8, 0,  0,  0,  0,  0, 0,  8,
      0, 0,  0,  0,  0,  0, 0, 10},
    { 0, 8,  9, 10, 10,  8, 9,  0,
      0, 0,  0,  0,  0,  0, 0,  0,
      0, 0, 14, 15, 15, 14, 0,  0,
      0, 0, 15, 20, 20, 15, 0,  0,
      0, 0, 14, 15, 15, 14, 0,  0,
      0, 0,  0, 14,  0,  0, 0,  0,
      0, 0,  0,  0,  0,  0, 0,  0,
      0, 8,  9, 10, 10,  8, 9,  0},
};
// clang-format on

// Steps from the first to the last column of a group (for X), or row (for O).
int spanOf(uint64_t group, STONE side) {
    if (side == STONE_O) return (63 - std::countl_zero(group)) / 8 - std::countr_zero(group) / 8;
    for (int const shift : {32, 16, 8}) group |= group >> shift;
    return std::popcount(group & FIRST_ROW) - 1;
}

// All the groups of a side.
struct TrollGroups {
    int count = 0;
    int longest = 0, sum = 0; // spans towards the own edges
    int widest = 0;           // span across

    TrollGroups(uint64_t stones, STONE side) {
        for (uint64_t rest = stones; rest; ++count) {
            uint64_t const group = grow(rest & -rest, stones);
            rest &= ~group;
            int const span = spanOf(group, side);
            sum += span;
            longest = std::max(longest, span);
            widest = std::max(widest, spanOf(group, otherSide(side)));
        }
    }
    int average() const { return count ? sum / count : 0; }
};

double valueOf(TrollPosition const& position, STONE side, TrollGroups const& groups,
               TrollWeights const& weights) {
    constexpr int FRONTIER = 4; // for a stone beside a free cell
    uint64_t const own = position.men[side];
    int cells = 0;
    for (int const cell : cellsOf(own)) cells += CELL_WEIGHTS[side][cell];
    return weights.longest * groups.longest + weights.average * groups.average() - groups.widest -
           weights.groups * groups.count + weights.stones * std::popcount(own) + weights.cell * cells +
           FRONTIER * std::popcount(own & GRID.beside(~position.occupied()));
}

} // namespace

Troll::Troll()
    : SkippingGame(settings::Troll) {
    m_availableMarkFlags = show_CLOSED_CELLS;
    m_flipsStones = true;
    setBeam({50, 15, 15, 15, 10, 10, 10, 6, 2});
    addWeight(L"Cell weight", m_weights.cell);
    addWeight(L"Max Size", m_weights.longest);
    addWeight(L"Avg Size", m_weights.average);
    addWeight(L"Tool stones", m_weights.stones);
    addWeight(L"Tool Groups", m_weights.groups);
}

double Troll::judge(STONE side, TrollPosition const&, TrollPosition const& after, XMove) {
    constexpr int ONE_STEP_SHORT = 6;
    if (after.chain) return WIN_VALUE;
    STONE const other = otherSide(side);
    TrollGroups const own(after.men[side], side), enemy(after.men[other], other);
    if (enemy.longest >= ONE_STEP_SHORT) {
        m_moveClass = class_WILL_LOSE;
        return 1 - WIN_VALUE;
    }
    return valueOf(after, side, own, m_weights) - valueOf(after, other, enemy, m_weights);
}

wchar_t const* Troll::setupFault(TrollPosition const& position, STONE) const {
    return position.winningGroup(STONE_X) || position.winningGroup(STONE_O) ? L"setup_over" : nullptr;
}
