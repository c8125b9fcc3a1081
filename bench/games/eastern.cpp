// Xiangqi and shogi: counting moves side by side with fairy-stockfish, and what each level finds in how much
// processor time. Moves and nodes repeat exactly.
#include "games/eastern/beamsearch.h"
#include "games/eastern/shogipos.h"
#include "games/eastern/xiangqipos.h"
#include "measure.h"

#include <sys/resource.h>

#include <cstdlib>
#include <thread>

namespace {

constexpr int COUNT_DEPTH = 5;
constexpr double PATIENCE = 10; // seconds; after a level that takes longer the higher ones are left out

template<class Work>
double processorSeconds(int whose, Work work) {
    auto const used = [whose] {
        rusage usage;
        getrusage(whose, &usage);
        return double(usage.ru_utime.tv_sec) + double(usage.ru_utime.tv_usec) / 1e6;
    };
    double const before = used();
    work();
    return used() - before;
}

template<class Rules>
long long countMoves(Rules const& position, int depth) {
    static XMove lists[COUNT_DEPTH + 1][MAX_MOVES];
    int const moves = position.legalMoves(lists[depth]);
    if (depth == 1) return moves;
    long long count = 0;
    for (XMove const& move : std::span(lists[depth], moves)) {
        Rules after = position;
        after.make(move);
        count += countMoves(after, depth - 1);
    }
    return count;
}

template<class Rules>
void compareCounting(char const* name, std::string const& protocol) {
    long long count = 0;
    double const ours =
        processorSeconds(RUSAGE_SELF, [&] { count = countMoves(Rules::start(), COUNT_DEPTH); });
    std::printf("\n%s: %lld positions after %d moves in %.2f s\n", name, count, COUNT_DEPTH, ours);
    std::string const command = "printf '" + protocol + "\\nposition startpos\\ngo perft " +
                                std::to_string(COUNT_DEPTH) +
                                "\\nquit\\n' | PATH=$PATH:/usr/games fairy-stockfish | grep Nodes";
    int status = 0;
    double const theirs = processorSeconds(RUSAGE_CHILDREN, [&] { status = std::system(command.c_str()); });
    if (status == 0) std::printf("by fairy-stockfish in %.2f s\n", theirs);
}

template<class Rules>
void measureLevels(Rules const& position, int levels) {
    std::printf("%ls\nlevel  seconds      nodes    value  move\n", position.toFEN(1).c_str());
    for (int level = 0; level < levels; ++level) {
        BeamResult result;
        BeamSearch<Rules> search({}, {.depth = level, .table = &g_myTranspositionTable});
        double const seconds = processorSeconds(RUSAGE_SELF, [&] { result = search.think(position); });
        std::printf("%5d %8.3f %10lld %8.0f  %d-%d\n", level, seconds, (long long)result.nodes, result.value,
                    result.line[0].from, result.line[0].to);
        if (seconds > PATIENCE) break;
    }

    std::atomic<bool> stop = false;
    std::thread thinker([&] { BeamSearch<Rules>({}, {.depth = 2 * levels, .stop = &stop}).think(position); });
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    stop = true;
    measure("a stop is answered in", [&] { thinker.join(); });
}

} // namespace

int main() {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    g_myTranspositionTable.init(MyTranspositionTable::DEFAULT_BITS);
    compareCounting<XiangqiPos>("xiangqi", "ucci");
    measureLevels(XiangqiPos::start(), 8);
    measureLevels(
        *XiangqiPos::fromFEN(L"1rbak1br1/4a3c/1cn3n2/p1p1p1R1p/6p2/2P6/P3P1P1P/C1N1C1N2/9/R1BAKAB2 w"), 8);
    compareCounting<ShogiPos>("shogi", "usi");
    measureLevels(ShogiPos::start(), 7);
    measureLevels(
        *ShogiPos::fromFEN(L"lr5nl/3g1kg2/2n1ppsp1/p1pps1p1p/1p5P1/P1PPSPP1P/1PS1P1N2/2GK1G3/LN5RL b Bb"), 7);
}
