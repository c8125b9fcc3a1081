// Two copies of the real program side by side.
#include "copy.h"

TEST_CASE_FIXTURE(Home, "a copy writes only what it has changed") {
    {
        Copy playing(*this), idle(*this);
        playing.playAlone("e2-e4,e7-e5");
        playing.tell("action Show moves");
        CHECK(playing.exit());
        idle.tell("level 5");
        CHECK(idle.exit());
    }
    CHECK(read("resource/qnuvik.ini").contains("ShowMoves=0"));
    Copy next(*this);
    CHECK(next.shows("box") == "");
    CHECK(next.shows("moves") == "e2-e4,e7-e5");
    CHECK(next.shows("level") == "5");
}

TEST_CASE_FIXTURE(Home, "the crash of a second copy is offered too, and No keeps the stored game") {
    for (auto const& [answer, moves] : {std::pair{"No", "d2-d4"}, {"Yes", "c2-c4"}}) {
        {
            Copy first(*this), second(*this);
            first.playAlone("d2-d4");
            second.tell("action Restart");
            second.playAlone("c2-c4");
            CHECK(eventually([&] { return read("log/mv2.txt").contains("c2-c4"); }));
            CHECK(first.exit());
            CHECK(read("log/mv.txt").contains("d2-d4"));
        }
        Copy next(*this);
        CHECK(next.comesToShow("box", "restore the last position"));
        next.tell(QString("answer ") + answer);
        CHECK(next.comesToShow("moves", moves));
        CHECK(next.exit());
    }
}
