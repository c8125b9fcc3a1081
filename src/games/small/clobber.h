// Clobber: the board begins full. A move puts a stone on an enemy stone beside it, which is gone; who moves
// last wins. On 4 x 4 to 8 x 8, checkered or in stripes. Cannibals may take their own stones, too.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/positiongame.h"
#include "core/sets/grid64.h"

struct ClobberPosition : StoneSets {
    nuvik::Grid64 grid;
    bool cannibal = false;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);

    uint64_t prey(STONE side) const { return men[otherSide(side)] | (cannibal ? men[side] : 0); }
};

class Clobber : public PositionGame<ClobberPosition> {
public:
    static constexpr int FACE_OFF = 1, CANNIBAL = 2; // bits of the sub-code

    Clobber();
    void onBegin(bool) override;

protected:
    double judge(STONE side, ClobberPosition const& before, ClobberPosition const& after, XMove) override;
};
