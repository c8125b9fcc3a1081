// The rules of Go. A stone is placed on any free point; groups that it leaves without a liberty are captured.
// No suicide, and no position may return. Two passes in a row end the game, which is counted by area.
#pragma once

#include "core/board/board.h"
#include "core/sets/cellset.h"

#include <vector>

using GoBoard = nuvik::CellSets<6>; // up to 19 x 19

// Connected stones of one side, or a connected empty region.
struct GoGroup {
    GoBoard::Set cells;
    GoBoard::Set border; // the points next to it
};

struct GoPosition {
    using Set = GoBoard::Set;

    GoBoard const* board = nullptr;
    int komi = 0; // whole points for O
    Set stones[2];
    bool hasPassed = false;     // the last move was a pass
    std::vector<uint64_t> keys; // of all positions of the game, this one last

    // With the handicap stones of X, where the size has a layout for so many.
    static GoPosition start(int size, int handicap, int komi);
    static int mostHandicap(int size);

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return keys.back(); }
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    bool isLegal(STONE side, int cell) const;
    bool isSuicide(STONE side, int cell) const; // for a stone on that free point
    bool canMove(STONE side) const;
    bool hasDeadGroup() const;  // one without a liberty, which only a set-up can make
    int area(STONE side) const; // its stones, and the empty regions that touch no others

private:
    Set free() const { return board->m_all - stones[STONE_X] - stones[STONE_O]; }
    GoGroup groupAt(int cell, Set const& within) const;
    std::vector<GoGroup> groupsOf(Set const&) const;
    Set capturedBy(STONE side, int cell) const;
    uint64_t keyAfter(STONE side, int cell, Set const& captured) const;
    MoveCode result(STONE side) const;
    void beginRecord();
};
