// Chad as the program plays it; the rules are in chadposition.h.
#pragma once

#include "core/game/withcheck.h"
#include "core/kinds/positiongame.h"
#include "games/chad/chadposition.h"

// Each counts for a side's pieces less the same for the enemy's.
struct ChadWeights {
    double rooks = 10, queens = 25;
    double rooksOnWall = 2, queensOnWall = 4; // besides, on the enemy's wall
};

class Chad : public PositionGame<ChadPosition>, public WithCheck {
public:
    Chad();

    void onBegin(bool) override { startFrom(ChadPosition::start()); }
    bool isInCheck(STONE side) const override { return position().isInCheck(side); }
    bool fromFEN(std::wstring const&, FenProperties const* = nullptr) override;

protected:
    double judge(STONE side, ChadPosition const& before, ChadPosition const& after, XMove) override;
    wchar_t const* setupFault(ChadPosition const&, STONE) const override;
    void onNewPosition() override;

private:
    double eval(chad::Pieces const&, STONE side) const;
    double qsearch(chad::Pieces const&, STONE side, int depth, double alpha, double beta) const;

    ChadWeights m_weights;
};
