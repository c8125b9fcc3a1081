// What the four games of five in a row share. The sub-code holds the opening rule and Gomoku's overline.
#pragma once

#include "core/kinds/positiongame.h"
#include "games/gomoku/evaluation.h"
#include "games/gomoku/threats.h"

class GomokuBase : public PositionGame<gomoku::Position> {
public:
    static constexpr int OPENING_BITS = 3, OVERLINE_BIT = 64;

    void onNewRectSize(int, int) override;
    void onBegin(bool) override;
    MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from) override;
    int getListMoves(GAMEMOVE* list, STONE side) override;
    wchar_t const* refusalText(CELL const&, CELL const& to) const override;
    void afterSetupModeOn() override;
    void afterSetupModeOff() override { afterSetupModeOn(); }
    MoveNotation getMoveNotation() const override { return notation_U2R2; }
    MyMenuP* getGameMenu() override;

protected:
    // Size, opening rule and overline are added to the rules for each game.
    GomokuBase(GameSettings const&, gomoku::Rules const&, gomoku::Weights const&);

    void offerSizesAndOpeningRules();

    double judge(STONE side, gomoku::Position const& before, gomoku::Position const&, XMove) override;
    wchar_t const* setupFault(gomoku::Position const&, STONE) const override;
    void onNewPosition() override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;
    std::optional<XMove> legalMove(STONE side, XMove wanted) const override;

private:
    void addWeights();
    MoveCode playInSearch(CELL& to);
    MoveCode tryInSearch(CELL const& to);
    double rate(gomoku::Position const&, STONE side, CELL const&);

    gomoku::Rules m_gameRules;
    gomoku::Weights m_weights;
    gomoku::Threats m_threats;
};
