// A row for every game of two players: bench_levels [NAME [GAMES [POSITIONS [SECONDS]]]]
// Levels count from 1, as in the window; times are the processor's seconds; no book is asked for them.
//   default   the slowest move of two whole games at that level; "!": over a second
//   top       the mean and the slowest move in POSITIONS, spread over the first of those games from its
//             opening on; "!": the time limit (SECONDS, else the program's own) has cut a search
//   score     won:lost:drawn of the level above the default against level 1, every random opening played with
//             both colours; "?": no clear win. Then the same as the first and as the second side, by
//             openings (one that each level wins once is drawn), and the draws that are games without an end.
#include "base/text.h"
#include "selfplay.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace {

constexpr double PATIENCE = 1;     // seconds, at the default level
constexpr double CLEAR_WIN = 0.7;  // of the points: in 40 games, equals get as many less than once in 100
constexpr double CUT_FROM = 0.6;   // of the time limit: chess begins no further depth after that
constexpr int LONGEST_SPREAD = 80; // moves; what comes later is mostly one long ending

struct Times {
    double mean = 0, slowest = 0;
    bool cut = false;
};

void openWithoutBook(Program& p, int seed, int level) {
    openAtRandom(p, seed, RANDOM_PLIES);
    setLevels(p, STONE_X, level, level);
    p.engine.m_bookAllowed = false;
}

bool goesOn(Program& p) { return !p.base.m_pGame->m_isEnded && p.engine.m_moveNumber < MOST_MOVES; }

bool hasChoice(Program& p) {
    std::vector<XMove> moves(MAX_MOVES);
    return p.base.m_pGame->legalMoves(moves.data(), p.engine.m_sideToMove) > 1;
}

double slowestOfGame(Program& p, int seed, int level) {
    openWithoutBook(p, seed, level);
    double slowest = 0;
    for (int i = 0; i < MOST_MOVES && goesOn(p); ++i) slowest = std::max(slowest, timeMove(p));
    return slowest;
}

// The top level only advises, so that the game is the one of the given length again.
Times timeTopLevel(Program& p, int seed, int usual, int length, int positions) {
    int const top = p.base.m_pGame->m_levelCount - 1;
    openWithoutBook(p, seed, usual);
    Times times;
    int timed = 0;
    for (int i = 0; i < MOST_MOVES && timed < positions && goesOn(p); ++i) {
        if (i >= std::min(length, LONGEST_SPREAD) * timed / positions && hasChoice(p)) {
            setLevels(p, STONE_X, top, top);
            double const seconds = processorSecondsOf([&] { p.engine.computer(mtype_PRE_MOVE); });
            times.mean += (seconds - times.mean) / ++timed;
            times.slowest = std::max(times.slowest, seconds);
            times.cut |= p.engine.m_searchDuration >= CUT_FROM * p.engine.m_moveTimeLimit;
            setLevels(p, STONE_X, usual, usual);
        }
        p.engine.computer(mtype_PERMANENT);
    }
    return times;
}

void printRow(Program& p, int games, int positions) {
    BaseGame const& game = *p.base.m_pGame;
    int const usual = game.m_settings.level, top = game.m_levelCount - 1, higher = std::min(usual + 1, top);
    double const secondGame = slowestOfGame(p, 2, usual);
    double const slowest = std::max(secondGame, slowestOfGame(p, 1, usual));
    Times const times = timeTopLevel(p, 1, usual, p.engine.m_moveNumber - RANDOM_PLIES, positions);
    MatchScore const match = playMatch(p, higher, 0, games);
    Score const score = match.games();
    bool const clear = score.won + score.drawn / 2.0 >= CLEAR_WIN * games;
    std::printf("%5d %7.3f%c %5d %6.2f %7.2f%c %5d %9s%c %8s %8s %8s %6d\n", usual + 1, slowest,
                slowest > PATIENCE ? '!' : ' ', top + 1, times.mean, times.slowest, times.cut ? '!' : ' ',
                higher + 1, score.text().c_str(), clear ? ' ' : '?', match.bySide[STONE_X].text().c_str(),
                match.bySide[STONE_O].text().c_str(), match.openings.text().c_str(), score.unfinished);
}

} // namespace

int main(int argc, char** argv) {
    Program p;
    auto const number = [&](int i, int otherwise) { return argc > i ? std::atoi(argv[i]) : otherwise; };
    p.engine.m_moveTimeLimit = number(4, p.engine.m_moveTimeLimit);

    std::printf("%-34s %-14s %-21s %s\n", "", "default", "top", "against level 1");
    std::printf("%-34s %5s %7s  %5s %6s %7s  %5s %9s  %8s %8s %8s %6s\n", "game", "level", "slowest", "level",
                "mean", "slowest", "level", "score", "first", "second", "openings", "no end");
    for (BaseGame* const game : gamesNamed(p, argc > 1 ? argv[1] : "")) {
        if (game->m_isPuzzle) continue;
        p.base.setGame(game);
        std::printf("%-34s ", mylb::unicodeStringToStdString(game->m_displayName).c_str());
        if (!game->m_computerMayMove || game->m_useExternalEngine)
            std::puts("no built-in player");
        else
            printRow(p, number(2, 40), number(3, 4));
        std::fflush(stdout);
    }
}
