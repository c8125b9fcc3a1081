// The preferences, through clicks and keys.
#include "app/dialogs/dialogs.h"

#include "app/window/playersbox.h"
#include "games/settings.h"

#include <QLabel>
#include <QListView>
#include <QSlider>
#include <QTableView>
#include <QToolButton>

namespace {

struct Prefs : Dialogs {
    void open() {
        choose("Preference");
        auto const& status = control<QLabel>("lblStatus");
        waitFor([&] { return !status.text().startsWith("Looking") || status.isHidden(); });
    }
    Speech& voice() { return *window->findChild<Speech*>(); }
    void store(std::initializer_list<std::pair<char const*, QVariant>> values) {
        QSettings settings(home.filePath("voice.ini"), QSettings::IniFormat);
        settings.clear();
        for (auto const& [key, value] : values) settings.setValue(key, value);
        voice().readSettings(settings);
    }
    QStringList said() {
        std::lock_guard const lock(speech->mutex);
        return speech->said;
    }
    void waitForVoice() { // it has done all that it was told
        bool answered = false;
        QObject const listener;
        QObject::connect(&voice(), &Speech::voicesFound, &listener, [&] { answered = true; });
        voice().askForVoices();
        waitFor([&] { return answered; });
    }
    QTableView& moves() { return *window->findChild<QTableView*>(); }
};

struct Case {
    char const* button; // null: "Winter" in the list
    bool (*holds)(Prefs&);
};
Case const CASES[] = {
    {"chkSpeach", [](Prefs& p) { return p.base.m_speechOn; }},
    {"rdSoundYes", [](Prefs& p) { return p.base.m_soundOn; }},
    {"rdAnimationYes", [](Prefs& p) { return p.engine.m_animate; }},
    {"rdShowMoveTimeYes",
     [](Prefs& p) { return p.moves().model()->index(0, 0).data().toString().endsWith('s'); }},
    {nullptr, [](Prefs&) { return g_curStyle == &g_winter; }},
    {"chkViewGameTime", [](Prefs& p) { return p.window->findChild<QLabel*>("clock")->isHidden(); }},
    {"chkViewSummary",
     [](Prefs& p) {
         return std::ranges::none_of(p.window->findChildren<QToolButton*>(), [](QToolButton const* button) {
             return button->toolTip() == "Clear summary" && !button->parentWidget()->isHidden();
         });
     }},
    {"chkShowMoves", [](Prefs& p) { return p.moves().isHidden() && !p.command("&Show moves").isChecked(); }},
    {"chkShowControls",
     [](Prefs& p) {
         return p.window->findChild<PlayersBox*>()->isHidden() && !p.command("Show &controls").isChecked();
     }},
};

} // namespace

TEST_CASE_FIXTURE(Prefs, "every switch holds after Apply, and only then") {
    move(L"e2", L"e4");
    for (Case const& c : CASES) {
        INFO(std::string(c.button ? c.button : "scheme"));
        auto const change = [&] {
            open();
            c.button ? press(c.button) : pick("lstColorScheme", 2);
        };
        change();
        press("cmdCancel");
        change();
        type(preferences(), Qt::Key_Escape);
        CHECK(preferences().isHidden());
        open();
        press("cmdOK");
        CHECK_FALSE(c.holds(*this));

        change();
        press("cmdApply");
        CHECK(c.holds(*this));
        press("cmdCancel");
    }
    open();
    CHECK_FALSE(control<QWidget>("chkViewSummary").isEnabled());
    press("cmdOK");
    for (Case const& c : CASES) CHECK(c.holds(*this));
}

TEST_CASE_FIXTURE(Prefs, "Check commits the voice and speaks, though speech is off") {
    open();
    pick("lstVoices", 1);
    type(control<QSlider>("sldRate"), Qt::Key_Right);
    press("cmdCheck");
    type(control<QSlider>("sldRate"), Qt::Key_Right);
    press("cmdCancel");
    waitForVoice();
    CHECK(said() == QStringList{"Check my voice and if you like it select me"});
    CHECK(speech->spokenWith == VoiceSettings{"Ben", 0.1, 1, 0});
    CHECK(voice().voice() == speech->spokenWith);
    open();
    CHECK(control<QListView>("lstVoices").currentIndex().data() == "Ben");
}

