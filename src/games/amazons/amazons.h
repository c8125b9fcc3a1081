// Amazons as a game. Its menu can write on the cells how far they are from the side that has moved.
#pragma once

#include "core/board/stonesets.h"
#include "core/game/withshots.h"
#include "core/kinds/skippinggame.h"
#include "games/amazons/territory.h"

class Amazons : public SkippingGame<AmazonsPosition>, public WithShots {
public:
    Amazons();

    void onBegin(bool) override;
    int getMaxMovesForSearch(int level) const override;
    int pieceToGoOn() const override { return position().shooter; }
    bool isShotDue() const override { return position().shooter >= 0; }
    wchar_t const* stuckText() const override;
    void afterSetupModeOn() override { clearNumbers(); }
    STONE nextStoneInSetupMode(STONE stone) const override { return nextStoneOrBlock(stone); }
    bool isShowStoneCount() const override { return false; }

protected:
    std::wstring turnText() const override;
    double judge(STONE side, AmazonsPosition const& before, AmazonsPosition const& after, XMove) override;
    wchar_t const* setupFault(AmazonsPosition const&, STONE) const override;
    void onNewPosition() override;

private:
    enum Numbers : int { NOTHING, OWNERSHIP, RANGE };

    void clearNumbers();
    void writeNumbers();

    AmazonsWeights m_weights;
    int m_showOwnership = NOTHING;
    STONE m_lastMover = STONE_X;
};
