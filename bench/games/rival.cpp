// Plays against another build of the program: bench_rival OTHER [NAME [LEVEL [GAMES [SEED]]]]
// OTHER is that build's bench_rival. Levels count from 1, as in the window; 0: the game's usual one. Every
// random opening is played with both colours, without a book; the openings follow the seed.
#include "base/text.h"
#include "selfplay.h"

#include <QProcess>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iostream>
#include <stdexcept>

namespace {

void play(Program& p, XMove const& move) {
    if (p.engine.doMove(mtype_PERMANENT, move) == move_INVALID)
        throw std::runtime_error("a move that the other build has refused");
}

XMove think(Program& p) {
    if (p.engine.computer(mtype_PERMANENT) == move_INVALID) throw std::runtime_error("no move");
    GAMEMOVE const& move = p.engine.m_bestLine[ROOT_LEVEL];
    return {move.second, move.first, move.type};
}

void open(Program& p, int seed, int level) {
    openAtRandom(p, seed, RANDOM_PLIES);
    setLevels(p, STONE_X, level, level);
    p.engine.m_bookAllowed = false;
}

// The side that is asked: "open CODE SEED LEVEL", "play FROM TO TYPE", and "go", which answers a move and the
// processor's seconds for it.
void serve(Program& p) {
    std::string command;
    while (std::cin >> command) {
        int a = 0, b = 0, c = 0;
        if (command == "go") {
            XMove move;
            double const seconds = processorSecondsOf([&] { move = think(p); });
            std::cout << move.from << ' ' << move.to << ' ' << int(move.type) << ' ' << seconds << std::endl;
            continue;
        }
        std::cin >> a >> b >> c;
        if (command == "play") {
            play(p, {a, b, STONE_TYPE(c)});
        } else {
            p.base.setGameForCode(GAME_CODE(a));
            open(p, b, c);
        }
    }
}

class Rival {
public:
    explicit Rival(char const* program) {
        m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        m_process.start(program, {"--serve"});
    }
    ~Rival() {
        m_process.closeWriteChannel();
        m_process.waitForFinished();
    }

    void tell(char const* command, int a, int b, int c) {
        m_process.write(QString::asprintf("%s %d %d %d\n", command, a, b, c).toLatin1());
    }

    XMove think() {
        m_process.write("go\n");
        while (!m_process.canReadLine())
            if (!m_process.waitForReadyRead(-1)) throw std::runtime_error("the other build has ended");
        int from = 0, to = 0, type = 0;
        double seconds = 0;
        std::sscanf(m_process.readLine().constData(), "%d %d %d %lf", &from, &to, &type, &seconds);
        m_seconds += seconds;
        return {from, to, STONE_TYPE(type)};
    }

    double m_seconds = 0;

private:
    QProcess m_process;
};

void playOut(Program& p, Rival& rival, STONE ours, Score& score, double& seconds) {
    BaseGame const& game = *p.base.m_pGame;
    while (!game.m_isEnded && p.engine.m_moveNumber < MOST_MOVES) {
        if (p.engine.m_sideToMove != ours) {
            play(p, rival.think());
            continue;
        }
        XMove move;
        seconds += processorSecondsOf([&] { move = think(p); });
        rival.tell("play", move.from, move.to, move.type);
    }
    addResult(p, ours, score);
}

void playMatch(Program& p, Rival& rival, int level, int games, int seed) {
    Score score;
    double seconds = 0;
    rival.m_seconds = 0;
    for (int played = 0; played < games; played += 2, ++seed) {
        while (!isOpenGame(p, seed, level)) ++seed;
        for (STONE const side : {STONE_X, STONE_O}) {
            open(p, seed, level);
            rival.tell("open", p.base.m_pGame->m_gameCode, seed, level);
            playOut(p, rival, side, score, seconds);
        }
    }
    std::printf("%-32s level %d: %s (won:lost:drawn), %d without an end, %.1f s against %.1f s\n",
                mylb::unicodeStringToStdString(p.base.m_pGame->m_displayName).c_str(), level + 1,
                score.text().c_str(), score.unfinished, seconds, rival.m_seconds);
    std::fflush(stdout);
}

} // namespace

int main(int argc, char** argv) {
    Program p;
    if (argc > 1 && std::strcmp(argv[1], "--serve") == 0) return serve(p), 0;
    if (argc < 2) return std::puts("bench_rival OTHER [NAME [LEVEL [GAMES [SEED]]]]"), 1;
    auto const number = [&](int i, int otherwise) { return argc > i ? std::atoi(argv[i]) : otherwise; };

    Rival rival(argv[1]);
    for (BaseGame* const game : gamesNamed(p, argc > 2 ? argv[2] : "")) {
        if (!game->m_computerMayMove || game->m_useExternalEngine) continue;
        p.base.setGame(game);
        int const level = number(3, 0);
        playMatch(p, rival, level > 0 ? level - 1 : game->m_settings.level, number(4, 10), number(5, 1));
    }
}
