// Cavalieri all'assalto: twenty knights a side move and take as in chess. Who gets one to the far row, or
// takes the last enemy, has won.
#pragma once

#include "core/board/farrowrace.h"
#include "core/kinds/positiongame.h"

struct CavalieriPosition : FarRowRace {
    int moves(STONE side, XMove* list) const;
    STONE_TYPE type(int cell) const { return isSide(stone(cell)) ? type_KNIGHT : type_STONE; }
};

// Each counts for the mover less the same for the enemy.
struct CavalieriWeights {
    double knights = 70;
    double distance = -15; // the mean square of the rows still to go
    double advance = 2;    // square of the rows that the foremost covered knight has gone
    double moves = 1;
    double ownership = 0.5; // knights of either side that it covers more often than the enemy
};

class Cavalieri_all_assalto : public PositionGame<CavalieriPosition> {
public:
    Cavalieri_all_assalto();
    void onBegin(bool) override;

protected:
    double judge(STONE side, CavalieriPosition const& before, CavalieriPosition const& after, XMove) override;
    wchar_t const* setupFault(CavalieriPosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    CavalieriWeights m_weights;
};
