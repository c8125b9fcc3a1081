// Ataxx on 7 x 7, Hexagon on 61 hexagons with straight jumps only, and Quad Wrangle on 7 x 7 with slides and
// drops in place of jumps. The sub-code is a sum of AtaxxRule.
#pragma once

#include "core/kinds/skippinggame.h"
#include "games/ataxx/position.h"

// Each counts for the mover less the same for the enemy.
struct AtaxxWeights {
    double clones = 40;
    double stones = 10;     // times the stones on the board
    double freeCells = 0.2; // stones again, divided by the free cells
    double jumps = 10;
};

class AtaxxBase : public SkippingGame<AtaxxPosition> {
public:
    explicit AtaxxBase(GameSettings const&);

    int getListMoves(GAMEMOVE* list, STONE side) override;
    bool selectMovesFromCell(CELL* from, CELL* only, STONE side) override;
    void afterSetupModeOn() override { markClones(nullptr); }
    void setSubCode(int) override;

protected:
    double judge(STONE side, AtaxxPosition const& before, AtaxxPosition const& after, XMove) override;
    wchar_t const* setupFault(AtaxxPosition const& position, STONE) const override {
        return position.men[STONE_X] && position.men[STONE_O] ? nullptr : L"setup_no_piece";
    }
    void onNewPosition() override { markClones(nullptr); }
    void startWith(uint64_t x, uint64_t o);

    bool m_dropsAndSlides = false;

private:
    void markClones(CELL const* from);

    AtaxxRules m_rules;
    AtaxxWeights m_weights;
};

class Ataxx : public AtaxxBase {
public:
    Ataxx();

    void onBegin(bool) override;
};

class Hexagon : public AtaxxBase {
public:
    Hexagon();

    void onBegin(bool) override;
};

class QuadWrangle : public AtaxxBase {
public:
    QuadWrangle();

    void onBegin(bool) override;
};
