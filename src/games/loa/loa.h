// Lines of action: who has all pieces in one group has won, and a move that joins both sides wins for the
// mover. A side without a move has lost. On 8 x 8 or 7 x 7, from one of two layouts.
#pragma once

#include "core/kinds/positiongame.h"
#include "games/loa/actionlines.h"

struct LoaPosition : StoneSets {
    ActionLines const* lines = &ACTION_LINES_8;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    bool read(BaseBoard const& board) { return StoneSets::read(board) && !blocked; }

    uint64_t groupOf(STONE side, int cell) const;
    bool isJoined(STONE side) const { return groupOf(side, std::countr_zero(men[side])) == men[side]; }
};

class Loa : public PositionGame<LoaPosition> {
public:
    static constexpr int SCRAMBLED_EGGS = 1; // bit of the sub-code

    Loa();
    void onBegin(bool) override;

protected:
    double judge(STONE side, LoaPosition const& before, LoaPosition const& after, XMove) override;
    wchar_t const* setupFault(LoaPosition const&, STONE) const override;
};
