// Nine and twelve men's morris as games. m_gameSetup holds the men in hand beside a position that was set up:
// "4,3".
#pragma once

#include "core/kinds/skippinggame.h"
#include "games/morris/position.h"

// Each counts for the mover less the same for the enemy, for each in the phase that it is in.
struct MorrisWeights {
    double men = 100; // also those in hand, or a drop would make up for a removal
    double freeNeighbours = 1;
    double enemyNeighbours = 2;
    double closedPairs = 2; // side by side, and an enemy on the third point of their line
    double mills = 10;
    double enclosed = 20; // men with none but enemies beside them; well below a man, or no mill is blocked
};

class NineMenMorris : public SkippingGame<MorrisPosition> {
public:
    static constexpr int NO_FLYING = 1; // bit of the sub-code

    NineMenMorris();

    void onBegin(bool) override;
    int getListMoves(GAMEMOVE* list, STONE side) override;
    void afterPermanentMove(XMoveH const&) override;
    void afterSetupModeOn() override;
    void afterSetupModeOff() override;
    int getMoveValue(XMoveH const*) override; // 1: it takes a stone
    std::wstring moveAsShown(XMoveH const&) const override;
    wchar_t const* refusalText(CELL const&, CELL const& to) const override;
    bool isStoneInfo() const override;
    std::wstring getStoneInfoText() const override;
    int getStoneInfo(STONE) const override;
    MyMenuP* getGameMenu() override;
    CommandAnswer onCommand(int, MenuItem*) override;

protected:
    NineMenMorris(GameSettings const&, MorrisBoard const&);

    double judge(STONE side, MorrisPosition const& before, MorrisPosition const& after, XMove) override;
    wchar_t const* setupFault(MorrisPosition const&, STONE) const override;
    void onNewPosition() override;
    std::wstring turnText() const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    MorrisBoard const& m_lines;
    MorrisWeights m_weights[3]; // while dropping, moving, flying
};

class TwleveMenMorris : public NineMenMorris {
public:
    TwleveMenMorris();
};
