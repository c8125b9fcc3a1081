// Blue and Gray as a game.
#pragma once

#include "base/messages.h"
#include "core/kinds/skippinggame.h"
#include "games/bluegray/position.h"

// Each counts for the mover less the same for the enemy.
struct GrayBlueWeights {
    double captainCanGo = 10;
    double progress = 8000;
    double escort = 10; // guards near their captain
    double guards = 18000;
    double balance = 1;  // guards all near one of the two captains
    double block = 2;    // pieces on the enemy's path, the nearer the better
    double ownBlock = 1; // and on the own one
};

class GrayBlue : public SteppingGame<GrayBluePosition> {
public:
    static constexpr int TO_THE_CENTRE = 1; // bit of the sub-code; without it a lead wins, too

    GrayBlue();

    void onBegin(bool) override;
    int pieceToGoOn() const override { return position().jumper; }
    wchar_t const* stuckText() const override;
    wchar_t const* refusalText(CELL const& from, CELL const& to) const override;
    STONE_TYPE nextTypeInSetupMode(STONE, STONE_TYPE) const override { return type_QUEEN; }
    // The result counts pieces, so the steps are shown only while the game goes on.
    bool isStoneInfo() const override { return !m_isEnded; }
    bool isShowStoneCount() const override { return !m_isEnded; }
    std::wstring getStoneInfoText() const override { return mylb::getText(L"grayblue_steps"); }
    int getStoneInfo(STONE side) const override { return position().steps[side]; }

protected:
    double judge(STONE side, GrayBluePosition const& before, GrayBluePosition const& after, XMove) override;
    wchar_t const* setupFault(GrayBluePosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    GrayBlueWeights m_weights;
};
