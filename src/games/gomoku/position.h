// Five in a row. The sides take turns to put a stone on a free point; a row of exactly five wins.
// The options: longer rows win, too; the first side has fouls (Renju); enclosed stones are captured, and so
// many of them win (Pente); and where the first three stones may go.
#pragma once

#include "core/board/board.h"
#include "core/sets/cellset.h"

namespace gomoku {

using Set = mylb::uXInteger<7>; // up to 20 x 20

constexpr int FIVE = 5;
constexpr int FEWEST_CAPTURED = 2; // stones of one capture

// Each asks what the one before it does, and more.
enum OpeningRule : int { opening_FREE, opening_CENTRE, opening_TOURNAMENT, opening_G };

struct Rules {
    int size = 0;
    OpeningRule opening = opening_FREE;
    bool overlineWins = false;
    bool hasFouls = false;
    int mostCaptured = 0; // stones of one capture
    int captureGoal = 0;  // captured stones that win; 0: nothing is captured

    int centre() const { return size / 2 * size + size / 2; }
    bool wins(int run) const { return run == FIVE || (run > FIVE && overlineWins); }
    bool winsByCapturing(int stones) const { return captureGoal && stones >= captureGoal; }
};

struct Point {
    int row, col;

    Point moved(nuvik::CellStep step, int times) const {
        return {row + times * step.row, col + times * step.col};
    }
};

struct Position {
    static constexpr int OPENING_STONES = 3;

    Rules rules;
    Set stones[2] = {};
    Set winningRow = {};
    int captured[2] = {}; // by that side
    int placed = 0;       // of the opening's stones

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    bool isLegal(STONE side, int cell) const;
    bool isOpen(int cell) const;             // as far as the opening rule goes
    bool isFoul(STONE side, int cell) const; // for a stone on that free point
    bool mustStayNearCentre() const;         // the opening rule leaves only a few points
    Set occupied() const { return stones[0] | stones[1]; }

    Point point(int cell) const { return {cell / rules.size, cell % rules.size}; }
    int cell(Point point) const { return point.row * rules.size + point.col; }
    STONE at(Point point) const {
        if (std::min(point.row, point.col) < 0 || std::max(point.row, point.col) >= rules.size)
            return STONE_OFF_BOARD;
        return stones[0].has(cell(point)) ? STONE_X : stones[1].has(cell(point)) ? STONE_O : STONE_FREE;
    }
    // The side's stones that follow a point without a gap; way is 1 or -1.
    int runAfter(Point from, nuvik::CellStep line, int way, STONE side) const {
        int length = 0;
        while (at(from.moved(line, way * (length + 1))) == side) ++length;
        return length;
    }

private:
    void capture(STONE side, Point);
    void findWinningRows(STONE side, Point);
};

} // namespace gomoku
