#include "games/chess/chesssearch.h"

#include "countboard.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <thread>

namespace {

ChessBoard position(char const* fen) {
    ChessBoard board;
    REQUIRE_MESSAGE(board.fromFEN(fen), fen);
    return board;
}

std::string moveName(ChessMove move) {
    std::string name;
    for (int square : {move.from(), move.to()}) name += {char('a' + square % 8), char('1' + square / 8)};
    if (move.promotion()) name += ".pkn.brq"[move.promotion() & 7];
    return name;
}

} // namespace

TEST_CASE("the number of chess positions after some moves is known") {
    struct {
        char const* fen;
        int depth;
        uint64_t count;
    } const cases[] = {
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 1, 20},
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 2, 400},
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 3, 8902},
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 4, 197281},
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", 5, 4865609},
        {"r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1", 3, 97862},
        {"8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1", 4, 43238},
        {"r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1", 4, 422333},
        {"rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8", 3, 62379},
    };
    for (auto const& c : cases) CHECK_MESSAGE(countMoves(position(c.fen), c.depth) == c.count, c.fen);
}

TEST_CASE("no chess position comes from a wrong FEN") {
    for (char const* fen :
         {"", "w", "8/8/8/8/8/8/8/8 w - - 0 1", "4k3/8/8/8/8/8/8/3K4K w - - 0 1", "4k3/8/8/8/8/8/8 w - - 0 1",
          "4k3/8/8/8/8/8/9/4K3 w", "4k3/8/8/x7/8/8/8/4K3 w", "4k3/8/8/8/8/8/8/8 w", "4kk2/8/8/8/8/8/8/4K3 w",
          "4k3/8/8/8/8/8/8/4K3 x", "4k3/4R3/8/8/8/8/8/4K3 w", "4k3/8/8/8/8/8/8/4K3 w X",
          "4k3/8/8/8/8/8/8/4K3 w - e9", "4k3/8/8/8/8/8/8/4K3 w - - -1"}) {
        ChessBoard board = ChessBoard::start();
        CHECK_MESSAGE(!board.fromFEN(fen), fen);
    }
}

TEST_CASE("chess moves change the position, and what the FEN says of it") {
    struct {
        char const *before, *move, *after; // an empty text after it: refused
        ChessEnd end = ChessEnd::none;
    } const cases[] = {
        {"4k3/8/8/8/3p4/8/4P3/4K3 w - - 7 1", "e2e4", "4k3/8/8/8/3pP3/8/8/4K3 b - e3 0 1"},
        {"4k3/8/8/8/8/8/4P3/4K3 w - - 7 1", "e2e4", "4k3/8/8/8/4P3/8/8/4K3 b - - 0 1"},
        {"4k3/8/8/8/3pP3/8/8/4K3 b - e3 0 1", "d4e3", "4k3/8/8/8/8/4p3/8/4K3 w - - 0 1"},
        {"4k3/8/8/8/3pP3/8/8/4K3 b - - 0 1", "d4e3", ""},
        {"8/8/8/8/k2pP2R/8/8/4K3 b - e3 0 1", "d4e3", ""},
        {"r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 3 1", "e1g1", "r3k2r/8/8/8/8/8/8/R4RK1 b kq - 4 1"},
        {"r3k2r/8/8/8/8/8/8/R3K2R b KQkq - 3 1", "e8c8", "2kr3r/8/8/8/8/8/8/R3K2R w KQ - 4 1"},
        {"r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 3 1", "h1h8", "r3k2R/8/8/8/8/8/8/R3K3 b Qq - 0 1"},
        {"4k2r/8/8/8/8/8/5r2/R3K2R w KQ - 0 1", "e1g1", ""},
        {"4k3/8/8/8/8/8/1r6/R3K3 w Q - 0 1", "e1c1", "4k3/8/8/8/8/8/1r6/2KR4 b - - 1 1"},
        {"4k3/8/8/8/8/8/8/R3K2R w - - 0 1", "e1g1", ""},
        {"4k3/P7/8/8/8/8/8/4K3 w - - 0 1", "a7a8", "Q3k3/8/8/8/8/8/8/4K3 b - - 0 1"},
        {"7k/R7/5N2/8/8/8/8/4K3 w - - 0 1", "a7h7", "7k/7R/5N2/8/8/8/8/4K3 b - - 1 1", ChessEnd::checkmate},
        {"7k/8/5K2/6Q1/8/8/8/8 w - - 0 1", "g5g6", "7k/8/5KQ1/8/8/8/8/8 b - - 1 1", ChessEnd::stalemate},
        {"7k/8/8/8/8/8/4p3/4K3 w - - 0 1", "e1e2", "7k/8/8/8/8/8/4K3/8 b - - 0 1", ChessEnd::material},
        {"7k/8/8/8/8/8/4R3/4K3 w - - 99 1", "e1f1", "7k/8/8/8/8/8/4R3/5K2 b - - 100 1", ChessEnd::fiftyMoves},
    };
    for (auto const& c : cases) {
        ChessBoard board = position(c.before);
        auto const square = [](char const* name) { return (name[1] - '1') * 8 + name[0] - 'a'; };
        ChessMove const move = board.findMove(square(c.move), square(c.move + 2));
        if (!*c.after) {
            CHECK_MESSAGE(move == NOMOVE, c.before << " " << c.move);
            continue;
        }
        REQUIRE_MESSAGE(move != NOMOVE, c.before << " " << c.move);
        board.makeMove(move);
        CHECK(board.toFEN() == c.after);
        CHECK(board.hashKey == position(c.after).hashKey);
        CHECK_MESSAGE(board.isEndOfgame() == c.end, c.after);
    }
}

