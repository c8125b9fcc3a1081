// Lets two levels of a game play against each other: bench_match [NAME [LEVEL LEVEL [GAMES [SECONDS]]]]
// Levels count from 1, as in the window.
#include "base/text.h"
#include "selfplay.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    Program p;
    auto const number = [&](int i, int otherwise) { return argc > i ? std::atoi(argv[i]) : otherwise; };
    int const level = number(2, 5), otherLevel = number(3, 1);
    p.engine.m_moveTimeLimit = number(5, 5);

    for (BaseGame* const game : gamesNamed(p, argc > 1 ? argv[1] : "")) {
        if (!game->m_computerMayMove || game->m_useExternalEngine) continue;
        p.base.setGame(game);
        MatchScore const match = playMatch(p, level - 1, otherLevel - 1, number(4, 10));
        std::printf("%-32s level %d against %d: %s (won:lost:drawn), first side %s, second %s, openings %s\n",
                    mylb::unicodeStringToStdString(game->m_displayName).c_str(), level, otherLevel,
                    match.games().text().c_str(), match.bySide[STONE_X].text().c_str(),
                    match.bySide[STONE_O].text().c_str(), match.openings.text().c_str());
        std::fflush(stdout);
    }
}
