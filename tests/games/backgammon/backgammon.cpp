#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE("Dice games: a record is replayed with its throws, and only with moves that they show") {
    struct {
        GameSettings const& settings;
        wchar_t const* moves;
        bool isLegal;
    } const cases[] = {
        {settings::Backgammon, L"1-2[1:3],1-4,24-23[1:2],24-22", true}, // two checkers leave point 1
        {settings::Backgammon, L"1-3[1:3]", false},
        {settings::Backgammon, L"1-2", false},
        {settings::Backgammon, L"1-6[5:2]", false},                              // a held point
        {settings::Backgammon, L"1-2[1:3],1-4,6-4[2:4],6-2,0-3[3:5],0-5", true}, // two hits, and entering
        {settings::Backgammon, L"1-2[1:3],1-4,6-4[2:4],6-2,12-15[3:5]", false},  // the bar comes first
        {settings::Narde, L"1-2[1:3],2-5,13-14[1:2]", true},
        {settings::Narde, L"1-2[1:3],1-4", false},
        {settings::Narde, L"1-4[3:3],1-4", true},
    };
    Program p(Program::ALL);
    for (auto const& c : cases) {
        std::wstring const moves = c.moves;
        CAPTURE(moves);
        p.begin(c.settings);
        CHECK(p.legalMoves().empty());
        CHECK(p.base.movesFromString(moves, {}, {}, notation_BACKGAMMON, true) == c.isLegal);
        if (c.isLegal) CHECK(p.base.movesToString(false) == moves);
    }
}

TEST_CASE("Dice games: a refused text leaves the throw") {
    Program p(Program::ALL);
    BaseGame& game = p.begin(settings::Backgammon);
    game.m_dice[0].value = 1;
    game.m_dice[1].value = 3;
    game.m_diceMode = dice_THROWN;
    game.onNewDiceMode();
    CHECK(p.type(L"1x2x9") == move_INVALID);
    CHECK(p.type(L"1-2") == move_AGAIN);
}
