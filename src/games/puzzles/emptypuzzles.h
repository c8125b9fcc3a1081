// Matching pairs and peg solitaire have their settings and no rules. They are in no menu.
#pragma once

#include "core/game/basegame.h"
#include "games/settings.h"

// Nothing can be picked, and a move changes nothing.
class EmptyPuzzle : public BaseGame {
public:
    using BaseGame::BaseGame;

    void onBegin(bool) override {}
    MoveCode onMove(MOVE_TYPE, CELL*, CELL*) override { return move_OK; }
    bool onSelectCell(CELL*, STONE) override { return false; }
};

class MatchingPairs : public EmptyPuzzle {
public:
    MatchingPairs()
        : EmptyPuzzle(settings::MatchingPairs) {
        namePages(L"matching_pair");
        m_availableMarkFlags = show_FREE_TARGETS;
        offerSizes();
    }
};

class Peg : public EmptyPuzzle {
public:
    Peg()
        : EmptyPuzzle(settings::Peg) {}
};
