// A row for every game that the computer plays: bench_levels [PART OF A NAME [GAMES [SECONDS]]]
// Processor seconds for a move at the default level (the slowest of several positions) and at the top level
// ("!": the time limit has cut it), and the score of the level above the default against the lowest.
#include "base/text.h"
#include "selfplay.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

static double slowestMove(Program& p, int level, std::initializer_list<int> openings) {
    double slowest = 0;
    for (int const plies : openings) {
        openAtRandom(p, 1, plies);
        setLevels(p, STONE_X, level, level);
        p.engine.m_bookAllowed = false;
        slowest = std::max(slowest, timeMove(p));
    }
    return slowest;
}

int main(int argc, char** argv) {
    Program p;
    std::wstring const wanted = argc > 1 ? mylb::stdStringToUnicodeString(argv[1]) : L"";
    int const games = argc > 2 ? std::atoi(argv[2]) : 6;
    if (argc > 3) p.engine.m_moveTimeLimit = std::atoi(argv[3]);

    std::printf("%-32s %8s %8s  %s\n", "game", "default", "top", "won:lost:drawn");
    for (auto const& game : p.games) {
        if (!game->m_computerMayMove || game->m_useExternalEngine) continue;
        if (game->m_displayName.find(wanted) == std::wstring::npos) continue;
        p.base.setGame(game.get());
        int const usual = game->m_settings.level, top = game->m_levelCount - 1;
        double const usualSeconds = slowestMove(p, usual, {4, 10, 16, 24});
        double const topSeconds = slowestMove(p, top, {10});
        bool const cut = topSeconds > 0 && p.engine.m_searchDuration >= p.engine.m_moveTimeLimit;
        Score const score = playMatch(p, std::min(usual + 1, top), 0, games);
        std::printf("%-32s %8.3f %8.2f%c %d:%d:%d\n",
                    mylb::unicodeStringToStdString(game->m_displayName).c_str(), usualSeconds, topSeconds,
                    cut ? '!' : ' ', score.won, score.lost, score.drawn);
        std::fflush(stdout);
    }
}
