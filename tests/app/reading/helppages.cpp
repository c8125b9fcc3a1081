// Every page of the help, in the real browser.
#include "../testwindow.h"
#include "app/qtwarnings.h"
#include "helpcheck.h"

#include <doctest/doctest.h>

TEST_CASE("every game's page is filled in, its diagrams are true, and the game in play stays as it is") {
    TestWindow w;
    w.base.setGameForName(L"chess");
    w.move(L"e2", L"e4");
    std::wstring const before = w.base.m_pBoard->saveToString(w.base.m_engine.m_sideToMove);
    auto& browser = w.window->windows().get<MyWebBrowser>();
    browser.show();

    NoQtWarnings const quiet;
    for (BaseGame** game = BaseGame::m_pGames; *game; ++game) {
        QString const written = writtenHelp(HelpPage::nameOf(**game));
        QString const name = QString::fromStdWString((*game)->m_displayName);
        CAPTURE(name.toStdString());
        REQUIRE_FALSE(written.isEmpty());
        browser.setURL(HelpPage::addressOf(**game));
        CHECK(browser.view().documentTitle() == name);
        CHECK(written.count("(/board)") >= 2);
        for (QString const& fault : faultsOfHelp(browser.view())) FAIL_CHECK(fault.toStdString());
        quiet.checkWarnings();
    }

    CHECK(w.base.m_pBoard->saveToString(w.base.m_engine.m_sideToMove) == before);
    w.move(L"e7", L"e5");
    CHECK(w.base.m_engine.m_moveNumber == 2);
}
