#include "games/ataxx/ataxx.h"
#include "countmoves.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE("Ataxx: moves from the start, a clone once for its target") {
    struct Distinct : AtaxxPosition {
        int moves(STONE side, XMove* list) const { return distinctMoves(side, list); }
    };
    Program p;
    Distinct const start{p.begin<Ataxx>(settings::Ataxx).position()};
    int depth = 0;
    for (uint64_t const count : {16, 256, 6460}) CHECK(countMoves(start, STONE_X, ++depth) == count);
    p.begin(settings::Hexagon);
    CHECK(p.legalMoves().size() == 18); // only straight jumps
}

TEST_CASE("Ataxx and Quad Wrangle: what a move comes to") {
    constexpr wchar_t const* OPEN = L"6x/7/7/3x3/7/1X5/7 b";
    constexpr wchar_t const* LAST_CELL = L"xxxxxxx/xxxxxxx/xxxxxxx/xxxXXXX/XXXXXXX/XXXXXXX/1XXXXXX b";
    struct {
        GameSettings const& game;
        int subCode;
        wchar_t const *fen, *move;
        MoveCode code;
        int black, white;
    } const cases[] = {
        {settings::Ataxx, 4, OPEN, L"b2-c3", move_OK, 3, 1},
        {settings::Ataxx, 4, OPEN, L"b2-c4", move_OK, 2, 1},
        {settings::Ataxx, 4, OPEN, L"b2-e2", move_INVALID, 1, 2},
        {settings::Ataxx, 4, OPEN, L"c3", move_INVALID, 1, 2},
        {settings::Ataxx, 6, OPEN, L"b2-c3", move_INVALID, 1, 2},
        {settings::Ataxx, 12, OPEN, L"b2-c4", move_INVALID, 1, 2},
        {settings::Ataxx, 20, OPEN, L"b2-d2", move_INVALID, 1, 2},
        {settings::Ataxx, 4, L"7/7/7/3x3/7/1X5/7 b", L"b2-c3", move_WIN, 3, 0},
        {settings::Ataxx, 0, L"7/7/7/3x3/7/1X5/7 b", L"b2-c3", move_LOSE, 3, 0},
        {settings::Ataxx, 4, L"7/7/7/7/XXX4/XXX4/xXX4 b", L"c3-d4", move_AGAIN, 9, 1},
        {settings::Ataxx, 4, LAST_CELL, L"b1-a1", move_WIN, 25, 24},
        {settings::QuadWrangle, 28, OPEN, L"c3", move_OK, 2, 2},
        {settings::QuadWrangle, 28, OPEN, L"b2-c3", move_OK, 3, 1},
        {settings::QuadWrangle, 28, OPEN, L"b2-b7", move_OK, 1, 2},
        {settings::QuadWrangle, 28, OPEN, L"b2-e5", move_INVALID, 1, 2},
        {settings::QuadWrangle, 28, OPEN, L"b2-c4", move_INVALID, 1, 2},
    };
    Program p;
    for (auto const& c : cases) {
        CAPTURE(std::wstring(c.move));
        BaseGame& game = p.begin(c.game);
        game.setSubCode(c.subCode);
        p.engine.startNewGame();
        REQUIRE(game.fromFEN(c.fen));
        CHECK(p.type(c.move) == c.code);
        CHECK(game.getStoneInfo(STONE_X) == c.black);
        CHECK(game.getStoneInfo(STONE_O) == c.white);
    }
}

TEST_CASE("Quad Wrangle: a drop and a slide by clicks; clones have a mark of their own") {
    Program p;
    BaseGame const& game = p.begin(settings::QuadWrangle);
    p.click(p.cell(L"c3"));
    CHECK(game.getStoneInfo(STONE_X) == 11);
    p.click(p.cell(L"e7"));
    CHECK(p.cell(L"e6")->m_mark);
    CHECK_FALSE(p.cell(L"e2")->m_mark);
    p.click(p.cell(L"e2"));
    CHECK(game.getStoneInfo(STONE_O) == 13);
    CHECK_FALSE(p.cell(L"e6")->m_mark);
}

TEST_CASE("Ataxx: a position without an enemy can't be set up") {
    Program p;
    p.begin(settings::Ataxx);
    p.board.setSetupMode(setup_EDITING);
    for (wchar_t const* const corner : {L"a7", L"g1"}) p.cell(corner)->m_stone = STONE_FREE;
    CHECK_FALSE(p.board.setSetupMode(setup_PLAYED));
    p.cell(L"g1")->m_stone = STONE_O;
    CHECK(p.board.setSetupMode(setup_PLAYED));
}

TEST_CASE("Ataxx: the computer moves even if every move is poor and loses at once") {
    Program p;
    BaseGame& game = p.begin(settings::Ataxx);
    game.setSubCode(ataxx_NO_KNIGHT_JUMPS); // the fewest stones win
    p.engine.startNewGame();
    REQUIRE(game.fromFEN(L"XXXXXXX/XXXXXXX/XXXXXXX/XXXXXXX/XXXXXXX/xxXXXXX/1xXXXXX b"));
    CHECK(p.engine.computer(mtype_PERMANENT) == move_LOSE);
}
