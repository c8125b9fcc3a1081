// Zonesh: each side begins in a corner of 6 x 6. A stone steps to a neighbour, inside its home zone not
// diagonally, and takes an enemy that stands there. The far corner wins, and so does taking every enemy.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/positiongame.h"
#include "core/sets/grid64.h"

struct ZoneshPosition : StoneSets {
    static constexpr nuvik::Grid64 grid{6, 6};

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
};

class Zonesh : public PositionGame<ZoneshPosition> {
public:
    Zonesh();
    void onBegin(bool) override;

protected:
    double judge(STONE side, ZoneshPosition const& before, ZoneshPosition const& after, XMove) override;
    wchar_t const* setupFault(ZoneshPosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;
};
