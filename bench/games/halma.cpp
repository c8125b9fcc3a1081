// The computer plays Halma against itself on every board: bench_halma [LEVEL [SUB-CODE...]]
// Half-moves to the end, how it ended, the pieces left at home, and processor seconds of the slowest move.
#include "games/halma/halma.h"

#include "games/settings.h"
#include "selfplay.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    constexpr int MOST_MOVES = 900, RANDOM_PLIES = 4;
    int const level = argc > 1 ? std::atoi(argv[1]) : settings::Halma.level;
    std::vector<int> subCodes;
    for (int i = 2; i < argc; ++i) subCodes.push_back(std::atoi(argv[i]));
    if (subCodes.empty()) subCodes = {settings::Halma.subCode};

    Program p;
    p.base.setGameForCode(settings::Halma.code);
    Halma& game = static_cast<Halma&>(*p.base.m_pGame);
    for (int const subCode : subCodes)
        for (int size = 0; size < game.getTotalSizes(); ++size) {
            game.setSizes(size);
            game.setChosenSubCode(subCode);
            openAtRandom(p, 1, RANDOM_PLIES);
            setLevels(p, STONE_X, level, level);
            double slowest = 0;
            while (!game.m_isEnded && p.engine.m_moveNumber < MOST_MOVES)
                slowest = std::max(slowest, timeMove(p));
            HalmaPos const& end = game.position();
            char const* const how = !game.m_isEnded                     ? "UNFINISHED"
                                    : p.engine.m_lastResult == move_WIN ? "won"
                                                                        : "too late";
            std::printf("sub-code %2d, size %2d: %3d %-10s at home %d, %.3f s\n", subCode, game.m_rows,
                        p.engine.m_moveNumber, how, (end.atHome(STONE_X) | end.atHome(STONE_O)).count(),
                        slowest);
            if (!game.m_isEnded) std::printf("%ls\n", game.toFEN().c_str());
            std::fflush(stdout);
        }
}
