// Entropy: seven stones a side on 5 x 5. A stone that touches one of its own moves like a queen; a side none
// of whose stones touch each other has won. A stone that touches nobody at all has to be joined again.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/grid64.h"

struct EntropyPosition : StoneSets {
    static constexpr nuvik::Grid64 grid{5, 5};

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);

    uint64_t movable(STONE side) const { return men[side] & grid.around(men[side]); }
    uint64_t isolated(STONE side) const { return men[side] & ~grid.around(men[0] | men[1]); }
    uint64_t landings(STONE side) const; // where its next move has to end
    bool canMove(STONE side) const;
};

class Entropy : public SkippingGame<EntropyPosition> {
public:
    Entropy();
    void onBegin(bool) override;
    wchar_t const* stuckText() const override;
    wchar_t const* refusalText(CELL const& from, CELL const& to) const override;

protected:
    double judge(STONE side, EntropyPosition const& before, EntropyPosition const& after, XMove) override;
    wchar_t const* setupFault(EntropyPosition const&, STONE) const override;
};
