// Lets two levels of a game play against each other: bench_match [GAME [LEVEL LEVEL [GAMES [SECONDS]]]]
// Openings are random, each is played with both colours.
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "program.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    Program program;
    auto& [log, appl, board, base, engine, games] = program;

    auto const number = [&](int i, int otherwise) { return argc > i ? std::atoi(argv[i]) : otherwise; };
    std::wstring const wanted = argc > 1 ? mylb::stdStringToUnicodeString(argv[1]) : L"";
    int const levels[] = {number(2, 6), number(3, 1)}, count = number(4, 10);
    engine.m_moveTimeLimit = number(5, 5);
    mylb::seedRandom(1);

    for (auto const& game : games) {
        if (!game->m_computerMayMove || game->m_useExternalEngine) continue;
        if (!wanted.empty() && mylb::cmpi(game->m_displayName, wanted) != 0) continue;
        base.setGame(game.get());
        for (BoardPlayer& player : board.m_players) player.kind = player_COMPUTER;
        int won[2] = {}, drawn = 0;
        std::vector<XMove> moves(MAX_MOVES), opening;
        for (int i = 0; i < count; ++i) {
            int const first = i % 2; // which level plays X
            engine.startNewGame();
            if (!first) opening.clear();
            for (int ply = 0; ply < 4; ++ply) {
                int const legal = game->legalMoves(moves.data(), engine.m_sideToMove);
                if (legal <= 0 || game->m_isEnded) break;
                if (!first) opening.push_back(moves[mylb::getMyRandValue(legal)]);
                engine.m_chosenType = opening[ply].type;
                engine.doMove(mtype_PERMANENT, board.cell(opening[ply].to), board.cell(opening[ply].from));
            }
            board.m_players[0].level = levels[first];
            board.m_players[1].level = levels[!first];
            while (!game->m_isEnded && engine.m_moveNumber < 400) engine.computer(mtype_PERMANENT);
            if (game->m_result == result_NONE)
                ++drawn;
            else
                ++won[int(game->m_result) == first ? 0 : 1];
        }
        std::printf("%-32s level %d against %d: %d won, %d lost, %d drawn\n",
                    mylb::unicodeStringToStdString(game->m_displayName).c_str(), levels[0], levels[1], won[0],
                    won[1], drawn);
        std::fflush(stdout);
    }
}
