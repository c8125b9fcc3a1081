// The rules of Ataxx and its relatives. A stone goes to a free cell: next door it is cloned, further away it
// leaves its place. Enemy stones around the target change sides. A side without a move is skipped. When
// neither has one, or a side has no stone left, more stones win.
#pragma once

#include "core/board/stonesets.h"

#include <array>

// The bits of the sub-code.
enum AtaxxRule : int {
    ataxx_NO_DIAGONALS = 2,
    ataxx_MOST_WIN = 4, // else the fewest do
    ataxx_NO_KNIGHT_JUMPS = 8,
    ataxx_NO_JUMPS = 16,
};

// Where a stone may go on one board under one set of rules.
struct AtaxxRules {
    struct Reach {
        uint64_t around = 0; // what it turns
        uint64_t clones = 0, jumps = 0;
        std::array<int, 8> next{}; // by direction of a slide, -1: none
    };

    uint64_t all = 0;
    std::array<Reach, 64> from;
    bool reverse = false;
    bool dropsAndSlides = false; // Quad Wrangle: a drop turns nothing

    AtaxxRules() = default;
    AtaxxRules(BaseBoard const&, int subCode, bool dropsAndSlides);
};

struct AtaxxPosition : StoneSets {
    AtaxxRules const* rules = nullptr;

    int moves(STONE side, XMove* list) const;
    // Clones onto one cell all come to the same: only the first of them.
    int distinctMoves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);

    uint64_t free() const { return rules->all & ~occupied(); }
    bool isClone(XMove move) const {
        return move.from >= 0 && rules->from[move.from].around & nuvik::bit(move.to);
    }
    int lead(STONE side) const;
    bool canMove(STONE side) const;

private:
    uint64_t targets(int cell) const;
    uint64_t drops() const { return rules->dropsAndSlides ? free() : 0; }
};
