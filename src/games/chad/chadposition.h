// The rules of Chad, on 12 x 12. Each king lives in a castle of 3 x 3, where it steps and jumps like a
// knight; the twelve cells along the castle's sides are its wall. Rooks and queens take only between a castle
// and its wall, but give check from anywhere. A rook that stops in the enemy castle becomes a queen. Mate
// wins.
#pragma once

#include "core/board/move.h"
#include "core/board/recentkeys.h"
#include "core/sets/cellset.h"

class BaseBoard;

namespace chad {

using Cells = mylb::uXInteger<3>;

// No position has more captures, or more answers to a check: 21 cells, each from eight sides and by the king.
constexpr int MOST_ANSWERS = 21 * 9;

Cells const& castleOf(STONE side);
Cells const& wallOf(STONE side);

// Where the pieces stand.
struct Pieces {
    Cells all[2];
    Cells queens, kings; // of both sides

    // The moves to these cells that leave the own king out of check.
    int movesTo(Cells const& targets, STONE side, XMove* list) const;
    bool isInCheck(STONE side) const;
    Pieces after(STONE side, XMove) const;
    uint64_t placement() const; // as a key

private:
    Cells reach(STONE side, int from) const;
};

} // namespace chad

struct ChadPosition : chad::Pieces {
    static constexpr int CIRCLE = 4;     // half-moves that lead back to a position
    static constexpr int MOST_TIMES = 4; // a position may come up so often in a row of circles

    RecentKeys<CIRCLE * MOST_TIMES> recent;

    static ChadPosition start();

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return placement() ^ barred(); }
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const;

private:
    uint64_t barred() const; // the placement that the next move may not bring about; 0: none
};
