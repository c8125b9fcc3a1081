#include "core/game/corners.h"
#include "core/play/corelog.h"
#include "core/play/moveeval.h"
#include "core/sets/celltree.h"
#include "core/testgame.h"
#include "wide.h"

using mylb::XLogger;

TEST_CASE("The log shows the core's values as text") {
    Table table(square(8, 8));
    CHECK(XLogger::out(STONE_FREE) == L"");
    CHECK(XLogger::out(STONE_BLOCKED) == L"b");
    CHECK(XLogger::out(move_ERR) == L"Err");
    CHECK(XLogger::out(MoveCode(9)) == L"");
    CHECK(XLogger::out(mtype_PERMANENT) == L"Permanent");
    CHECK(XLogger::out(type_PROMOTED_ROOK, STONE_X) == L"Black +Rook");
    CHECK(XLogger::out(type_XQ_CANNON, STONE_O) == L"White 30");
    CHECK(XLogger::out(nullptr, &table.at(1, 4), notation_AN) == L"e2");
    CHECK(XLogger::out(&table.at(1, 4), &table.at(3, 4), notation_AN) == L"e2-e4");
}

TEST_CASE("Move statistics are sorted by any column") {
    MoveEval a, b;
    a.move = L"e2-e4";
    b.move = L"e2-e4+";
    a.xWin = 7;
    a.moveId = 1;
    CHECK(a.compare(b, MoveEval::COL_MOVE, true) < 0);
    CHECK(a.compare(b, MoveEval::COL_MOVE, false) > 0);
    CHECK(a.compare(b, MoveEval::COL_xWIN, true) > 0);
    CHECK(a.compare(b, 9, false) == 0);
    b.copy(a);
    CHECK(b.xWin == 7);
    CHECK(b.moveId == 0);
}

TEST_CASE("The edges of the hexagon leave its corners along the rim") {
    Table table(hexagon(6, 11));
    MyCorner corners[6];
    REQUIRE(nuvik::setCorners(corners, table.game) == 5);
    for (MyCorner const& corner : corners)
        for (int const* edge : {corner.firstEdge, corner.secondEdge}) {
            CELL const* last = corner.corner;
            for (int i = 0; i < 5; ++i) {
                CELL const& cell = table.board.m_cells[edge[i]];
                CHECK(cell.size(last, 0) == 1);
                CHECK(std::count(cell.m_neighbours.begin(), cell.m_neighbours.end(), nullptr) > 3);
                last = &cell;
            }
        }
    Table other(square(8, 8));
    CHECK(nuvik::setCorners(corners, other.game) == 0);
}

TEST_CASE("A tree of cells uses its nodes again") {
    CELL a, b;
    CellNode root;
    CellTree tree;
    CHECK(tree.select(&root) == nullptr);
    CellNode* const first = tree.add(&a);
    tree.add(&b);
    CHECK(first->m_depth == 1);
    tree.m_pRoot = &root;
    tree.reset();
    CHECK(tree.add(&b) == first);
    CHECK(root.m_used == 1);
}
