// Troll, on 8 x 8: a stone is dropped on any free cell but those of the enemy's two edges, and turns what it
// encloses, as in Othello. Who joins the own edges with stones that touch along their sides wins: X the first
// and the last column, O the rows. A side without a drop is skipped; if both are, it is a draw.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"

struct TrollPosition : StoneSets {
    uint64_t chain = 0; // the group that has won

    int moves(STONE side, XMove* list) const { return listDrops(list, targets(side)); }
    MoveCode play(STONE side, XMove);
    bool read(BaseBoard const&);
    STONE stone(int cell) const;

    uint64_t targets(STONE side) const;
    bool canMove(STONE side) const { return targets(side) != 0; }
    uint64_t winningGroup(STONE side) const; // 0: there is none
};

// Each counts for the mover less the same for the enemy.
struct TrollWeights {
    double cell = 0.5;
    double longest = 50; // of the groups, from edge to edge
    double average = 5;
    double stones = 1;
    double groups = 2; // the fewer the better
};

class Troll : public SkippingGame<TrollPosition> {
public:
    Troll();

    void onBegin(bool) override { startFrom({}); }
    wchar_t const* refusalText(CELL const&, CELL const& to) const override {
        return to.isFree() ? L"troll_edge" : nullptr;
    }

protected:
    double judge(STONE side, TrollPosition const& before, TrollPosition const& after, XMove) override;
    wchar_t const* setupFault(TrollPosition const&, STONE) const override;

private:
    TrollWeights m_weights;
};
