// The engines of the catalogue, as Debian installs them.
#include "engines/hosted.h"

namespace {

struct Problem {
    wchar_t const* fen; // null: the usual start
    char const* moves;
    char const* answer;
};

void solve(Hosted& p, GameSettings const& settings, std::vector<wchar_t const*> const& names,
           std::vector<Problem> const& problems) {
    for (wchar_t const* const name : names) {
        CAPTURE(std::wstring(name));
        BaseGame& game = p.begin(settings);
        p.choose(name, 0);
        for (int i = 0; i < 4; ++i) p.answer();
        p.engine.back(false, 3);
        p.answer();
        CHECK(p.engine.m_historyLength == 2);

        game.setLevel(4);
        for (Problem const& problem : problems) {
            p.engine.startNewGame();
            if (problem.fen) REQUIRE(game.fromFEN(problem.fen));
            p.playAll(problem.moves);
            CHECK(p.answer() == problem.answer);
            CHECK(game.m_isEnded);
        }
    }
    waitFor([] { return EngineProcess::count() == 1; });
}

} // namespace

TEST_CASE("each chess engine plays, and mates; castling and promotion cross both ways") {
    Hosted p;
    CHECK(ExternalEngine::uninstalled.empty());
    solve(p, settings::Chess, {L"Stockfish", L"Fairy-Stockfish", L"GNU Chess", L"HoiChess"},
          {{nullptr, "f2f3 e7e5 g2g4", "d8h4"},
           {L"8/8/8/8/4ppp1/2N1pkp1/8/4K2R w K - 0 1", "", "e1g1"},
           {L"6nb/5Ppk/6pp/8/8/8/8/K7 w - - 0 1", "", "f7f8n"},
           {L"4k2r/5ppp/8/8/8/8/8/K4Q2 b k - 0 1", "e8g8 f1e1 f8d8 e1e7 d8e8", "e7e8"},
           {L"6rk/3P2pp/8/8/8/p7/8/K7 w - - 0 1", "d7d8n a3a2", "d8f7"}});
}

TEST_CASE("the shogi engine plays, and mates; drops and promotions cross both ways") {
    Hosted p;
    p.engine.m_moveTimeLimit = 1;
    solve(p, settings::Shogi, {L"Fairy-Stockfish"},
          {{L"4k4/9/4P4/9/9/9/9/9/4K4 b G 1", "", "G*5b"},
           {L"4k4/9/9/9/9/9/9/9/4K4 b GPp 1", "P*5c P*1c", "G*5b"},
           {L"4k4/9/9/4P4/9/9/9/9/4K4 b Gp 1", "5d5c+ P*1c", "G*5b"},
           {L"3lkl3/9/4P4/4R4/9/9/9/9/4K4 b - 1", "", "5c5b+"}});
}

TEST_CASE("each xiangqi engine plays, and mates") {
    Hosted p;
    p.begin(settings::Xiangqi);
    ExternalEngine const& fairy = *ExternalEngine::findByName(p.base.m_pGame, L"Fairy-Stockfish");
    ExternalEngine::create(*p.base.m_pGame, L"Plain UCI", fairy.m_path, {}, L"uci");
    solve(p, settings::Xiangqi, {L"Fairy-Stockfish", L"HoiXiangqi", L"Plain UCI"},
          {{L"4k4/R8/9/n7p/2b6/9/9/1R7/9/3K5 w - - 0 1", "d0d1 i6i5", "b2b9"}});
}
