#include "core/testgame.h"

#include <doctest/doctest.h>

#include <numeric>

namespace {

// The row 5 of a 15 x 15 board from column 0; "*" is the cell that is asked, "x" and "o" are stones.
struct Row : Table {
    CELL* cell = nullptr;

    explicit Row(std::string const& text)
        : Table(square(15, 15)) {
        for (int col = 0; col < int(text.size()); ++col) {
            if (text[col] == '*') cell = &at(5, col);
            if (text[col] == 'x') put(5, col, STONE_X);
            if (text[col] == 'o') put(5, col, STONE_O);
        }
    }
};

} // namespace

TEST_CASE("Rows through a cell get their pattern codes") {
    MoveRowPos table[43];
    for (int i = 0; i < 43; ++i) table[i].attack = i;
    struct {
        char const* row;
        int code, longest;
        bool active;
    } const rows[] = {
        {"...xx*xx...", 41, 5, false}, // five
        {"..xxx*xx...", 1, 6, false},  // six
        {"...xx*x....", 26, 4, true},  // open four
        {"..oxx*x....", 5, 4, true},   // one end closed
        {"..oxx*xo...", 0, 4, false},  // both closed
        {"...x.*xx...", 27, 3, true},  // a hole in it
        {"..oxx.*xo..", 25, 2, true},  // which is all that it needs
        {"..x.x*x.x..", 22, 3, true},  // two fours in one line
        {"..xx.*xx...", 0, 3, false},  // would be six
        {"...xx*.....", 13, 3, true},  // open three
        {".o.x.*x.o..", 12, 2, true},  // a broken one needs no more room
        {"...x.*x....", 12, 2, true},  {"....*......", 0, 1, false},
    };
    for (auto const& [text, code, longest, active] : rows) {
        CAPTURE(text);
        Row row(text);
        CHECK(row.cell->checkCell(STONE_X, 5, table, MOVE_ROW_TYPE(1)) == longest);
        CHECK(row.cell->m_rowType[STONE_X] == code);
        CHECK(row.cell->m_isActive[STONE_X] == active);
    }
    Row threatened("...xx*xx...");
    threatened.at(5, 3).m_capturable[STONE_X] = 1;
    CHECK(threatened.cell->checkCell(STONE_X, 5, table, MOVE_ROW_TYPE(1)) == 5);
    CHECK(threatened.cell->m_rowType[STONE_X] == 8);

    Row cross("...xx*.....");
    cross.put(4, 5, STONE_X);
    cross.put(6, 5, STONE_X);
    cross.cell->checkCell(STONE_X, 5, table, MOVE_ROW_TYPE(1));
    CHECK(cross.cell->m_rowType[STONE_X] == 19); // two open threes
}

TEST_CASE("Enclosed stones are counted") {
    struct {
        char const* row;
        int most, captures, threats;
    } const rows[] = {{"*oox.", 2, 2, 0}, {"*oo..", 2, 0, 2}, {"*ooox", 2, 0, 0},
                      {"*ooox", 3, 3, 0}, {"*ox..", 2, 0, 0}, {"*o.ox", 2, 0, 0}};
    for (auto const& [text, most, captures, threats] : rows) {
        CAPTURE(text);
        Row row(text);
        CHECK(row.cell->checkCaptures(STONE_X, 2, most, true) == captures);
        CHECK(row.cell->m_captureThreats[STONE_X] == threats);
        CHECK(row.at(5, 1).m_capturable[STONE_O] == (captures > 0));
        CHECK(row.cell->isMoveToCapture(STONE_X) ==
              (std::string(text).find("ox") == std::string(text).rfind('x') - 1 &&
               std::string(text).find('.') > 2));
    }
    Row gap("*o.ox");
    gap.cell->checkCaptures(STONE_X, 2, 2, true);
    CHECK(gap.at(5, 2).m_capturable[STONE_O] == 0);
}

TEST_CASE("A cell knows its surroundings") {
    Table table(square(8, 8));
    CELL& cell = table.at(3, 3);
    table.put(3, 4, STONE_X);
    table.put(2, 2, STONE_O);
    table.put(4, 3, STONE_BLOCKED);
    int jumps = 0;
    CHECK(cell.calculateFreeClosedCells(false, false, jumps) == 5);
    CHECK(jumps == 5);
    cell.calculateFreeClosedCells(true, true, jumps);
    CHECK(jumps == 8);
    CHECK(cell.countFreeCells(2) == 2);
    CHECK(cell.m_freeNeighbours == 2);
    CHECK(cell.countQueenMoves() == 3 + 3 + 3 + 3 + 4);
    CHECK(cell.size(&table.at(5, 1), 1) == 4);
    CHECK(cell.size(&table.at(4, 0), 0) == 3);
    CHECK(cell.isHorseMove(&table.at(6, 4)));
    CHECK_FALSE(cell.isHorseMove(&table.at(5, 5)));
    for (int d = 0; d < 8; ++d) CHECK(cell.getDirectionTo(cell.m_neighbours[d]->m_neighbours[d]) == d);
    CHECK(cell.getDirectionTo(&table.at(0, 1)) == -1);
}
