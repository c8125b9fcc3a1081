// What is applied in the preferences of the real program, after a kill and where it can't be written.
#include "copy.h"

#include <QDir>

TEST_CASE_FIXTURE(Home, "every preference that was applied outlives a kill") {
    {
        Copy copy(*this);
        copy.tell("action Preference");
        REQUIRE(copy.comesToShow("choices", "lstVoices"));
        copy.tell("click chkSpeach rdSoundYes rdAnimationNo rdShowMoveTimeYes lstColorScheme=2 lstVoices=1 "
                  "chkShowMoves chkViewGameTime chkViewSummary chkShowControls cmdApply");
        REQUIRE(
            eventually([&] { return read("resource/qnuvik.ini").contains("Ben"); })); // it is written last
    }
    Copy next(*this);
    next.tell("answer No");
    next.tell("action Preference");
    REQUIRE(next.comesToShow("choices", "lstVoices"));
    CHECK(next.shows("choices") ==
          "chkSpeach lstColorScheme=2 lstVoices=1 rdAnimationNo rdShowMoveTimeYes rdSoundYes");
}

TEST_CASE_FIXTURE(Home, "a preference that can't be written holds for this run, and a note says so") {
    REQUIRE(QDir().mkpath(path("resource/qnuvik.ini"))); // which not even the administrator can write
    Copy copy(*this);
    copy.tell("action Preference");
    REQUIRE(copy.comesToShow("choices", "chkShowMoves"));
    copy.tell("click chkShowMoves cmdOK");
    CHECK(copy.comesToShow("note", "settings can't be kept"));
    copy.tell("action Preference");
    REQUIRE(copy.comesToShow("choices", "chkShowControls"));
    CHECK(copy.shows("choices").find("chkShowMoves") == std::string::npos);
}
