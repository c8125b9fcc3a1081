// Go on six sizes, with handicap and komi. It has no search: an outside engine plays for the computer.
// The sub-code is the handicap, which is kept for each size. A game's komi is its m_gameSetup, "komi=6.5".
#pragma once

#include "core/kinds/skippinggame.h"
#include "games/go/goposition.h"

#include <array>

class GoBase : public SkippingGame<GoPosition> {
public:
    explicit GoBase(GameSettings const&);

    void onBegin(bool restart) override;
    MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from) override;
    int getListMoves(GAMEMOVE*, STONE) override { return 0; }
    wchar_t const* refusalText(CELL const&, CELL const& to) const override;
    void moveToSetPos(std::string& out, XMoveH const&) const override; // "D4", "pass"

    int getSubCode() const override { return m_handicaps[getSizeIndex()]; }
    void setSubCode(int handicap) override { m_handicaps[getSizeIndex()] = handicap; }
    void onNewRectSize(int, int) override { returnToOwnChoices(); }
    std::wstring saveGameAttr() const override;
    void loadGameAttr(std::wstring const& name, std::wstring const& value) override;

    float getKomi() const { return KOMIS[m_komi]; } // of the game on the board
    int getSizeIndex() const;

protected:
    static constexpr std::array KOMIS{0.f, 1.5f, 5.5f, 6.5f};

    double judge(STONE, GoPosition const&, GoPosition const&, XMove) override { return 0; }
    wchar_t const* setupFault(GoPosition const&, STONE) const override;
    std::optional<XMove> legalMove(STONE side, XMove wanted) const override;
    std::wstring turnText() const override;
    std::wstring whyEnded(MoveCode, STONE) const override; // the score

    int m_chosenKomi = 0; // for new games

private:
    std::array<int, 6> m_handicaps{}; // by getSizeIndex
    int m_komi = 0;
};

// Adds the menu.
class Go : public GoBase {
public:
    Go();

    void setGameMenu() override;

private:
    void estimateScore();
};
