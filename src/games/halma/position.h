// The rules of Halma. A piece steps to a free cell beside it, or jumps over one piece after the other, of
// either side; nothing is taken. Who first has all his pieces in the opposite camp wins. The options:
//   FULL_CAMP_WINS   enemy pieces that still stand in that camp count as if they were one's own
//   MUST_EXIT        once one camp is left, the other side may only move pieces on their way out of theirs
//   MUST_JUMP        who can jump forward over an enemy has to begin his move so, and to end it further on
//   DEADLINE         who still has a piece at home after a certain move loses
#pragma once

#include "core/board/board.h"
#include "games/halma/field.h"

struct HalmaPos {
    using Set = HopBoard::Set;

    explicit HalmaPos(HalmaField const* = nullptr); // at the start

    HalmaField const* field;
    Set pieces[2];
    int distance[2] = {}, lag[2] = {}; // sums over a side's pieces
    int halfMoves = 0;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    HopBoard::Chains chains(int from) const;
    Set atHome(STONE side) const { return pieces[side] & field->home[side]; }
    Set inGoal(STONE side) const { return pieces[side] & field->goal(side); }
    bool hasWon(STONE side) const;
    bool mustExit(STONE side) const;
    bool mustJump(STONE side) const;
    bool isClockRunning() const;                                            // the deadline still matters
    int movesToDeadline() const { return field->deadline - halfMoves / 2; } // with the coming one

private:
    Set occupied() const { return pieces[STONE_X] | pieces[STONE_O]; }
    Set free() const { return field->board.all() - occupied(); }
    Set movers(STONE side) const { return mustExit(side) ? atHome(side) : pieces[side]; }
    Set forward(STONE side, int from, Set targets) const;
    Set forcedJumps(STONE side, int from) const;
    HopBoard::Chains freeChains(int from) const;
    HopBoard::Chains forcedChains(STONE side, int from) const;
    void put(STONE side, int cell);
};
