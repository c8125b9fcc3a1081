// Lets two levels of a game play against each other: bench_match [GAME [LEVEL LEVEL [GAMES [SECONDS]]]]
#include "base/text.h"
#include "selfplay.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    Program p;
    auto const number = [&](int i, int otherwise) { return argc > i ? std::atoi(argv[i]) : otherwise; };
    std::wstring const wanted = argc > 1 ? mylb::stdStringToUnicodeString(argv[1]) : L"";
    int const level = number(2, 6), otherLevel = number(3, 1);
    p.engine.m_moveTimeLimit = number(5, 5);

    for (auto const& game : p.games) {
        if (!game->m_computerMayMove || game->m_useExternalEngine) continue;
        if (!wanted.empty() && mylb::cmpi(game->m_displayName, wanted) != 0) continue;
        p.base.setGame(game.get());
        Score const score = playMatch(p, level, otherLevel, number(4, 10));
        std::printf("%-32s level %d against %d: %d won, %d lost, %d drawn\n",
                    mylb::unicodeStringToStdString(game->m_displayName).c_str(), level, otherLevel, score.won,
                    score.lost, score.drawn);
        std::fflush(stdout);
    }
}
