// The window of the help: its links, its zoom and what it keeps.
#include "app/dialogs/dialogs.h"
#include "helpcheck.h"

#include <QScrollBar>
#include <QToolButton>

namespace {

struct Help : Dialogs {
    MyWebBrowser& browser() { return window->windows().get<MyWebBrowser>(); }
    QToolButton& button(QString const& tip) {
        auto const buttons = browser().findChildren<QToolButton*>();
        return **std::ranges::find(buttons, tip, &QToolButton::toolTip);
    }
    void follow(QString const& link) { emit browser().view().anchorClicked(link); }
    std::string shown() { return browser().view().documentTitle().toStdString(); }
};

} // namespace

TEST_CASE_FIXTURE(Help, "the help opens while the computer thinks, and links, Back and Home lead on") {
    base.setGameForName(L"Pool Giveaway");
    base.m_pGame->setLevel(base.m_pGame->levelCount() - 1);
    beginMatch(base.m_pGame->levelCount() - 1, base.m_pGame->levelCount() - 1);
    waitFor([&] { return engine.m_busy; });
    choose("&Help");
    CHECK(shown() == "Pool Giveaway");
    CHECK(faultsOfHelp(browser().view()).isEmpty());
    CHECK_FALSE(button("Back").isVisible());

    follow("poddavki.htm?game=German Giveaway");
    follow("stack4.htm");
    CHECK(browser().windowTitle() == "Stack 4");
    follow("#part5");
    CHECK(browser().view().verticalScrollBar()->value() > 0);
    button("Back").click();
    browser().view().backward(); // as its own keys do
    CHECK(shown() == "German Giveaway");
    CHECK(browser().windowTitle() == "German Giveaway");
    button("Home").click();
    CHECK(shown() == "Pool Giveaway");
    CHECK(button("Home").isVisible());
    choose("&Help");
    CHECK_FALSE(button("Home").isVisible());
}

TEST_CASE_FIXTURE(Help, "the boards follow the zoom, and the zoom is kept") {
    base.setGameForName(L"breakthrough");
    choose("&Help");
    auto const widestPicture = [&] {
        return std::ranges::max(browser().view().page().m_pictures, {}, &QPixmap::width).width();
    };
    int const usual = widestPicture();
    browser().findChild<QComboBox*>()->setCurrentText("200%");
    CHECK(browser().view().font().pointSize() == 16);
    CHECK(widestPicture() > usual * 3 / 2);
    CHECK(faultsOfHelp(browser().view()).isEmpty());

    QString const path = window->windows().mainSettingsPath();
    window->close();
    CHECK(QSettings(path, QSettings::IniFormat).value("WebBrowserZoom").toInt() == 4);
    MyWebBrowser::m_zoomValue = 0;
}

TEST_CASE_FIXTURE(Help, "the product's page names the commands and leads to every game") {
    choose("&Product Info");
    for (QString const& fault : faultsOfHelp(browser().view())) FAIL_CHECK(fault.toStdString());
    CHECK(browser().view().toPlainText().contains("Ask computer for help"));
    for (BaseGame** game = BaseGame::m_pGames; *game; ++game)
        CHECK(browser().view().page().m_html.contains(HelpPage::addressOf(**game)));
}
