#include "games/othello/othello.h"
#include "base/random.h"
#include "countmoves.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

using Position = Othello::Position;

// 1, 0 or -1 for the side, if both play their best.
int outcomeOf(Position position, STONE side, XMove move) {
    MoveCode const code = position.play(side, move);
    if (isEnd(code)) return code == move_WIN ? 1 : code == move_LOSE ? -1 : 0;
    STONE const next = code == move_AGAIN ? side : otherSide(side);
    int best = -1;
    for (int const cell : position.targets(next))
        if (best < 1) best = std::max(best, outcomeOf(position, next, {-1, cell}));
    return next == side ? best : -best;
}

} // namespace

TEST_CASE("Othello: moves from the start") {
    Program p;
    Position const start = p.begin<Othello>(settings::Othello).position();
    int depth = 0;
    for (uint64_t const count : {4, 12, 56, 244, 1396, 8200})
        CHECK(countMoves(start, STONE_X, ++depth) == count);
}

TEST_CASE("Othello: words and links turn the same discs") {
    Program p;
    p.begin(settings::Othello);
    CellBoard const links(p.board, STONE_OFF_BOARD);
    mylb::seedRandom(1);
    for (int i = 0; i < 2000; ++i) {
        int const cell = i % 64;
        uint64_t const own = mylb::randomBits() & mylb::randomBits() & ~nuvik::bit(cell);
        uint64_t const enemy = (mylb::randomBits() | mylb::randomBits()) & ~own & ~nuvik::bit(cell);
        CHECK(links.flips(cell, {{own}}, {{enemy}}).words[0] == nuvik::flippedBy(cell, own, enemy));
    }
}

TEST_CASE("Othello: the table of edges is read from each corner") {
    SquareBoard::Set const corner{{1}}, all{{~uint64_t(0)}};
    CHECK(SquareBoard::checkEdge({}, {}) == 0);
    CHECK(SquareBoard::checkEdge(all, {}) == 0);
    CHECK(SquareBoard::checkEdge({}, all) == -400);
    for (int const other : {7, 56, 63})
        CHECK(SquareBoard::checkEdge(SquareBoard::Set::of(other), {}) == SquareBoard::checkEdge(corner, {}));
}

TEST_CASE("Othello and Troll: what a move comes to") {
    struct {
        GameSettings const& game;
        wchar_t const *fen, *move;
        MoveCode code;
    } const cases[] = {
        {settings::Othello, L"8/8/8/8/8/8/8/Xx6 b", L"c2", move_INVALID},
        {settings::Othello, L"8/8/8/8/8/8/8/Xx6 b", L"c1", move_WIN},
        {settings::OthelloReverse, L"8/8/8/8/8/8/8/Xx6 b", L"c1", move_LOSE},
        {settings::Othello, L"xxx5/8/8/8/8/8/8/Xx6 b", L"c1", move_NULL},
        {settings::Othello, L"xxxx4/8/8/8/8/8/8/Xx6 b", L"c1", move_LOSE},
        {settings::OthelloReverse, L"xxxx4/8/8/8/8/8/8/Xx6 b", L"c1", move_WIN},
        {settings::Troll, L"8/8/8/8/8/8/8/8 b", L"d1", move_INVALID},
        {settings::Troll, L"8/8/8/8/8/8/8/8 w", L"a4", move_INVALID},
        {settings::Troll, L"8/8/8/8/8/8/8/8 w", L"d1", move_OK},
        {settings::Troll, L"8/8/8/8/XXXxx1XX/8/8/8 b", L"f4", move_WIN}, // by turning two
        {settings::Troll, L"8/8/8/4XXXX/XXX5/8/8/8 b", L"d4", move_OK},  // corners don't join
        {settings::Troll, L"8/2XXX3/2X1X3/2X1X3/2X1X3/2X1X3/XXX1XXX1/8 b", L"h2",
         move_WIN}, // a long way round
        {settings::Troll, L"1xxxxxx1/1XxXxXx1/1xXxXxX1/1XxXxXx1/1xXxXxX1/1XxXxXx1/1xXxXxX1/1xxxxxx1 b", L"a2",
         move_AGAIN},
        {settings::Troll, L"1xxxxxx1/XXxXxXxX/XxXxXxXX/XXxXxXxX/XxXxXxXX/XXxXxXxX/1xXxXxXX/1xxxxxx1 b", L"a2",
         move_NULL},
    };
    Program p;
    for (auto const& c : cases) {
        CAPTURE(std::wstring(c.fen));
        REQUIRE(p.begin(c.game).fromFEN(c.fen));
        CHECK(p.type(c.move) == c.code);
    }
    CHECK_FALSE(p.begin(settings::Othello).fromFEN(L"8/8/8/8/8/8/8/Xx6 w")); // stuck
    CHECK_FALSE(p.begin(settings::Troll).fromFEN(L"8/8/8/8/XXXXXXXX/8/8/8 w"));
}

