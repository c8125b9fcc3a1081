// Small services of the core that no game needs yet.
#include "core/game/gameengine.h"
#include "core/game/rowcol.h"
#include "core/search/mcts.h"
#include "core/sets/cellset.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE("board sizes as text") {
    using Sizes = std::vector<nuvik::RowCol>;
    struct {
        wchar_t const* text;
        Sizes sizes;
    } const cases[] = {{L"[8,10]", {{8, 10}}}, {L"(8,8);9,9;8x10;(7,7)", {{8, 8}, {9, 9}}}, {L"8,", {}}};
    for (auto const& [text, expected] : cases) {
        Sizes sizes;
        nuvik::strToRowCol(text, sizes);
        CHECK(sizes == expected);
        CHECK(nuvik::isRowCol({9, 9}, sizes) == (sizes.size() == 2));
    }
}

TEST_CASE("sets as text, and diagonals") {
    nuvik::u128Integer set;
    for (auto const& [diagonal, rows] :
         {std::pair{0, "100\n010\n"}, {2, "001\n000\n"}, {3, "000\n100\n"}, {4, "000\n000\n"}}) {
        set.setLUDRMask(diagonal, 2, 3);
        CHECK(set.to_string(2, 3) == rows);
    }
    set.fromString("1 0 1");
    CHECK(set.to_string(2, 2, false) == "10\n10\n");
    CHECK(set.u64FromString("0-11") == 6);
    set.add(70);
    for (auto const& [step, word] :
         {std::pair{0, 5ull}, {8, 1ull << 62}, {64, 64ull}, {70, 1ull}, {128, 0ull}})
        CHECK(set.rightShortShift(step) == word);
}

TEST_CASE("a board grows cell by cell") {
    BaseBoard board;
    board.m_dimension = 6;
    board.createCell();
    CHECK(board.createAllClosedCells(0) == 6);
    CHECK(board.createAllClosedCells(1) == 5); // two of them are there already
    CHECK(board.m_cellCount == 10);
    CHECK_FALSE(board.createClosedCell(0, 0));
}

TEST_CASE("the tree search returns a move that wins at once") {
    struct Idle : GameEngine {
        void run() override {}
        void makeMove(CELL*, CELL*, bool) override {}
        void unmakeMove(CELL*, CELL*, bool) override {}
    } plugIn;
    Program p;
    p.begin(settings::Breakthrough);
    REQUIRE(p.base.m_pGame->fromFEN(L"W:Wa7,b2:Bg7"));
    nuvik::TreeNode const* const best = nuvik::mcts(plugIn, *p.base.m_pGame);
    REQUIRE(best);
    CHECK(best->from == p.cell(L"a7"));

    nuvik::TreeNode root, child;
    child.parent = &root;
    child.update(2);
    CHECK(root.value + child.value == 4);
}

TEST_CASE("a move in the position of a request") {
    Program p;
    CHECK(p.base.doMove(L"0:1:0:0:8:8:3:1:0:_:f2-f3,e7-e5,g2-g4", L"d8-h4") == move_WIN);
    CHECK(p.base.doMove(L"0:1:0:0:8:8:3:1:0:_:", L"d8-h4") == move_INVALID);
    CHECK(p.base.doMove(L"0:9999:0:0:8:8:3:1:0:_:", L"e2-e4") == move_ERR);
}
