#include "base/messages.h"
#include "core/testgame.h"

#include <doctest/doctest.h>


static int countLinks(CELL const& cell) {
    return int(std::count_if(cell.m_neighbours.begin(), cell.m_neighbours.end(), [](auto* c) { return c; }));
}

TEST_CASE("Every shape of board is linked both ways") {
    GameSettings straight = square(5, 7);
    straight.dimension = 4;
    GameSettings rhombus = hexagon(0, 0);
    rhombus.rows = 4;
    rhombus.cols = 6;
    struct {
        GameSettings settings;
        int cells, cornerLinks;
    } const shapes[] = {{square(8, 8), 64, 3},    {square(24, 24), 576, 3}, {square(10, 9), 90, 3},
                        {straight, 35, 3},        {hexagon(5, 9), 61, 3},   {hexagon(6, 11), 91, 3},
                        {hexagon(7, 13), 127, 3}, {rhombus, 24, 2}};
    for (auto const& shape : shapes) {
        Table table(shape.settings);
        BaseBoard& board = table.board;
        CHECK(board.m_cellCount == shape.cells);
        CHECK(table.game.m_iTotalCells == shape.cells);
        CHECK(countLinks(board.m_cells[0]) == shape.cornerLinks);
        CHECK(board.checkMe());
        bool const hex = board.m_dimension == 6;
        for (CELL const& cell : board.cells()) {
            CHECK(board.indexAt(cell.m_row, cell.m_col) == cell.m_index);
            for (int d = 0; d < (hex ? 6 : 8); ++d)
                if (CELL const* const next = cell.m_neighbours[d])
                    CHECK(next->m_neighbours[hex ? (d + 3) % 6 : d ^ 1] == &cell);
        }
    }
}

TEST_CASE("A hexagon's inner cells have six neighbours, and its rows grow and shrink") {
    Table table(hexagon(5, 9));
    int const lengths[] = {5, 6, 7, 8, 9, 8, 7, 6, 5};
    REQUIRE(table.board.rowCount() == 9);
    for (int row = 0; row < 9; ++row) CHECK(int(table.board.row(row).size()) == lengths[row]);
    for (int row = 1; row < 8; ++row)
        for (CELL const& cell : table.board.row(row).subspan(1, lengths[row] - 2))
            CHECK(countLinks(cell) == 6);
    CELL const &middle = table.board.m_cells[30], &twoRowsAbove = table.board.m_cells[14];
    CHECK(twoRowsAbove.m_layoutCol == middle.m_layoutCol);
    CHECK(middle.size(&twoRowsAbove, 0) == 2);
}

TEST_CASE("The next game on the same board gets an empty one with corners and a cell count") {
    Table table(square(8, 8));
    table.put(3, 3, STONE_X);
    table.at(0, 0).m_mark = 5;
    TestGame other(table.settings);
    table.engine.setGame(&other);
    table.board.initBoard();
    CHECK(table.at(3, 3).isFree());
    CHECK(table.at(0, 0).m_mark == 0);
    CHECK(other.m_iTotalCells == 64);
    CHECK(other.m_corners[2] == &table.board.m_cells[63]);
}

TEST_CASE("Changed cells come back from the stack") {
    Table table(square(8, 8));
    table.put(1, 1, STONE_X, type_KING);
    int const depth = table.board.toStack(&table.at(1, 1));
    table.put(1, 1, STONE_FREE);
    table.board.toStack(&table.at(2, 2));
    table.put(2, 2, STONE_O);
    table.board.fromStack(depth + 1);
    CHECK(table.at(2, 2).m_stone == STONE_O);
    table.board.fromStack(0);
    CHECK(table.at(2, 2).isFree());
    CHECK(table.at(1, 1).m_stone == STONE_X);
    CHECK(table.at(1, 1).m_type == type_KING);
}

TEST_CASE("Blocked cells come in mirror images") {
    Table table(square(8, 8));
    CHECK(table.board.setBlockConfiguration("1"));
    CHECK(table.board.calculateTotals() == 0);
    CHECK(table.board.m_totals[STONE_BLOCKED] == 4);
    CHECK(table.at(3, 7).m_stone == STONE_BLOCKED);
    CHECK_FALSE(table.board.setBlockConfiguration("z"));
    Table hex(hexagon(5, 9));
    hex.board.setBlockConfiguration("0b2");
    hex.board.calculateTotals();
    CHECK(hex.board.m_totals[STONE_BLOCKED] == 3);
}