TEST_CASE("the chess search finds what wins") {
    struct {
        char const *fen, *move;
        int score; // at least
        int depth = 7;
    } const cases[] = {
        {"6k1/5ppp/8/8/8/8/8/K3R3 w - - 0 1", "e1e8", 9999},
        {"kbK5/pp6/1P6/8/8/8/8/R7 w - - 0 1", "a1a6", 9997},
        {"6br/5Ppk/7p/8/8/8/8/K7 w - - 0 1", "f7f8n", 9999},
        {"8/2P5/8/8/3r4/8/2K5/k7 w - - 0 1", "c7c8r", 400}, // a queen would be stalemate
        {"4k3/p7/8/8/2q5/8/P2N4/4K3 w - - 0 1", "d2c4", 200},
        {"rnbqkbnr/pppp1ppp/8/4p3/6P1/5P2/PPPPP2P/RNBQKBNR b KQkq - 0 1", "d8h4", 9999},
        {"8/8/8/3k4/7p/8/8/R3K2R w - - 98 1", "h1h4", 1000, 1}, // a check would be followed by the draw
    };
    ChessSearch search;
    for (auto const& c : cases) {
        ChessResult const result = search.think(position(c.fen), {.depth = c.depth});
        REQUIRE(!result.line.empty());
        CHECK_MESSAGE(moveName(result.line[0]) == c.move, c.fen);
        CHECK_MESSAGE(result.score >= c.score, c.fen);
    }
    CHECK(search.think(position("7k/5K2/6Q1/8/8/8/8/8 b - - 0 1"), {.depth = 7}).line.empty());
}

TEST_CASE("a rook, or two bishops, mate a lone king within fifty moves") {
    ChessSearch search;
    for (char const* fen : {"8/8/8/3k4/8/8/8/R3K3 w - - 0 1", "8/8/8/3k4/8/8/8/2B1KB2 w - - 0 1"}) {
        ChessBoard board = position(fen);
        while (board.isEndOfgame() == ChessEnd::none)
            board.makeMove(search.think(board, {.depth = 7}).line.front());
        CHECK_MESSAGE(board.isEndOfgame() == ChessEnd::checkmate, board.toFEN());
    }
}

TEST_CASE("who is ahead in chess doesn't go round in circles") {
    ChessSearch search;
    ChessBoard const board = position("8/8/8/3k4/8/8/8/R3K3 w - - 4 9");
    ChessMove const move = search.think(board, {.depth = 3}).line.front();
    ChessBoard after = board;
    after.makeMove(move);
    PastPosition const past[] = {{after.hashKey, STONE_O}};
    CHECK(search.think(board, {.depth = 3, .past = past}).line.front() != move);
}

TEST_CASE("a stopped chess search answers with a legal move") {
    ChessSearch search;
    std::atomic<bool> stop = false;
    std::jthread const stopper([&stop] { stop = true; });
    ChessBoard const board = ChessBoard::start();
    ChessResult const result = search.think(board, {.depth = 30, .stop = &stop});
    REQUIRE(!result.line.empty());
    CHECK(board.findMove(result.line[0].from(), result.line[0].to()) == result.line[0]);
}

namespace {

struct ChessGame : Program {
    ChessGame()
        : game(*base.getGame(game_CHESS)) {
        base.setGame(&game);
    }
    MoveCode type(wchar_t const* move) { return base.doMoveFromString(move, notation_AN_TYPE_EQ); }

    BaseGame& game;
};

} // namespace

