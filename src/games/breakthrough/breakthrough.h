// Breakthrough: two rows of pawns a side; the first on the far row wins.
#pragma once

#include "core/board/farrowrace.h"
#include "core/kinds/positiongame.h"

#include <cstdint>

// A pawn steps ahead, straight or diagonally, and takes only diagonally.
struct BreakthroughPosition : FarRowRace {
    int moves(STONE side, XMove* list) const;
    STONE_TYPE type(int) const { return type_PAWN; }
};

// Each counts for the mover less the same for the enemy.
struct BreakthroughWeights {
    double totalStones = 900;
    double progress = 2;    // square of the foremost pawn's
    double advance = 5;     // squares of every pawn's
    double frontier = 2;    // pawns with a free cell diagonally ahead
    double balance = 5;     // pawns all on one wing
    double single = -40;    // pawns without a neighbour
    double single2 = -80;   // pawns without a friend within two cells
    double passValue = 110; // square of the progress of the best pawn that can't be stopped
};

class Breakthrough : public PositionGame<BreakthroughPosition> {
public:
    Breakthrough();

    void onBegin(bool) override;

protected:
    double judge(STONE side, BreakthroughPosition const& before, BreakthroughPosition const& after,
                 XMove) override;
    wchar_t const* setupFault(BreakthroughPosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    BreakthroughWeights m_weights;
};
