// How the games ended that played a move, a row of the move statistics.
#pragma once

#include <string>
#include <vector>

class BaseBoard;
class BaseGame;

class MoveEval {
public:
    static constexpr int COL_MOVE = 0, COL_xWIN = 1, COL_oWIN = 2, COL_NULLS = 3, COL_RATE = 4;
    static inline int SORT_COL = 0;
    static inline bool SORT_ASC = true;

    int xWin = 0, oWin = 0, nullGames = 0;
    int rate = 0; // wins of the side to move less those of the other
    int moveId = 0;
    std::wstring move;
    std::wstring path; // the moves before

    void copy(MoveEval const& other); // all but the id
    int compare(MoveEval const& other, int column, bool ascending) const;
};

namespace nuvik {
// Fills in the statistics of the position on the board. False: there are none.
bool doMoveEv(BaseBoard const*, BaseGame const*, MoveEval&);
} // namespace nuvik

// The way of the worker thread to those statistics, with a connection of its own.
class MoveStatistics {
public:
    virtual ~MoveStatistics() = default;
    // The moves that were played in the current position. None, too, if the database can't be read.
    virtual std::vector<MoveEval> nextMoves() = 0;
};
