// Go against the engine of the catalogue.
#include "engines/hosted.h"

#include "core/game/engineprotocol.h"
#include "games/go/go.h"

namespace {

Go& beginGo(Hosted& p, int size, int handicap, wchar_t const* komi) {
    Go& game = p.begin<Go>(settings::Go);
    REQUIRE(game.externalEngine());
    game.setSizes(size, size);
    game.setSubCode(handicap);
    game.setLevel(0);
    p.engine.startNewGame({}, komi);
    return game;
}

std::wstring estimate(Hosted& p) {
    p.window.command(p.base.m_pGame->externalEngine(), nuvik::ENGINE_ESTIMATE, {}, 1);
    waitFor([&] { return !p.window.messages.empty(); });
    return p.said();
}

} // namespace

TEST_CASE("a game on 9 x 9 is played out: passes cross both ways, and dead stones are taken") {
    Hosted p;
    Go& game = beginGo(p, 9, 4, L"komi=1.5");
    CHECK(estimate(p).starts_with(L"GNU Go estimates that Black leads by "));
    p.playAll("A1");
    while (!game.m_isEnded) {
        REQUIRE(p.engine.m_moveNumber < 300);
        if (p.answer() != "pass" || !game.m_isEnded) p.playAll("pass");
    }
    CHECK(game.m_result == result_X_WON);
    CHECK(game.position().area(STONE_X) == 81);
}

TEST_CASE("it plays on every size, with the largest handicap") {
    Hosted p;
    for (BoardSize const size : p.begin(settings::Go).sizes()) {
        beginGo(p, size.rows, GoPosition::mostHandicap(size.rows), L"komi=6.5");
        p.think();
        CHECK(p.said() == L"");
        CHECK(p.engine.m_moveNumber + p.engine.m_resigned == 1);
    }
}

TEST_CASE("handicap stones go as moves; only a pass is a pass") {
    Hosted p;
    beginGo(p, 9, 2, L"komi=6.5");
    p.chooseScript(L"go", L"Z99");
    p.think();
    CHECK(p.script.hasHeard("boardsize 9|clear_board|komi 6.5|play black C3|play black G7|"
                            "kgs-genmove_cleanup white|"));
    CHECK(p.said().starts_with(L"Script has answered \"Z99\", which is no legal move."));
    CHECK(p.engine.m_moveNumber == 0);
    CHECK(estimate(p) == L"Script estimates that White leads by 2.5 points.|");
    nuvik::removeFromGame(*p.base.m_pGame->externalEngine());
    p.chooseScript(L"go", L"A1 early");
    CHECK(estimate(p) == L"Script can count this position only when the game is nearly over.|");
}

TEST_CASE("without an engine the computer's turn names the package") {
    Hosted p;
    BaseGame& game = p.begin(settings::Go);
    nuvik::removeFromGame(*game.externalEngine());
    p.think();
    CHECK(p.said().find(L"gnugo") != std::wstring::npos);
}
