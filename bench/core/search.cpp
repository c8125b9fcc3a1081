// The built-in search from the start and from a middle game of every game that uses it, with the table of
// positions and without: nodes and moves must be the same at each run, time and nodes a second show the
// speed. bench_search [DEPTH [PART OF A NAME]]
#include "base/text.h"
#include "selfplay.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    Program program;
    auto& [log, appl, board, base, engine, games] = program;
    engine.m_handleEnd = false;
    engine.m_moveTimeLimit = 0;
    int const depth = argc > 1 ? std::atoi(argv[1]) : 4;

    std::printf("%-28s %5s %5s %-9s %10s %9s %7s\n", "game", "moves", "table", "best", "nodes", "nodes/s",
                "ms");
    for (BaseGame* const game : gamesNamed(program, argc > 2 ? argv[2] : "")) {
        if (!game->m_computerMayMove || game->m_useExternalEngine || game->searchesItself()) continue;
        base.setGame(game);
        for (int const plies : {0, 16}) {
            openAtRandom(program, 5, plies);
            if (game->m_isEnded) continue;
            bool const usesTable = game->m_useTranspositionTable;
            for (bool const table : {false, true}) {
                if (table && !usesTable) continue;
                game->m_useTranspositionTable = table;
                double const seconds = secondsOf([&] { program.engine.search(depth); });
                std::wstring best;
                board.toString(best, notation_AN, engine.m_bestLine[ROOT_LEVEL], L'-');
                std::printf("%-28s %5d %5s %-9s %10d %9.0f %7.1f\n",
                            mylb::unicodeStringToStdString(game->m_displayName).c_str(), engine.m_moveNumber,
                            table ? "yes" : "no", mylb::unicodeStringToStdString(best).c_str(),
                            engine.m_nodeCount, engine.m_nodeCount / seconds, seconds * 1000);
            }
            game->m_useTranspositionTable = usesTable;
        }
    }
}
