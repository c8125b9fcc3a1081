// Five in a row: processor seconds for the moves of a game that the computer plays against itself, at the
// default level on each game's usual board, and with "bench_gomoku top" at Gomoku's top level on the
// smallest.
#include "base/text.h"
#include "games/settings.h"
#include "selfplay.h"

#include <cstdio>

static void measureGame(Program& p, int level, wchar_t const* opening, int moves) {
    BaseGame& game = *p.base.m_pGame;
    p.base.movesFromString(opening, {}, {}, notation_U2R2, true);
    setLevels(p, STONE_X, level, level);
    p.engine.m_bookAllowed = false;
    double slowest = 0, sum = 0;
    int played = 0, mostNodes = 0;
    for (; played < moves && !game.m_isEnded; ++played) {
        double const seconds = timeMove(p);
        slowest = std::max(slowest, seconds);
        sum += seconds;
        mostNodes = std::max(mostNodes, p.engine.m_nodeCount);
    }
    std::printf("%-12s %2d x %2d  depth %2d  %3d moves  mean %7.3f s  slowest %7.3f s  %9d nodes\n",
                mylb::unicodeStringToStdString(game.m_displayName).c_str(), game.m_rows, game.m_cols,
                p.engine.searchDepth(), played, sum / played, slowest, mostNodes);
    std::fflush(stdout);
}

int main(int argc, char**) {
    constexpr wchar_t const* OPENINGS[] = {L"0,U1R1,D2L2,U1", L"0,U1,D3R1,R1"};
    Program p;
    for (auto const* const row : {&settings::Gomoku, &settings::Renju, &settings::Pente, &settings::KPente}) {
        p.base.setGameForCode(row->code);
        for (wchar_t const* const opening : OPENINGS) measureGame(p, row->level, opening, 60);
    }
    if (argc < 2) return 0;
    p.base.setGameForCode(settings::Gomoku.code);
    p.base.m_pGame->setSizes(11, 11);
    for (wchar_t const* const opening : OPENINGS) measureGame(p, settings::Gomoku.levels - 1, opening, 1);
}
