// Three musketeers against 22 soldiers on 5 x 5. A musketeer takes a soldier beside it, a soldier steps to a
// free cell; nobody goes diagonally. The musketeers have lost when all stand in one row or column, and won
// when nobody is left beside them. Soldiers without a step are skipped.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/grid64.h"

// X are the musketeers.
struct MusketeersPosition : StoneSets {
    static constexpr nuvik::Grid64 grid{5, 5};

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    bool read(BaseBoard const& board) { return StoneSets::read(board) && !blocked; }

    uint64_t musketeers() const { return men[STONE_X]; }
    uint64_t soldiers() const { return men[STONE_O]; }
    uint64_t free() const { return grid.all & ~occupied(); }
    int spread() const; // 0: the musketeers stand in one line
};

class Musketeers : public SkippingGame<MusketeersPosition> {
public:
    Musketeers();

    void onBegin(bool) override;
    std::wstring getStoneName(STONE) const override;

protected:
    double judge(STONE side, MusketeersPosition const& before, MusketeersPosition const& after,
                 XMove) override;
    wchar_t const* setupFault(MusketeersPosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;
};
