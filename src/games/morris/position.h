// The rules of nine and twelve men's morris: men are dropped on 24 points, and then moved along the lines.
// Three on a line are a mill, and remove an enemy man. A side with two men, or without a move, has lost.
// Option: a side with three men flies to any free point.
#pragma once

#include "core/board/stonesets.h"

#include <array>
#include <span>

// The points are cells of a board of 7 x 7.
struct MorrisBoard {
    struct Line {
        uint64_t all, middle;
    };

    std::span<Line const> lines;
    int men = 0;
    uint64_t points = 0;
    std::array<uint64_t, 49> neighbours{};

    static MorrisBoard const NINE, TWELVE;
};

struct MorrisPosition : StoneSets {
    static constexpr int MILL = 3;

    MorrisBoard const* board = &MorrisBoard::NINE;
    bool mayFly = true;
    int inHand[2] = {};
    int toPlace[2] = {}; // beside the men of a position that is set up
    bool removalDue = false;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const {
        return mixBits(StoneSets::key() + (inHand[0] << 8 | inHand[1] << 1 | removalDue));
    }
    bool read(BaseBoard const&);

    uint64_t free() const { return board->points & ~occupied(); }
    int menLeft(STONE side) const { return std::popcount(men[side]) + inHand[side]; }
    bool flies(STONE side) const { return mayFly && !inHand[side] && menLeft(side) <= MILL; }
    uint64_t inMills(STONE side) const;
    uint64_t removable(STONE owner) const;
    uint64_t targets(STONE side, int from) const;
    bool canMove(STONE side) const;
};
