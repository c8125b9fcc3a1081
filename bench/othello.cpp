// Othello: counting moves, the top level through a game, and what the table of edges is worth.
// bench_othello [GAMES]
#include "games/othello/othello.h"
#include "../tests/countmoves.h"
#include "games/settings.h"
#include "measure.h"
#include "selfplay.h"

#include <cstdlib>
#include <ctime>

static void matchWithoutEdges(Program& p, int games) {
    constexpr int LEVEL = 3, RANDOM_PLIES = 8; // the fourth level
    BaseGame& game = *p.base.m_pGame;
    std::ranges::find(game.m_vecEAttributes, L"Edge", &EAttribute::name)->values[1] = 0;
    Score score;
    for (int i = 0; i < games; ++i) {
        STONE const side = STONE(i % 2);
        openAtRandom(p, 1 + i / 2, RANDOM_PLIES);
        setLevels(p, side, LEVEL, LEVEL);
        p.board.m_players[otherSide(side)].kind = player_COMPUTER1; // with the second set of weights
        playOut(p, side, score);
    }
    std::printf("with edges against without: %d won, %d lost, %d drawn\n", score.won, score.lost,
                score.drawn);
}

// Each position comes from a game at the usual level.
static void timeTopLevel(Program& p) {
    BaseGame const& game = *p.base.m_pGame;
    int const top = game.m_levelCount - 1;
    openAtRandom(p, 1, 4);
    for (int const played : {10, 20, 30, 34, 36, 38, 40, 44}) {
        setLevels(p, STONE_X, game.m_settings.level, game.m_settings.level);
        while (p.engine.m_moveNumber < played && !game.m_isEnded) p.engine.computer(mtype_PERMANENT);
        setLevels(p, STONE_X, top, top);
        std::clock_t const start = std::clock();
        p.engine.computer(mtype_PRE_MOVE);
        std::printf("top level after %2d moves: %10d nodes %7.2f s of the processor\n", played,
                    p.engine.m_nodeCount, double(std::clock() - start) / CLOCKS_PER_SEC);
        std::fflush(stdout);
    }
}

int main(int argc, char** argv) {
    Program p;
    p.base.setGameForCode(settings::Othello.code);
    auto const start = static_cast<Othello&>(*p.base.m_pGame).position();
    measure("counting moves to depth 9",
            [&] { std::printf("%llu\n", (unsigned long long)countMoves(start, STONE_X, 9)); });
    matchWithoutEdges(p, argc > 1 ? std::atoi(argv[1]) : 200);
    timeTopLevel(p);
}