TEST_CASE("Othello: a side without a move is skipped, and the prompt says so") {
    Program p;
    BaseGame& game = p.begin(settings::Othello);
    REQUIRE(game.fromFEN(L"Xx6/8/8/8/Xx6/8/8/Xx6 b"));
    CHECK(p.type(L"c1") == move_AGAIN);
    CHECK(p.env.prompt == L"Move again, please");
    p.engine.back(false, 1);
    CHECK(p.env.prompt == L"");
    p.setPlayers(player_COMPUTER, player_MAN);
    p.engine.forward(false, 1);
    CHECK(p.env.prompt == L"You have to pass");
    CHECK(game.getStoneInfo(STONE_X) == 5);
    while (p.engine.computer(mtype_PERMANENT) == move_AGAIN) CHECK(p.env.prompt == L"You have to pass");
    CHECK(game.m_result == result_X_WON);
    CHECK(p.env.prompt == L"");
}

TEST_CASE("Othello: the computer takes a corner, which is noted; in reverse it leaves it") {
    struct Notes : MyEnv {
        void note(std::wstring const&, int) override { ++count; }
        int count = 0;
    };
    Program p;
    Notes notes;
    for (GameSettings const* const settings : {&settings::Othello, &settings::OthelloReverse}) {
        REQUIRE(p.begin(*settings).fromFEN(L"8/8/8/3Xx3/3xX3/2X5/1x6/8 b"));
        p.engine.computer(mtype_PERMANENT);
        CHECK(p.cell(L"a1")->isFree() == (settings == &settings::OthelloReverse));
        CHECK(notes.count == 1);
    }
}

TEST_CASE("Othello: the last moves are perfect") {
    constexpr int FREE = 9;
    Program p;
    for (int seed = 0; seed < 24; ++seed) {
        auto& game =
            p.begin<OthelloBase<SquareBoard>>(seed % 2 ? settings::Othello : settings::OthelloReverse);
        game.setLevel(FREE - game.m_levelDepthOffset);
        mylb::seedRandom(seed);
        while (!game.m_isEnded && game.position().free().count() > FREE) {
            std::vector<XMove> const moves = p.legalMoves();
            p.play(moves[mylb::getMyRandValue(int(moves.size()))]);
        }
        if (game.m_isEnded) continue;
        Position const position = game.position();
        STONE const side = p.engine.m_sideToMove;
        int best = -1;
        for (XMove const& move : p.legalMoves()) best = std::max(best, outcomeOf(position, side, move));
        p.engine.computer(mtype_PRE_MOVE);
        CHECK(outcomeOf(position, side, {-1, p.board.m_highlightTo}) == best);
    }
}

TEST_CASE("Annexation and MacBeth: their boards") {
    Program p(Program::ALL);
    p.begin(settings::Annexation);
    CHECK(p.board.m_totals[STONE_FREE] == 60);
    CHECK(p.legalMoves().size() == 4);
    p.begin(settings::MacBeth);
    CHECK(p.board.m_totals[STONE_BLOCKED] == 19);
    CHECK(p.legalMoves().size() == 6);
}
