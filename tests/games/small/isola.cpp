#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE("Isola: a step, then a removal") {
    Program p;
    BaseGame& game = p.begin(settings::Isola);
    CHECK(p.legalMoves().size() == 5);
    CHECK(p.type(L"d1-d2") == move_AGAIN);
    CHECK(p.legalMoves().size() == 47);
    CHECK(game.m_moveKind == kind_PLACE);
    CHECK(p.type(L"d7") == move_INVALID);
    CHECK(p.type(L"d1") == move_OK);
    CHECK(game.m_moveKind == kind_MOVE);
    CHECK(p.type(L"d7-d6") == move_AGAIN);
    CHECK(p.type(L"d1") == move_INVALID);

    game.setSizes(8, 6);
    p.engine.startNewGame();
    CHECK(game.toFEN() == L"2x3/6/6/6/6/6/6/3X2 B");
}

TEST_CASE("Isola: the prompt follows the turn, and advice doesn't outlast its position") {
    Program p;
    p.begin(settings::Isola);
    p.type(L"d1-d2");
    CHECK(p.env.prompt == L"Now remove a free cell");
    p.board.setPrompt(L"Do move: d6", false);
    p.engine.undo(true);
    CHECK(p.env.prompt.empty());
    p.engine.forward(true, 1);
    CHECK(p.env.prompt == L"Now remove a free cell");
}

TEST_CASE("Isola: positions that are set up") {
    Program p;
    BaseGame& game = p.begin(settings::Isola);
    std::wstring const wall(1, FenProperties().fenb);
    CHECK_FALSE(game.fromFEN(L"x6/7/7/7/7/7/XX5 b"));
    CHECK_FALSE(game.fromFEN(L"x" + wall + L"5/" + wall + wall + L"5/7/7/7/7/X6 w"));
    CHECK(p.env.prompt == L"The side to move has no move");

    REQUIRE(game.fromFEN(L"x" + wall + L"5/" + wall + L"6/2X4/7/7/7/7 b"));
    CHECK(p.type(L"c5-b6") == move_AGAIN); // shuts the other in, and still removes
    CHECK(p.type(L"g1") == move_WIN);
}

TEST_CASE("Isola: the computer doesn't step where the next removal shuts it in") {
    Program p;
    REQUIRE(p.begin(settings::Isola).fromFEN(L"7/b1bb3/1bb1bb1/1x1b3/Xbbb3/3b1b1/1b1b3 w"));
    p.engine.computer(mtype_PRE_MOVE);
    CHECK(p.engine.m_bestLine[ROOT_LEVEL].first != p.cell(L"c4")->m_index);
}
