// Neutron: every piece slides as far as it can. A turn moves the neutron, which belongs to nobody, and then a
// soldier; the very first only a soldier. The neutron on the goal row wins, and so does shutting it in.
// On 5 x 5 or 7 x 7; options say which row is the goal, and which rows soldiers may enter.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/grid64.h"

// The neutron is the one blocked cell.
struct NeutronPosition : StoneSets {
    nuvik::Grid64 grid;
    uint64_t goal[2] = {};
    uint64_t allowed[2] = {}; // to the soldiers
    bool soldierDue = true;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return StoneSets::key() + soldierDue; }
    bool read(BaseBoard const&);
    STONE_TYPE type(int cell) const { return blocked & nuvik::bit(cell) ? type_NEUTRON : type_STONE; }

    int neutron() const { return std::countr_zero(blocked); }
    bool hasArrived() const { return blocked & (goal[STONE_X] | goal[STONE_O]); }
    StoneSets start() const;
};

struct NeutronWeights {
    double freedom = 1;       // free cells beside the soldiers
    double neutronMoves = 10; // only listed: the neutron's moves count one each
    double movesToWin = 40;   // cells of the goal row in the neutron's sight
};

class Neutron : public SkippingGame<NeutronPosition> {
public:
    static constexpr int GOAL_AT_HOME = 2, INTO_OWN_HOME = 4, INTO_ENEMY_HOME = 8; // bits of the sub-code

    Neutron();
    void onBegin(bool) override;
    int pieceToGoOn() const override { return position().soldierDue ? -1 : position().neutron(); }
    wchar_t const* stuckText() const override;
    bool isStoneInfo() const override { return false; }
    // In set-up the neutron comes after the second side's soldier.
    STONE_TYPE getSwitchTypeSetupMode(STONE side) const override {
        return side == STONE_X ? type_STONE : type_NEUTRON;
    }
    STONE_TYPE nextTypeInSetupMode(STONE, STONE_TYPE) const override { return type_NEUTRON; }

protected:
    std::wstring turnText() const override;
    double judge(STONE side, NeutronPosition const& before, NeutronPosition const& after, XMove) override;
    wchar_t const* setupFault(NeutronPosition const&, STONE) const override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    NeutronWeights m_weights;
};
