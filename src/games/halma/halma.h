// Halma, on five sizes of board. Its rules and options are in position.h.
#pragma once

#include "core/kinds/travellinggame.h"
#include "games/halma/position.h"

class Halma : public TravellingGame<HalmaPos> {
public:
    Halma();

    void onBegin(bool) override;
    void beforeComputer() override;
    int getListMoves(GAMEMOVE* list, STONE side) override;
    void setSubCode(int) override;
    void setGameMenu() override;

    wchar_t const* stuckText() const override;
    wchar_t const* refusalText(CELL const& from, CELL const& to) const override;
    bool isStoneInfo() const override { return position().isClockRunning(); }
    bool isShowStoneCount() const override { return false; }
    std::wstring getStoneInfoText() const override;

protected:
    double judge(STONE side, HalmaPos const& before, HalmaPos const& after, XMove) override;
    wchar_t const* setupFault(HalmaPos const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    std::optional<XMove> urgentMove(STONE side, std::span<XMove const>) const;
    XMove wayOut(STONE side, std::span<XMove const>) const;
    double worth(HalmaPos const&, STONE side) const;

    HalmaField m_field;
    double m_arrived = 30, m_atHome = 50, m_distance = 200; // weights

    // The best that the computer has stood for a side, and when.
    struct Record {
        std::optional<double> worth;
        int moveNumber = 0;
    } m_records[2];
    bool m_isStalled = false; // the side that the search is for has got no further for some moves
    bool m_isNewTurn = false; // the search has not listed its first moves yet
};
