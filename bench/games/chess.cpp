// Chess: counting moves, and what each level finds in how much time. Moves and nodes repeat exactly.
// "bench_chess count [FEN DEPTH]" only counts.
#include "games/chess/chesssearch.h"
#include "games/chess/countboard.h"
#include "measure.h"

#include <cstdlib>

namespace {

void everyLevel(char const* fen) {
    ChessSearch search;
    ChessBoard board;
    board.fromFEN(fen);
    std::printf("\n%s\nlevel  seconds     nodes  nodes/s  score  line\n", fen);
    for (int level = 0; level <= 10; level++) {
        ChessResult result;
        double const seconds = secondsOf([&] { result = search.think(board, {.depth = level + 1}); });
        std::printf("%5d %8.3f %9llu %8.0f %6d ", level, seconds, (unsigned long long)result.nodes,
                    double(result.nodes) / seconds, result.score);
        for (ChessMove const move : result.line)
            std::printf(" %c%d%c%d", 'a' + move.from() % 8, move.from() / 8 + 1, 'a' + move.to() % 8,
                        move.to() / 8 + 1);
        std::printf("\n");
        std::fflush(stdout);
    }
}

} // namespace

int main(int argc, char** argv) {
    ChessBoard board = ChessBoard::start();
    if (argc > 3 && !board.fromFEN(argv[2])) return std::puts("no position"), 1;
    int const depth = argc > 3 ? std::atoi(argv[3]) : 6;
    uint64_t count = 0;
    double const seconds = secondsOf([&] { count = countMoves(board, depth); });
    std::printf("%llu positions after %d moves in %.2f s\n", (unsigned long long)count, depth, seconds);
    if (argc > 1) return 0;

    everyLevel("8/8/8/4k3/8/8/8/KQ6 w");
    everyLevel("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1");
    everyLevel("r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - - 0 10");
}