TEST_CASE_FIXTURE(ChessGame, "chess moves by text: what they answer, show and say") {
    struct {
        wchar_t const *fen, *move;
        MoveCode code;
        wchar_t const *after, *spoken; // null: as before
    } const cases[] = {
        {L"4k3/4P3/8/8/8/8/8/K7 w - - 4 1", L"e7-e8", move_INVALID, nullptr, L""},
        {L"4k3/8/8/8/8/8/8/K6R w - - 4 1", L"h1-h9", move_INVALID, nullptr, L""},
        {L"8/4P3/8/8/8/8/k7/7K w - - 4 1", L"e7-e8", move_OK, L"4Q3/8/8/8/8/8/k7/7K b - - 0 1", L"Pawn e8"},
        {L"8/4P3/8/8/8/8/k7/7K w - - 4 1", L"e7-e8=N", move_NULL, L"4N3/8/8/8/8/8/k7/7K b - - 0 1", L""},
        {L"4k3/8/8/8/8/8/8/K6R w - - 99 1", L"h1-h2", move_NULL, L"4k3/8/8/8/8/8/7R/K7 b - - 100 1",
         L"50 moves rules"},
        {L"k7/8/1K6/8/8/8/8/7R w - - 4 1", L"h1-h8", move_WIN, L"k6R/8/1K6/8/8/8/8/8 b - - 5 1",
         L"Checkmate"},
        {L"k7/8/8/8/8/8/8/4K2R w K - 4 1", L"e1-g1", move_OK, L"k7/8/8/8/8/8/8/5RK1 b - - 5 1",
         L"Short castle g1"},
    };
    engine.m_handleEnd = false;
    for (auto const& c : cases) {
        CAPTURE(c.fen);
        CAPTURE(c.move);
        REQUIRE(game.fromFEN(c.fen));
        engine.m_chosenType = type_KNIGHT; // of an earlier promotion
        MoveCode const code = type(c.move);
        CHECK(code == c.code);
        CHECK(game.toFEN() == (c.after ? c.after : c.fen));
        CHECK(engine.m_moveNumber == (c.after ? 1 : 0));
        std::wstring spoken;
        if (c.after) game.textForMove(spoken, code, engine.m_history[0]);
        CHECK(spoken == c.spoken);
    }
    game.setSubCode(1); // without the fifty-move rule
    REQUIRE(game.fromFEN(L"4k3/8/8/8/8/8/8/K6R w - - 99 1"));
    CHECK(type(L"h1-h2") == move_OK);
    CHECK(type(L"e8-e7") == move_OK);
    game.setSubCode(0);
}

TEST_CASE_FIXTURE(ChessGame, "no chess game begins from a position that is over or can't be") {
    std::wstring const before = game.toFEN();
    for (wchar_t const* fen : {L"k6R/8/1K6/8/8/8/8/8 b - - 0 1", L"7k/5K2/6Q1/8/8/8/8/8 b - - 0 1",
                               L"7k/5K2/8/8/8/8/8/8 b - - 0 1", L"k6R/8/1K6/8/8/8/8/8 w - - 0 1",
                               L"QQQQQQQQ/QQQQQQQQ/QQQQQQQQ/QQQQQQQQ/QQQQQQQQ/8/8/K6k w - - 0 1"}) {
        CHECK_FALSE(game.fromFEN(fen));
        CHECK(game.toFEN() == before);
    }
    REQUIRE(game.fromFEN(L"QQQQQQQQ/QQQQQQQQ/QQQQQQQQ/QQQQQQQQ/8/PPPPPPPP/8/K6k w - - 0 1"));
    CHECK(legalMoves().size() > 20);
}

TEST_CASE_FIXTURE(ChessGame, "the computer plays chess from the book, then by itself, and finds the mate") {
    engine.startNewGame();
    engine.runComputer(mtype_PERMANENT);
    CHECK(engine.m_moveNumber == 1);
    REQUIRE(game.m_pOpening);
    CHECK(engine.m_nodeCount == 0);
    type(L"h7-h5"); // no line has that
    engine.runComputer(mtype_PERMANENT);
    CHECK(engine.m_nodeCount > 0);
    CHECK(engine.m_moveNumber == 3);
    CHECK(game.m_pOpening); // which counts the result

    engine.m_handleEnd = false;
    REQUIRE(game.fromFEN(L"6br/5Ppk/7p/8/8/8/8/K7 w - - 0 1"));
    engine.runComputer(mtype_PERMANENT);
    CHECK(engine.m_lastResult == move_WIN);
    CHECK(game.toFEN() == L"5Nbr/6pk/7p/8/8/8/8/K7 b - - 0 1");
}

TEST_CASE_FIXTURE(ChessGame, "a move of the computer is never explained as a person's") {
    auto const says = [&](wchar_t const* words) { return engine.why().find(words) != std::wstring::npos; };
    base.m_pBoard->m_players[STONE_O].kind = player_COMPUTER;
    REQUIRE(game.fromFEN(L"7k/6p1/8/8/8/8/1R6/K7 w - - 0 1"));
    type(L"b2-b8");
    engine.runComputer(mtype_PERMANENT); // it has only one
    CHECK(says(L"h8-h7"));
    engine.back(true, 1);
    CHECK(says(L"move of human"));
    engine.toLastMove();
    CHECK(says(L"keeps its reasons"));
}

TEST_CASE_FIXTURE(ChessGame, "the fifty-move rule doesn't end a game that has gone past it") {
    game.chooseSubCode(1);
    REQUIRE(game.fromFEN(L"4k3/8/8/8/8/8/8/K6R w - - 99 1"));
    for (wchar_t const* move : {L"h1-h2", L"e8-e7", L"h2-h3"}) REQUIRE(type(move) == move_OK);
    MenuItem* const yes = game.getGameMenu()->m_items[0]->m_pSubmenu->m_items[0].get();
    game.onCommand(yes->m_code, yes);
    CHECK(game.chosenSubCode() == 0);
    CHECK(engine.back(false, 1));
    CHECK(engine.m_moveNumber == 2);
    CHECK(type(L"h2-h4") == move_OK);
    engine.startNewGame();
    CHECK(game.getSubCode() == 0);
}
