// The rows through a cell, as the five-in-a-row games judge them.
#include "core/board/rowtypes.h"

#include <algorithm>
#include <tuple>

namespace {

// One direction of each line, then their opposites.
constexpr int DIRECTION[] = {0, 2, 4, 6, 1, 3, 5, 7};
constexpr int LINES = 4;

// Looks along a direction past one free cell. Inlined, the counts stay in registers.
[[gnu::always_inline]] inline LineStats lookAlong(CELL const& from, STONE stone, int direction) {
    LineStats stats;
    CELL const* cell = from.m_neighbours[direction];
    auto const passStones = [&] {
        for (; cell && cell->m_stone == stone; cell = cell->m_neighbours[direction]) {
            ++stats.stones;
            stats.capturable += cell->m_capturable[stone];
            stats.safe += !cell->m_capturable[stone];
        }
    };
    auto const passFreeCell = [&] {
        if (!cell || !cell->isFree()) return false;
        cell = cell->m_neighbours[direction];
        return true;
    };
    passStones();
    stats.run = stats.stones;
    if (!passFreeCell()) return stats;
    passStones();
    stats.breaks = stats.stones > stats.run;
    stats.openEnds = !stats.breaks || passFreeCell();
    stats.room = stats.openEnds && passFreeCell();
    return stats;
}

LineStats joined(LineStats const& a, LineStats const& b) {
    return {.safe = a.safe + b.safe + 1,
            .run = a.run + b.run + 1,
            .stones = a.stones + b.stones + 1,
            .breaks = a.breaks + b.breaks,
            .openEnds = a.openEnds + b.openEnds,
            .capturable = a.capturable + b.capturable,
            .room = a.room + b.room};
}

struct Goal {
    int length;
    MOVE_ROW_TYPE overline;

    bool isReachedBy(int run) const { return run == length || (run > length && overline == row_FIVE); }
    // Would a stone on the first free cell of that direction finish the line?
    bool isReachedTowards(LineStats const& way, LineStats const& line) const {
        return (way.breaks || way.openEnds) && isReachedBy(line.run + 1 + way.stones - way.run);
    }
};

MOVE_ROW_TYPE typeOfLine(LineStats const& line, LineStats const& a, LineStats const& b, Goal goal) {
    bool const safe = line.capturable <= 0, unbroken = line.run == goal.length - 1;
    if (goal.isReachedBy(line.run)) return safe ? row_FIVE : row_WEAK_FIVE;
    if (line.run > goal.length) return goal.overline;

    if (int const points = goal.isReachedTowards(a, line) + goal.isReachedTowards(b, line)) {
        if (!safe) return unbroken ? row_WEAK_FOUR : row_WEAK_BROKEN_FOUR;
        if (points == 2) return unbroken ? row_OPEN_FOUR : row_FOURS_IN_LINE;
        if (unbroken) return row_CLOSED_FOUR;
        return line.openEnds == 2 ? row_OPEN_BROKEN_FOUR : row_BROKEN_FOUR;
    }
    if (line.stones != goal.length - 2 || line.openEnds < 2 || !safe) return row_NONE;
    if (line.breaks == 1) return row_BROKEN_THREE;
    return !line.breaks && line.room ? row_OPEN_THREE : row_NONE;
}

// What the lines through a cell make together.
struct Forks {
    int fours = 0, threes = 0, splitPairs = 0;
    bool hasOpenFour = false;

    void add(MOVE_ROW_TYPE type) {
        hasOpenFour |= type == row_OPEN_FOUR;
        threes += type == row_OPEN_THREE || type == row_BROKEN_THREE;
        fours += type == row_OPEN_FOUR || type == row_CLOSED_FOUR || type == row_BROKEN_FOUR ||
                 type == row_OPEN_BROKEN_FOUR || type == row_FOURS_IN_LINE;
    }
    MOVE_ROW_TYPE type() const {
        if (fours > 1) return hasOpenFour ? row_OPEN_FOUR_AND_FOUR : row_FORK_4_4;
        if (fours && threes) return hasOpenFour ? row_OPEN_FOUR_AND_THREE : row_FORK_3_4;
        if (threes > 1) return row_FORK_3_3;
        return threes && splitPairs > 1 ? row_CROSS : row_NONE;
    }
};

} // namespace

int CELL::checkCell(STONE stone, int goal, MoveRowPos const* table, MOVE_ROW_TYPE overline) {
    MOVE_ROW_TYPE best = row_NONE;
    auto const rank = [&](MOVE_ROW_TYPE type) {
        return std::tuple(table[type].attack, table[type].critical, table[type].defence, type);
    };
    Forks forks;
    int longest = 0;
    for (int i = 0; i < LINES; ++i) {
        int const forth = DIRECTION[i], back = DIRECTION[i + LINES];
        LineStats const a = lookAlong(*this, stone, forth), b = lookAlong(*this, stone, back);
        LineStats& line = m_lines[stone][i] = joined(a, b);
        longest = std::max(longest, line.run);
        if (line.stones == 1) continue;

        // A stone here stops the captures that the other side would make from here.
        int const* const stopped = m_dirCaptures[otherSide(stone)];
        line.capturable += m_capturable[stone] - stopped[forth] - stopped[back];
        MOVE_ROW_TYPE const type = typeOfLine(line, a, b, {goal, overline});
        if (type != row_NONE && rank(type) > rank(best)) best = type;
        forks.add(type);
        forks.splitPairs += line.stones == goal - 3 && line.breaks == 1 && line.room == 2;
        if (!line.openEnds && line.stones + line.breaks < goal) line.safe = line.stones = 0; // can't grow
    }
    m_rowType[stone] = std::max(best, forks.type(), [&](auto a, auto b) { return rank(a) < rank(b); });
    m_isActive[stone] = forks.fours || forks.threes;
    return longest;
}
