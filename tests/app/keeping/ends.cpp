// However the real program ends, the next start has the game.
#include "copy.h"

TEST_CASE_FIXTURE(Home, "Exit and the signals keep the whole history, the place shown and the settings") {
    {
        Copy first(*this);
        first.playAlone("e2-e4,e7-e5,g1-f3");
        CHECK(first.exit());
    }
    int shown = 3;
    for (int const signal : {SIGTERM, SIGHUP, SIGINT}) {
        Copy copy(*this);
        CHECK(copy.shows("box") == "");
        CHECK(copy.shows("length") == "3");
        CHECK(copy.shows("moves").size() == size_t(shown * 6 - 1));
        copy.command(msg_UNDO);
        copy.tell("level " + QString::number(--shown));
        CHECK(copy.signal(signal));
    }
    Copy last(*this);
    CHECK(last.shows("moves") == "");
    CHECK(last.shows("level") == "0");
    last.command(msg_TO_END);
    CHECK(last.shows("moves") == "e2-e4,e7-e5,g1-f3");
}

TEST_CASE_FIXTURE(Home, "the loss of the screen ends the program, and the game is offered") {
    {
        Copy copy(*this);
        copy.playAlone("e2-e4");
        CHECK(copy.loseScreen());
    }
    Copy next(*this);
    CHECK(next.comesToShow("box", "restore the last position"));
    next.tell("answer Yes");
    CHECK(next.comesToShow("moves", "e2-e4"));
}

TEST_CASE_FIXTURE(Home, "a kill loses no setting, and the game is offered as it was shown") {
    {
        Copy killed(*this);
        killed.tell("game Breakthrough");
        killed.playAlone("a2-a3,h7-h6");
        killed.command(msg_UNDO);
        killed.tell("level 4");
        killed.tell("action Show moves");
        CHECK(eventually(
            [&] { return number("select count(*) from tblDFGame where computer_level = 4") == 1; }));
        CHECK(eventually([&] { return read("resource/qnuvik.ini").contains("ShowMoves=0"); }));
    }
    Copy next(*this);
    next.tell("answer Yes");
    CHECK(next.comesToShow("moves", "a2-a3"));
    CHECK(next.shows("moves") == "a2-a3");
    CHECK(next.shows("length") == "2");
    CHECK(next.shows("level") == "4");
}
