// Every preference is applied again and again while two computers play (run under the thread sanitizer).
#include "app/dialogs/dialogs.h"
#include "threadrunner.h"

// Debian's Qt isn't built for the sanitizer, which can't see how it guards its own threads. So only the
// search runs beside the window, on a thread that the sanitizer knows, and what happens inside Qt is let
// pass.
extern "C" char const* __tsan_default_options() { return "ignore_noninstrumented_modules=1"; }

TEST_CASE("the preferences leave the position to the search") {
    Dialogs d;
    Speech::makeVoice = [&d] {
        auto* const voice = new RecordingVoice(d.speech);
        voice->setParent(d.window.get()); // which keeps it on the window's thread
        return voice;
    };
    ThreadRunner runner;
    d.engine.m_pRunner = &runner;
    int whileThinking = 0;
    for (wchar_t const* const game : {L"Chess", L"Breakthrough"}) {
        REQUIRE(d.base.setGameForName(game));
        d.settle();
        d.beginMatch(2, 3);
        d.engine.m_bookAllowed = false;
        d.choose("Preference");
        for (int round = 0; round < 24; ++round) {
            Dialogs::waitFor([&] { return d.engine.m_busy || !d.engine.isMatch(); });
            whileThinking += d.engine.m_busy;
            for (QAbstractButton* const button : d.preferences().findChildren<QAbstractButton*>())
                if (button->objectName().startsWith("chk") ||
                    button->objectName().endsWith(round % 2 ? "Yes" : "No"))
                    button->click();
            d.pick("lstColorScheme", round % g_styles.size());
            d.press("cmdApply");
            if (round % 3 == 0) Dialogs::waitFor([&] { return runner.poll() || !d.engine.m_busy; });
        }
        d.press("cmdOK");
        d.choose("Cancel,");
    }
    CHECK(whileThinking > 0);
    d.engine.interrupt();
    d.engine.m_pRunner = nullptr;
}