// ----- on the screen

static void click(Table& table, CELL& from, CELL& to, bool longPress = false) {
    table.board.onCellDown(from.m_x, from.m_y, false);
    if (longPress) table.board.m_pressTime -= std::chrono::seconds(3);
    table.board.onCellUp(to.m_x, to.m_y);
}

static void click(Table& table, int row, int col) { click(table, table.at(row, col), table.at(row, col)); }

TEST_CASE("Every cell lies on the drawing area and is found under its centre") {
    for (GameSettings const& settings :
         {square(8, 8), square(19, 19), square(10, 9), hexagon(5, 9), hexagon(6, 11), hexagon(7, 13)})
        for (auto const& [width, height] : {std::pair(399, 800), std::pair(1200, 700)})
            for (bool const fromTop : {false, true}) {
                Table table(settings);
                table.board.setSizes(width, height);
                table.board.setRowStartFromTop(fromTop);
                int const reach = table.board.m_layout.m_cellWidth / 2;
                for (CELL& cell : table.board.cells()) {
                    CHECK(cell.m_x - reach >= 0);
                    CHECK(cell.m_y - reach >= 0);
                    CHECK(cell.m_x + reach <= width);
                    CHECK(cell.m_y + reach <= height);
                    CHECK(table.board.findCell(cell.m_x, cell.m_y) == &cell);
                }
            }
}

TEST_CASE("Clicks and drags play moves") {
    GameSettings settings = square(8, 8);
    SUBCASE("a stone is placed by a second click or a long one") {
        Table table(settings);
        table.board.setSizes(500, 500);
        table.game.m_legal = {{-1, 19}, {-1, 36}};
        table.game.onSelectCell(nullptr, STONE_X);
        click(table, 2, 3);
        CHECK(table.game.m_played.empty());
        click(table, 2, 3);
        click(table, table.at(4, 4), table.at(4, 4), true);
        CHECK(table.game.m_played == std::vector<XMove>{{-1, 19}, {-1, 36}});
    }
    SUBCASE("a piece is picked, then its target twice") {
        settings.moveKind = kind_MOVE;
        Table table(settings);
        table.board.setSizes(500, 500);
        table.put(1, 4, STONE_X);
        table.game.m_legal = {{12, 28}};
        click(table, 3, 4);
        CHECK(table.board.m_promptCode == msg_SELECT_YOUR_STONE);
        click(table, 1, 4);
        click(table, 5, 5);
        CHECK(table.board.m_promptCode == msg_CELL_IS_NOT_AVAILABLE);
        click(table, 3, 4);
        CHECK(table.game.m_played.empty());
        click(table, 3, 4);
        CHECK(table.game.m_played == std::vector<XMove>{{12, 28}});
    }
    SUBCASE("or dragged") {
        settings.moveKind = kind_MOVE;
        Table table(settings);
        table.board.setSizes(500, 500);
        table.put(1, 4, STONE_X);
        table.game.m_legal = {{12, 28}};
        click(table, table.at(1, 4), table.at(2, 4));
        CHECK(table.game.m_played.empty());
        click(table, table.at(1, 4), table.at(3, 4));
        CHECK(table.game.m_played == std::vector<XMove>{{12, 28}});
    }
    SUBCASE("and seen while it is dragged") {
        settings.moveKind = kind_MOVE;
        Table table(settings);
        table.board.setSizes(500, 500);
        table.put(1, 4, STONE_X);
        table.game.m_legal = {{12, 28}};
        CELL &from = table.at(1, 4), &to = table.at(3, 4);
        auto const carry = [&] {
            table.board.onCellDown(from.m_x, from.m_y, false);
            CHECK(table.board.m_pSelectedFrom == &from); // its targets are marked
            CHECK(to.m_available == available_YES);
            CHECK(table.board.onCellMove(to.m_x, to.m_y));
        };
        carry();
        table.board.putBack();
        CHECK_FALSE(table.board.m_pSelectedFrom);
        CHECK_FALSE(table.board.onCellUp(to.m_x, to.m_y));
        CHECK(table.game.m_played.empty());

        table.engine.m_animate = true;
        carry();
        CHECK(table.board.onCellUp(to.m_x, to.m_y));
        CHECK(table.game.m_played == std::vector<XMove>{{12, 28}});
        CHECK(to.m_animation == anim_NONE); // it lies there already
    }
    SUBCASE("but not while the computer thinks, nor by a press from that time") {
        Table table(settings);
        table.board.setSizes(500, 500);
        click(table, 2, 3);
        CELL const& cell = table.at(2, 3);
        table.engine.m_busy = true;
        table.board.onCellDown(cell.m_x, cell.m_y, false);
        table.engine.m_busy = false;
        CHECK_FALSE(table.board.onCellUp(cell.m_x, cell.m_y));
        CHECK(table.game.m_played.empty());
    }
}

