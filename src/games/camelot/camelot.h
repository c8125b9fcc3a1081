// The four camelot games: one set of rules (position.h), and a row of data for each (version.h).
#pragma once

#include "core/kinds/travellinggame.h"
#include "games/camelot/position.h"
#include "games/settings.h"

class CamelotBase : public TravellingGame<CamelotPos> {
public:
    static constexpr int MAX_CAMELOT_STONES = 20; // of a side

    void onBegin(bool) override;
    void beforeComputer() override;
    int getListMoves(GAMEMOVE* list, STONE side) override;
    int getMaxMovesForSearch(int level) const override;

    int pieceToGoOn() const override { return position().jumper; }
    wchar_t const* stuckText() const override;
    wchar_t const* refusalText(CELL const& from, CELL const& to) const override;
    STONE_TYPE nextTypeInSetupMode(STONE, STONE_TYPE) const override { return type_KNIGHT; }

    std::vector<XMove> firstMoves() const;

protected:
    CamelotBase(GameSettings const&, CamelotVersion const&);

    double judge(STONE side, CamelotPos const& before, CamelotPos const& after, XMove) override;
    wchar_t const* setupFault(CamelotPos const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    CamelotVersion const& m_version;
    CamelotField const m_field;
    CamelotWeights m_weights;
    std::optional<XMove> m_firstMove; // drawn for this turn of the computer
    bool m_isCaptureDue = false;      // where the search lists its moves
};

struct Camelot : CamelotBase {
    Camelot()
        : CamelotBase(settings::Camelot, CamelotVersion::CAMELOT) {}
};

struct Cam : CamelotBase {
    Cam()
        : CamelotBase(settings::Cam, CamelotVersion::CAM) {}
};

struct Camette : CamelotBase {
    Camette()
        : CamelotBase(settings::Camette, CamelotVersion::CAMETTE) {}
};

struct Chivalry : CamelotBase {
    Chivalry()
        : CamelotBase(settings::Chivalry, CamelotVersion::CHIVALRY) {}
};
