// The tool bars that come with a page, a menu and set-up.
#include "doors.h"

TEST_CASE_FIXTURE(Doors, "every button of the other bars does something, and so does a click in set-up") {
    auto const knockAtBar = [&](char const* name, std::function<void()> const& bringUp) {
        knockAt(commandsOf(bar(name)), [&] {
            bringUp();
            window->refresh();
            boardWidget.repaint();
            REQUIRE(bar(name).isVisible());
        });
        checkAllWereOffered(commandsOf(bar(name)));
    };
    for (BaseGame* const game : someGames()) {
        CAPTURE(game->m_displayName);
        beginInMidGame(*game);
        knockAtBar("TextMode", [&] { base.onCommand(msg_RULES); });
        knockAtBar("Cancel", [&] { window->runMenu(); });
        if (!game->m_offersSetup) continue;
        knockAtBar("SetupMode", [&] {
            beginInMidGame(*game);
            base.m_pBoard->setSetupMode(setup_EDITING);
        });
        int piece = 0;
        while (!isSide(base.m_pBoard->cell(piece)->m_stone)) ++piece;
        CHECK(isAnswered([&] { click(base.m_pBoard->cell(piece)); }));
    }
    CHECK_MESSAGE(window->findChildren<QToolBar*>().size() == 4, "a new bar has to be walked, too");
}
