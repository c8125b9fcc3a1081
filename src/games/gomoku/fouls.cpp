// Renju's fouls: a stone of the first side may not make an overline, two fours or two open threes, unless it
// makes five.
#include "games/gomoku/position.h"

namespace gomoku {

namespace {

using nuvik::CellStep;

// The unbroken row of the first side that a stone on a point is part of.
struct Run {
    int length;
    std::array<Point, 2> ends; // the points beyond it
};

Run runThrough(Position const& position, Point point, CellStep line) {
    int const back = position.runAfter(point, line, -1, STONE_X);
    int const forth = position.runAfter(point, line, 1, STONE_X);
    return {back + 1 + forth, {point.moved(line, -back - 1), point.moved(line, forth + 1)}};
}

Position withStone(Position position, Point point) {
    position.stones[STONE_X].add(position.cell(point));
    return position;
}

// How many of its ends make the run five.
int waysToFive(Position const& position, Run const& run, CellStep line) {
    return int(std::ranges::count_if(run.ends, [&](Point end) {
        return position.at(end) == STONE_FREE && runThrough(position, end, line).length == FIVE;
    }));
}

// The two ends of an unbroken four belong to the same four.
int countFours(Position const& position, Run const& run, CellStep line) {
    int const ways = waysToFive(position, run, line);
    return run.length == FIVE - 1 ? std::min(ways, 1) : ways;
}

// One more stone, which is no foul itself, makes it a four with two ways to five.
bool isOpenThree(Position const& position, Run const& run, CellStep line) {
    return std::ranges::any_of(run.ends, [&](Point end) {
        if (position.at(end) != STONE_FREE) return false;
        Run const four = runThrough(position, end, line);
        return four.length == FIVE - 1 && waysToFive(withStone(position, end), four, line) == 2 &&
               !position.isFoul(STONE_X, position.cell(end));
    });
}

} // namespace

bool Position::isFoul(STONE side, int cell) const {
    if (!rules.hasFouls || side != STONE_X) return false;
    Position const after = withStone(*this, point(cell));
    int fours = 0, threes = 0;
    bool hasOverline = false;
    for (CellStep const line : nuvik::LINE_STEPS) {
        Run const run = runThrough(after, point(cell), line);
        if (run.length == FIVE) return false;
        hasOverline |= run.length > FIVE;
        int const foursInLine = countFours(after, run, line);
        fours += foursInLine;
        threes += !foursInLine && isOpenThree(after, run, line);
    }
    return hasOverline || fours > 1 || threes > 1;
}

} // namespace gomoku
