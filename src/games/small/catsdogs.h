// Cats and dogs: the sides drop their animals in turn, never beside one of the other kind. A side that is
// left without a place loses; if both are, it is a draw.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/positiongame.h"
#include "core/sets/grid64.h"

struct CatsDogsPosition : StoneSets {
    static constexpr nuvik::Grid64 grid{8, 8};

    int moves(STONE side, XMove* list) const { return listDrops(list, places(side)); }
    MoveCode play(STONE side, XMove);

    uint64_t places(STONE side) const { return ~occupied() & ~grid.beside(men[otherSide(side)]); }
};

class CatsDogs : public PositionGame<CatsDogsPosition> {
public:
    CatsDogs();
    void onBegin(bool) override;
    wchar_t const* refusalText(CELL const&, CELL const& to) const override {
        return to.isFree() ? L"catsdogs_apart" : nullptr;
    }
    void afterSetupModeOn() override { mark(0); }
    std::wstring getStoneName(STONE side) const override { return side == STONE_X ? L"Dog" : L"Cat"; }

protected:
    double judge(STONE side, CatsDogsPosition const& before, CatsDogsPosition const& after, XMove) override;
    void onNewPosition() override;

private:
    void mark(uint64_t cells);
};
