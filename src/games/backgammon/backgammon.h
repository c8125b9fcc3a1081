// Backgammon and Narde: fifteen checkers a side run along 24 points by two dice, four times after a double,
// and are borne off once all are home. In Backgammon the sides run against each other, and a lone checker can
// be hit; in Narde they run the same way round, one checker holds a point, and one a turn leaves the head.
#pragma once

#include "core/kinds/positiongame.h"

#include <array>

struct BackgammonPos {
    static constexpr int BAR = 0, HEAD = 1, HOME = 19, OFF = 25, CHECKERS = 15;
    using Track = std::array<int8_t, OFF + 1>; // checkers by their place on the side's own way

    bool narde = false;
    Track tracks[2] = {};
    std::array<Dice, 4> dice = {};
    int diceCount = 0; // 0: not thrown yet
    int headsLeft = 0; // checkers that may still leave the head in this turn
    bool isFirstTurn = true;

    void setDice(int a, int b);
    bool isTurnBegun() const;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&) { return false; } // cells don't tell stacks
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }
    int checkersOn(int cell, STONE side) const;

private:
    int cellOf(STONE side, int place) const;
    int placeOf(STONE side, int cell) const;         // -1: not on its way
    int facing(int place) const;                     // the other side's number for the same point
    int target(STONE side, int from, int die) const; // -1: none
};

class BackgammonBase : public PositionGame<BackgammonPos> {
public:
    void onBegin(bool) override;
    void onNewDiceMode() override;
    MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from) override;
    void setMoveHCode(XMoveH& move) override { move.typeTo = m_throwOfMove; }
    bool isFullSearch() override { return false; } // the next throw can't be foreseen
    bool drawLine(mylb::MyGraphics*) const override { return false; }
    bool isStoneInfo() const override { return false; }

protected:
    explicit BackgammonBase(GameSettings const&);
    virtual BackgammonPos startPoition() const = 0;

    double judge(STONE, BackgammonPos const&, BackgammonPos const&, XMove) override { return 0; }
    std::optional<XMove> legalMove(STONE side, XMove wanted) const override;
    void onNewPosition() override;

private:
    void throwDice(int a, int b);

    STONE_TYPE m_throwOfMove = type_STONE; // the first move of a turn is recorded with its throw
    bool m_isReplay = false;
};

class Backgammon : public BackgammonBase {
public:
    Backgammon();
    BackgammonPos startPoition() const override;
};

class Narde : public BackgammonBase {
public:
    Narde();
    BackgammonPos startPoition() const override;
};