TEST_CASE("A swipe over the edge turns the board") {
    Table table(square(8, 8));
    table.board.setSizes(800, 500);
    bool const before = table.board.m_rowsFromTop;
    table.board.onCellDown(2, 100, false);
    table.board.onCellUp(2, 400);
    CHECK(table.board.m_rowsFromTop != before);
}

TEST_CASE("Seen from the other side a board of lines is mirrored, any other turned") {
    for (auto const& [kind, isTurned] : {std::pair{field_CHECKERED, true}, {field_LINES, false}}) {
        GameSettings settings = square(8, 8);
        settings.boardKind = kind;
        Table table(settings);
        table.board.setSizes(500, 500);
        CELL const &corner = table.at(0, 0), &beside = table.at(0, 7);
        table.board.setRowStartFromTop(false);
        int const x = corner.m_x, y = corner.m_y;
        table.board.setRowStartFromTop(true);
        CHECK(corner.m_y != y);
        CHECK((isTurned ? beside : corner).m_x == x);
    }
    Table table(hexagon(5, 9));
    table.board.setSizes(500, 500);
    CELL const &first = table.board.cells().front(), &last = table.board.cells().back();
    table.board.setRowStartFromTop(false);
    int const x = last.m_x, y = last.m_y;
    table.board.setRowStartFromTop(true);
    CHECK(std::abs(first.m_x - x) <= 1);
    CHECK(std::abs(first.m_y - y) <= 1);
}

TEST_CASE("Columns of the rows beside the board end at the ninth") {
    Table table(square(9, 9));
    table.board.m_footerRect = {100, 190, 10, 20};
    CHECK(table.board.findFooterRowValue(100, 10) == 0);
    CHECK(table.board.findFooterRowValue(190, 20) == 8);
    CHECK(table.board.findFooterRowValue(191, 20) == -1);
}

TEST_CASE("A position is set up by clicks, and the game may refuse it") {
    GameSettings settings = square(8, 8);
    settings.maxType = type_KING;
    Table table(settings);
    table.board.setSizes(500, 500);
    table.board.setSetupMode(setup_EDITING);
    click(table, 0, 0);
    CHECK(table.at(0, 0).m_stone == STONE_X);
    click(table, 0, 0);
    CHECK(table.at(0, 0).m_type == type_KING);
    click(table, 0, 0);
    CHECK(table.at(0, 0).m_stone == STONE_O);
    click(table, table.at(0, 0), table.at(1, 0));
    CHECK(table.at(0, 0).isFree());

    table.game.m_acceptsSetup = false;
    CHECK_FALSE(table.board.setSetupMode(setup_OFF));
    CHECK(table.board.m_setupState == setup_EDITING);
    CHECK(table.board.m_promptCode == msg_INVALID_SETUP);
    table.game.m_acceptsSetup = true;
    table.board.m_setupSide = STONE_O;
    CHECK(table.board.setSetupMode(setup_PLAYED));
    CHECK(table.engine.m_sideToMove == STONE_O);
    table.game.m_legal = {{-1, 5}};
    REQUIRE(table.engine.doMove(mtype_PERMANENT, table.board.cell(5), nullptr) == move_OK);
    CHECK(table.board.sideToMove() == STONE_X); // the set-up's side has moved
}
