#include "games/go/goposition.h"

#include "core/board/hashkeys.h"
#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/floodfill.h"

#include <algorithm>
#include <utility>

using namespace nuvik;

namespace {

constexpr int CORNERS = 4;

std::vector<CellStep> handicapPoints(int size, int handicap) {
    if (handicap < 2 || handicap > GoPosition::mostHandicap(size)) return {};
    int const near = size < 13 ? 2 : 3, far = size - 1 - near, middle = size / 2;
    std::vector<CellStep> points{{near, near},   {far, far},    {far, near},    {near, far},
                                 {middle, near}, {middle, far}, {near, middle}, {far, middle}};
    points.resize(handicap);
    if (handicap > CORNERS && handicap % 2) points.back() = {middle, middle};
    return points;
}

uint64_t keyOf(GoPosition::Set const& stones, STONE side) {
    uint64_t key = 0;
    for (int const cell : stones) key ^= hashKey(cell, side, type_STONE);
    return key;
}

} // namespace

// The smallest board has room for the corner stones only.
int GoPosition::mostHandicap(int size) { return size < 9 ? CORNERS : 9; }

GoPosition GoPosition::start(int size, int handicap, int komi) {
    GoPosition position;
    position.board = &GoBoard::of(size, size);
    position.komi = komi;
    for (auto const [row, col] : handicapPoints(size, handicap))
        position.stones[STONE_X].add(row * size + col);
    position.beginRecord();
    return position;
}

void GoPosition::beginRecord() {
    hasPassed = false;
    keys = {keyOf(stones[STONE_X], STONE_X) ^ keyOf(stones[STONE_O], STONE_O)};
}

bool GoPosition::read(BaseBoard const& cells) {
    stones[STONE_X] = stones[STONE_O] = {};
    for (CELL const& cell : cells.cells())
        if (isSide(cell.m_stone)) stones[cell.m_stone].add(cell.m_index);
    beginRecord();
    return !hasDeadGroup();
}

STONE GoPosition::stone(int cell) const { return stoneAt(stones, cell); }

// ----- groups

GoGroup GoPosition::groupAt(int cell, Set const& within) const {
    Set const cells = floodFill(Set::of(cell), within, [&](Set const& set) { return board->beside(set); });
    return {cells, board->beside(cells) - cells};
}

std::vector<GoGroup> GoPosition::groupsOf(Set const& points) const {
    std::vector<GoGroup> groups;
    for (Set rest = points; !rest.empty(); rest = rest - groups.back().cells)
        groups.push_back(groupAt(rest.first(), points));
    return groups;
}

bool GoPosition::hasDeadGroup() const {
    auto const isDead = [&](GoGroup const& group) { return (group.border & free()).empty(); };
    return std::ranges::any_of(groupsOf(stones[STONE_X]), isDead) ||
           std::ranges::any_of(groupsOf(stones[STONE_O]), isDead);
}

// ----- moves

GoPosition::Set GoPosition::capturedBy(STONE side, int cell) const {
    Set const &enemy = stones[otherSide(side)], liberties = free() - Set::of(cell);
    Set captured;
    for (int const neighbour : board->m_orthogonalBits[cell] & enemy)
        if (GoGroup const group = groupAt(neighbour, enemy); (group.border & liberties).empty())
            captured = captured | group.cells;
    return captured;
}

uint64_t GoPosition::keyAfter(STONE side, int cell, Set const& captured) const {
    return key() ^ hashKey(cell, side, type_STONE) ^ keyOf(captured, otherSide(side));
}

bool GoPosition::isSuicide(STONE side, int cell) const {
    return (groupAt(cell, stones[side]).border & free()).empty() && capturedBy(side, cell).empty();
}

bool GoPosition::isLegal(STONE side, int cell) const {
    if (!free().has(cell) || isSuicide(side, cell)) return false;
    return !std::ranges::count(keys, keyAfter(side, cell, capturedBy(side, cell)));
}

int GoPosition::moves(STONE side, XMove* list) const {
    int count = 0;
    for (int const cell : free())
        if (isLegal(side, cell)) list[count++] = {-1, cell};
    return count;
}

bool GoPosition::canMove(STONE side) const {
    for (int const cell : free())
        if (isLegal(side, cell)) return true;
    return false;
}

MoveCode GoPosition::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    bool const passes = move.to < 0, hadPassed = std::exchange(hasPassed, passes);
    if (passes) return hadPassed || !canMove(enemy) ? result(side) : move_OK;

    Set const captured = capturedBy(side, move.to);
    keys.push_back(keyAfter(side, move.to, captured));
    stones[side].add(move.to);
    stones[enemy] = stones[enemy] - captured;
    return nextTurn(*this, side, result(side));
}

// ----- the count

int GoPosition::area(STONE side) const {
    int points = stones[side].count();
    for (GoGroup const& region : groupsOf(free()))
        if (!region.border.empty() && (region.border - stones[side]).empty()) points += region.cells.count();
    return points;
}

MoveCode GoPosition::result(STONE side) const {
    int const leadOfX = area(STONE_X) - area(STONE_O) - komi;
    return resultOfLead(side == STONE_X ? leadOfX : -leadOfX);
}
