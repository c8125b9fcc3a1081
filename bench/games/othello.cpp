// Othello: counting moves, the top level through a game, and what the table of edges is worth.
// bench_othello [GAMES]
#include "games/othello/othello.h"
#include "countmoves.h"
#include "games/settings.h"
#include "measure.h"
#include "selfplay.h"

#include <algorithm>
#include <cstdlib>

static void matchWithoutEdges(Program& p, int games) {
    constexpr int LEVEL = 3, OPENING_PLIES = 8; // the fourth level
    BaseGame& game = *p.base.m_pGame;
    std::ranges::find(game.m_vecEAttributes, L"Edge", &EAttribute::name)->values[1] = 0;
    Score score;
    for (int i = 0; i < games; ++i) {
        STONE const side = STONE(i % 2);
        openAtRandom(p, 1 + i / 2, OPENING_PLIES);
        setLevels(p, side, LEVEL, LEVEL);
        p.board.m_players[otherSide(side)].kind = player_COMPUTER1; // with the second set of weights
        playOut(p, side, score);
    }
    std::printf("with edges against without: %d won, %d lost, %d drawn\n", score.won, score.lost,
                score.drawn);
}

// The slowest move of a whole game, since the end is searched deeper than the rest.
static void timeTopLevel(Program& p, GameSettings const& settings) {
    p.base.setGameForCode(settings.code);
    openAtRandom(p, 1, 4);
    setLevels(p, STONE_X, settings.levels - 1, settings.levels - 1);
    double slowest = 0;
    while (!p.base.m_pGame->m_isEnded) slowest = std::max(slowest, timeMove(p));
    std::printf("%ls: slowest move at the top level %.2f s of the processor\n",
                p.base.m_pGame->m_displayName.c_str(), slowest);
    std::fflush(stdout);
}

int main(int argc, char** argv) {
    Program p;
    p.base.setGameForCode(settings::Othello.code);
    auto const start = static_cast<Othello&>(*p.base.m_pGame).position();
    measure("counting moves to depth 9",
            [&] { std::printf("%llu\n", (unsigned long long)countMoves(start, STONE_X, 9)); });
    matchWithoutEdges(p, argc > 1 ? std::atoi(argv[1]) : 200);
    for (auto const* game : {&settings::Othello, &settings::OthelloReverse, &settings::Annexation})
        timeTopLevel(p, *game);
}
