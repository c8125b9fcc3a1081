// Engines of the catalogue under a time limit, and against others.
#include "engines/hosted.h"

TEST_CASE("a level that would think for ever keeps to the move time") {
    Hosted p;
    p.begin(settings::Chess);
    p.engine.m_moveTimeLimit = 1;
    p.playAll("a2a3 h7h6 h2h4 a7a5");
    for (wchar_t const* const name : {L"GNU Chess", L"HoiChess"}) {
        p.choose(name, 31);
        p.answer();
    }
    CHECK(nuvik::chooseEngine(nullptr));
    CHECK(p.base.m_pGame->m_computerLevel == p.base.m_pGame->m_levelCount - 1);
}

TEST_CASE("Explain tells of the engine that made the move, and a match runs to its end") {
    Hosted p;
    BaseGame& game = p.begin(settings::Chess);
    p.choose(L"HoiChess");
    REQUIRE(game.fromFEN(L"8/8/4k3/8/8/8/8/QR1K4 w - - 0 1"));
    p.think(mtype_PRE_MOVE);
    CHECK(p.engine.why().find(L"Move advised by external engine HoiChess") != std::wstring::npos);
    p.base.setMode(mode_PLAY);
    p.engine.beginMatch({MatchPlayer{player_COMPUTER2, L"Stockfish", 9}, {player_COMPUTER, L"Nuvik", 0}});
    p.answer();
    std::wstring const why = p.engine.why();
    for (wchar_t const* const part :
         {L"engine Stockfish", L"Score: ", L"Forecast: ", L"Depth: 10", L"Nodes: "})
        CHECK(why.find(part) != why.npos);
    p.base.setMode(mode_PLAY);
    p.answer();
    CHECK(p.engine.m_pCurrentEngine == nullptr);
    while (!game.m_isEnded) p.answer();
    CHECK(game.m_result == result_X_WON);
}

TEST_CASE("a hint doesn't climb the engine's own levels, which would take minutes") {
    Hosted p;
    p.begin(settings::Chess);
    p.chooseScript(L"uci", L"e2e4");
    p.engine.advise();
    waitFor([&] { return !p.engine.m_busy; });
    CHECK_MESSAGE(p.script.hasHeard("go depth 6"), p.script.heard());
}

TEST_CASE("a match whose engine fails tells how to go on with it") {
    Hosted p;
    p.script.addTo(p.begin(settings::Chess), L"uci", L"e2e4 dies");
    p.engine.beginMatch({MatchPlayer{player_COMPUTER2, L"Script", 0}, {player_COMPUTER, L"Nuvik", 0}});
    p.think();
    CHECK(p.said().find(L"Choose \"Computer vs Computer\" again") != std::wstring::npos);
    CHECK(p.board.isManPlaying());
}

TEST_CASE("an engine that takes a repetition for the end plays on") {
    Hosted p;
    p.begin(settings::Chess);
    p.choose(L"HoiChess");
    p.playAll("a2a3 a7a6 g1f3 g8f6 f3g1 f6g8 g1f3 g8f6 f3g1 f6g8 g1f3 g8f6 f3g1 f6g8");
    p.answer();
    p.answer();

    p.begin(settings::Xiangqi);
    p.chooseScript(L"ucci", L"b0c2 fair");
    p.playAll("a3a4 a6a5 i3i4 i6i5 h0g2 h9g7 g2h0 g7h9 h0g2 h9g7 g2h0 g7h9");
    CHECK(p.answer() == "b0c2");
    CHECK_MESSAGE(p.script.hasHeard("2P1P1P2/1C5C1/9/RNBAKABNR w - - 0 1|go"), p.script.heard());
}
