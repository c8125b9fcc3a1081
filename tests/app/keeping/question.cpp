// The question after a crash harms neither of the two games between which it lets the person choose.
#include "copy.h"

TEST_CASE_FIXTURE(Home, "nothing moves and nothing is written before the answer") {
    {
        Copy first(*this);
        first.tell("game Breakthrough");
        CHECK(first.exit());
    }
    sql("update tblDFGame set moves = 'a2-a3' where game_code = 208"); // the computer is to move
    {
        Copy killed(*this);
        killed.tell("action Restart");
        killed.playAlone("c2-c3,c7-c6");
        CHECK(eventually([&] { return read("log/mv.txt").contains("c7-c6"); }));
    }
    sql("update tblApplAttr set attr_value = 'computer' where attr_name = 'who_1'");
    QByteArray const game = read("log/mv.txt");
    auto const storedRows = [&] {
        sql("select 1");
        return database.getOneStrField(R"(select
            (select group_concat(game_code || coalesce(moves, '') || computer_level) from tblDFGame) ||
            (select group_concat(game_code || attr_name || attr_value) from tblGameAttr) ||
            (select group_concat(attr_name || attr_value) from tblApplAttr))");
    };
    auto const stored = storedRows();
    REQUIRE(stored);

    for (int const signal : {SIGTERM, SIGKILL}) {
        Copy asking(*this);
        CHECK(asking.comesToShow("box", "restore the last position"));
        if (signal == SIGTERM) QThread::msleep(1200); // a tick of every timer
        CHECK(asking.shows("moves") == "a2-a3");
        CHECK(asking.signal(signal) == (signal == SIGTERM));
        CHECK(read("log/mv.txt") == game);
        CHECK(storedRows() == stored);
    }

    Copy answered(*this);
    answered.tell("answer Yes");
    CHECK(answered.comesToShow("moves", "c2-c3,c7-c6"));
    CHECK(answered.shows("name") == "Man");
}
