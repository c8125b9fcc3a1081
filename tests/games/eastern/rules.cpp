// The moves of xiangqi and shogi, held against known counts and against an outside engine.
#include "base/random.h"
#include "countmoves.h"
#include "games/eastern/shogi.h"
#include "games/eastern/xiangqi.h"
#include "program.h"
#include "wide.h"

#include <QProcess>
#include <QStandardPaths>
#include <doctest/doctest.h>

#include <set>

namespace {

class Referee {
public:
    explicit Referee(std::string const& protocol) {
        QString const found = QStandardPaths::findExecutable("fairy-stockfish");
        m_process.start(found.isEmpty() ? "/usr/games/fairy-stockfish" : found, QStringList());
        REQUIRE(m_process.waitForStarted());
        m_process.write((protocol + '\n').c_str());
    }
    ~Referee() {
        m_process.write("quit\n");
        m_process.waitForFinished();
    }

    std::set<std::string> moves(std::string const& position) {
        m_process.write(("position " + position + "\ngo perft 1\n").c_str());
        std::set<std::string> moves;
        for (QByteArray line; !line.startsWith("Nodes"); line = readLine())
            if (line.endsWith(": 1\n")) moves.insert(line.left(line.indexOf(':')).toStdString());
        return moves;
    }

private:
    QByteArray readLine() {
        while (!m_process.canReadLine()) REQUIRE(m_process.waitForReadyRead());
        return m_process.readLine();
    }

    QProcess m_process;
};

std::string engineText(Program& p, XMove const& move) {
    XMoveH played;
    played.from = move.from;
    played.to = move.to;
    played.typeFrom = move.from < 0 ? type_STONE : p.board.m_cells[move.from].m_type;
    played.typeTo = move.type;
    std::string text;
    p.base.m_pGame->moveToSetPos(text, played);
    return text;
}

} // namespace

TEST_CASE("move counts from the start") {
    CHECK(countMoves(Xiangqi::Position{XiangqiPos::start()}, STONE_X, 4) == 3290240);
    CHECK(countMoves(Shogi::Position{ShogiPos::start()}, STONE_X, 4) == 719731);
}

TEST_CASE("random games have the moves that an outside engine lists") {
    constexpr int GAMES = 4, LONGEST = 250;
    Program p;
    p.engine.m_handleEnd = false;
    mylb::seedRandom(21);
    for (bool const isShogi : {false, true}) {
        Referee referee(isShogi ? "usi" : "ucci");
        for (int round = 0; round < GAMES; ++round) {
            BaseGame& game = p.begin(isShogi ? settings::Shogi : settings::Xiangqi);
            while (!game.m_isEnded && p.engine.m_moveNumber < LONGEST) {
                std::string const fen = mylb::unicodeStringToStdString(game.toFEN());
                CAPTURE(fen);
                std::vector<XMove> const legal = p.legalMoves();
                std::set<std::string> ours, theirs = referee.moves((isShogi ? "sfen " : "fen ") + fen);
                for (XMove const& move : legal) ours.insert(engineText(p, move));
                // It also lists a pawn that is dropped with mate.
                std::erase_if(theirs, [&](std::string const& move) {
                    return move.starts_with("P*") && !ours.contains(move) &&
                           referee.moves("sfen " + fen + " moves " + move).empty();
                });
                REQUIRE(ours == theirs);
                p.play(legal[mylb::getMyRandValue(int(legal.size()))]);
            }
        }
    }
}
