// The games of the tafl family. The rules themselves are in rules.h and position.h.
#pragma once

#include "games/tafl/taflgame.h"

// On 9 x 9 and 11 x 11.
class TablutBase : public TaflGame<TaflPos> {
protected:
    TablutBase(GameSettings const&, TaflWeights const&);
    double judge(STONE side, TaflPos const& before, TaflPos const& after, XMove) override;

    TaflWeights m_weights;

private:
    double waysOutOn9(STONE side, TaflPos const&);
    double waysOutOn11(STONE side, TaflPos const&);
};

class Tablut : public TablutBase {
public:
    Tablut();
    TaflRules rules() const override { return {}; }
};

class Papillon : public TablutBase {
public:
    Papillon();
    TaflRules rules() const override { return {.layout = &tafl_layout::PAPILLON, .slidingMoves = false}; }
};

class Tawlbwrdd : public TablutBase {
public:
    Tawlbwrdd();
    TaflRules rules() const override;
};

class Hnefatafl : public TablutBase {
public:
    Hnefatafl();
    TaflRules rules() const override;
};

// On 7 x 7.
class Tafl7 : public TaflGame<TaflPos> {
protected:
    using Places = std::array<int8_t, 49>;

    Tafl7(GameSettings const&, Places const& kingPlaces);
    double judge(STONE side, TaflPos const& before, TaflPos const& after, XMove) override;

private:
    TaflWeights m_weights{.kingPlace = 40};
    Places const& m_kingPlaces;
};

class Brandub : public Tafl7 {
public:
    static constexpr int SECOND_START = 1, SECOND_VARIANT = 2; // bits of the sub-code

    Brandub();
    void setSubCode(int) override;
    TaflRules rules() const override;
};

class ArdRi : public Tafl7 {
public:
    static constexpr int TO_CORNER = 2; // bit of the sub-code

    ArdRi();
    TaflRules rules() const override;
};

class Breakthru : public TaflGame<BreakthruPos> {
public:
    Breakthru();
    TaflRules rules() const override {
        return {.size = 11, .layout = &tafl_layout::BREAKTHRU, .attackers = STONE_X};
    }

protected:
    double judge(STONE side, BreakthruPos const& before, BreakthruPos const& after, XMove) override;

private:
    TaflWeights m_weights;
};
