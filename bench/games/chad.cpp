// Chad: counting moves, and the time and nodes of each level at the start and in a middle game.
#include "games/chad/chad.h"
#include "bareprogram.h"
#include "countmoves.h"
#include "games/settings.h"
#include "measure.h"

int main() {
    uint64_t count = 0;
    double const counting = secondsOf([&] { count = countMoves(ChadPosition::start(), STONE_X, 4); });
    std::printf("%llu positions after 4 moves in %.2f s\n", (unsigned long long)count, counting);

    Program program;
    XEngine& engine = program.engine;
    program.base.setGameForCode(settings::Chad.code);
    BaseGame& game = *program.base.m_pGame;
    for (int const played : {0, 16}) {
        game.setLevel(2);
        while (engine.m_moveNumber < played && !game.m_isEnded) engine.computer(mtype_PERMANENT);
        for (int level = 0; level < game.m_levelCount; ++level) {
            game.setLevel(level);
            double const seconds = secondsOf([&] { engine.computer(mtype_PRE_MOVE); });
            std::printf("after %2d moves, level %d: %10d nodes %7.3f s\n", engine.m_moveNumber, level,
                        engine.m_nodeCount, seconds);
        }
    }
}
