// Isola: one piece a side. A turn is a step to a free neighbour, then the removal of any free cell. Who can't
// step has lost. On 7 x 7 or 8 x 6.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/grid64.h"

#include <cstdint>

struct IsolaPosition {
    nuvik::Grid64 grid;
    int piece[2] = {};
    uint64_t free = 0;
    bool removalDue = false;

    static IsolaPosition start(int rows, int cols);

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    uint64_t steps(STONE side) const { return grid.around(nuvik::bit(piece[side])) & free; }
};

// Each counts for the mover less the same for the enemy.
struct IsolaWeights {
    double moves = 10;
    double ownership = 1; // free cells that the piece reaches first
};

class Isola : public SkippingGame<IsolaPosition> {
public:
    Isola();

    void onBegin(bool) override { startFrom(IsolaPosition::start(m_rows, m_cols)); }
    STONE nextStoneInSetupMode(STONE stone) const override { return nextStoneOrBlock(stone); }
    bool isShowStoneCount() const override { return false; }

protected:
    std::wstring turnText() const override;
    double judge(STONE side, IsolaPosition const& before, IsolaPosition const& after, XMove) override;
    wchar_t const* setupFault(IsolaPosition const&, STONE) const override;

private:
    IsolaWeights m_weights;
};
