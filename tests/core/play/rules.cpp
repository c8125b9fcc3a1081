// What the core does for every game's rules.
#include "core/board/recentkeys.h"
#include "core/kinds/positiongame.h"
#include "core/testgame.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE("A wanted move is played as it is listed") {
    XMove const listed[] = {
        {1, 2, type_QUEEN}, {1, 2, type_ROOK}, {-1, 3, type_GOLD}, {-1, 3, type_LANCE}, {-1, 4}};
    struct {
        XMove wanted;
        int index;
    } const cases[] = {
        {{1, 2}, 0},   {{1, 2, type_ROOK}, 1},     {{1, 3}, -1},           {{-1, 3, type_LANCE}, 3},
        {{-1, 3}, -1}, {{-1, 3, type_SILVER}, -1}, {{-1, 4, type_KING}, 4}};
    for (auto const& [wanted, index] : cases)
        CHECK(
            (nuvik::findListed(listed, wanted) == (index < 0 ? std::nullopt : std::optional(listed[index]))));
}

TEST_CASE("A side that must move again and can't has lost") {
    struct Again : TestGame {
        using TestGame::TestGame;
        MoveCode onMove(MOVE_TYPE, CELL*, CELL*) override { return move_AGAIN; }
    };
    Table table(square(3, 3));
    Again game(table.settings);
    table.engine.setGame(&game);
    table.engine.m_handleEnd = false;
    CHECK(table.engine.doMove(mtype_PERMANENT, &table.at(0, 0), nullptr) == move_LOSE);
}

TEST_CASE("Columns go on after z") {
    Table table(square(3, 29));
    CHECK(table.at(1, 28).toString(notation_AN) == L"ac2");
    CHECK(table.board.fromString(L"aa1", notation_AN, nullptr) == 26);
    CHECK(table.board.fromString(L"ad1", notation_AN, nullptr) == -1);
}

TEST_CASE("Recent keys forget the oldest") {
    RecentKeys<3> keys;
    CHECK(keys.ago(0) == 0);
    for (uint64_t const key : {7, 5, 6, 5}) keys.add(key);
    CHECK(keys.ago(1) == 6);
    CHECK(keys.ago(3) == 0);
    CHECK(keys.count(5) == 2);
    CHECK(keys.count(7) == 0);
}
