// Gomoku and renju against the scripted engine.
#include "engines/hosted.h"

#include "games/gomoku/gomoku.h"

TEST_CASE("the rule and every stone are told for each move") {
    struct Case {
        int subCode;
        wchar_t const* arguments;
        char const* heard;
    };
    Case const cases[] = {{0, L"3,4",
                           "DONE|RESTART|INFO timeout_turn 500|INFO timeout_match 0|INFO time_left "
                           "2147483647|INFO rule 1|BOARD|0,0,2|DONE|"},
                          {GomokuBase::OVERLINE_BIT, L"3,4 old",
                           "START 15|INFO timeout_turn 500|INFO timeout_match 0|INFO time_left "
                           "2147483647|INFO rule 0|BOARD|0,0,2|DONE|RESTART|"}};
    Hosted p;
    p.engine.m_moveTimeLimit = 5;
    for (Case const& one : cases) {
        BaseGame& game = p.begin(settings::Gomoku);
        game.chooseSubCode(one.subCode);
        p.chooseScript(L"gomokucap", one.arguments);
        p.playAll("a1");
        p.think(mtype_PRE_MOVE);
        CHECK(p.answer() == "d5");
        CHECK_MESSAGE(p.script.hasHeard(one.heard), p.script.heard());
        nuvik::removeFromGame(*game.externalEngine());
    }
}

TEST_CASE("Nuvik puts the first stone of renju in the centre") {
    Hosted p;
    p.begin(settings::Renju);
    p.chooseScript(L"yixin", L"6,6");
    CHECK(p.answer() == "h8");
    CHECK(EngineProcess::count() == 0);
    CHECK(p.answer() == "g7");
    CHECK(p.script.hasHeard("INFO rule 4|BOARD|7,7,2|DONE|"));
}

TEST_CASE("an engine ends the tournament rule, and may refuse the size") {
    Hosted p;
    BaseGame& game = p.begin(settings::Gomoku);
    game.chooseSubCode(gomoku::opening_TOURNAMENT);
    p.chooseScript(L"gomokucap", L"0,0 small");
    CHECK(game.getSubCode() == gomoku::opening_FREE);
    p.think();
    CHECK(p.said().starts_with(L"Script has refused what it was told: \"START 15: ERROR too large\"."));

    game.externalEngine()->setSupportedSizes(L"(20,20)");
    p.think();
    CHECK(p.said() == L"The engine does not support this board. Change size to : \n(20,20)|");
}