TEST_CASE_FIXTURE(Prefs, "the sliders show what holds, and OK changes no voice that wasn't touched") {
    struct {
        QVariant volume, rate;
        int volumeShown, rateShown;
    } const cases[] = {{0.29, -0.5, 29, -5}, {0.57, 0.25, 57, 2}, {0.58, -0.7, 58, -7}, {7, "fast", 100, 0}};
    for (auto const& c : cases) {
        store({{"voice_name", "Gone"}, {"voice_volume", c.volume}, {"voice_rate", c.rate}});
        open();
        CHECK_FALSE(control<QListView>("lstVoices").selectionModel()->hasSelection());
        CHECK(control<QSlider>("sldVolume").value() == c.volumeShown);
        CHECK(control<QSlider>("sldRate").value() == c.rateShown);
        press("cmdOK");
        CHECK(voice().voice() == VoiceSettings{"Gone", c.rateShown / 10.0, c.volumeShown / 100.0, 0});
    }
}

TEST_CASE_FIXTURE(Prefs, "a speech service that hangs, is missing or dies takes only the voice with it") {
    store({{"voice_name", "Ann"}, {"voice_rate", 0.25}});
    SUBCASE("it hangs, and then isn't there") {
        speech->hangs = true;
        speech->isThere = false;
        choose("Preference");
        CHECK(preferences().isVisible());
        speech->hangs = false;
    }
    SUBCASE("it dies") {
        open();
        speech->isThere = false;
        voice().speak("Hello", true);
    }
    waitFor([&] { return !preferences().findChild<QSlider*>()->isEnabled(); });
    CHECK(control<QLabel>("lblStatus").isVisible());
    press("rdShowMoveTimeYes");
    press("cmdOK");
    CHECK(base.m_showMoveTimes);
    CHECK(voice().voice() == VoiceSettings{"Ann", 0.25, 1, 0});
}

TEST_CASE_FIXTURE(Prefs, "speech that is switched off drops the texts that wait") {
    base.m_speechOn = true;
    speech->staysInSentence = true;
    env.say(L"one", false);
    env.say(L"two", false);
    open();
    press("chkSpeach");
    press("cmdOK");
    speech->staysInSentence = false;
    base.m_speechOn = true;
    env.say(L"three", false);
    waitForVoice();
    CHECK(said() == QStringList{"three"});
}

TEST_CASE_FIXTURE(Prefs, "the voice keeps up with a fast game, and says at once what it is asked to") {
    base.m_speechOn = true;
    speech->staysInSentence = true;
    for (int move = 1; move <= 20; ++move) env.say(std::to_wstring(move), false);
    QString next = "18";
    SUBCASE("it is left alone") {}
    SUBCASE("it is asked") { env.say((next = "page").toStdWString(), true); }
    waitForVoice();
    speech->staysInSentence = false;
    env.say(L"21", false);
    waitForVoice();
    CHECK(said() == QStringList{next});
}

TEST_CASE_FIXTURE(Prefs, "at the end of a game \"Say\" tells what the page shows") {
    for (auto const& [game, showsPieces] : {std::pair(settings::Isola, false), {settings::Stack4, true}}) {
        base.setGameForCode(game.code);
        engine.onEnd(move_WIN, STONE_X);
        window->grab(); // paints the page
        choose("Say");
        waitForVoice();
        CHECK(said().last().endsWith("Click to see the board again."));
        CHECK(said().last().contains("Pieces on the board") == showsPieces);
    }
}

TEST_CASE_FIXTURE(Prefs, "the computer answers when the animation is switched off while a piece slides") {
    engine.m_animate = true;
    base.m_pGame->setLevel(0);
    base.m_pBoard->m_players[STONE_O].kind = player_COMPUTER;
    open();
    press("rdAnimationNo");
    base.doMoveFromString(L"e2-e4", notation_AN);
    REQUIRE(base.m_pBoard->m_animationRunning);
    preferences().findChild<QAbstractButton*>("cmdApply")->click();
    waitFor([&] { return engine.m_moveNumber == 2; });
}
