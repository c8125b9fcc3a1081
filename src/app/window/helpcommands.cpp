#include "app/window/helpcommands.h"

#include "app/reading/webbrowser.h"
#include "app/start/openweb.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "app/web/searchbox.h"
#include "app/web/updatecheck.h"
#include "app/window/actions.h"
#include "app/window/mainwindow.h"
#include "core/play/xbase.h"

namespace {

std::vector<HelpCommand> helpCommands() {
    std::vector<HelpCommand> commands;
    QString tipBefore;
    for (ActionRow const& row : actionRows()) {
        if (!hasAddress(row.control)) continue;
        QKeySequence const key = row.key.text ? QKeySequence(row.key.text) : QKeySequence(row.key.standard);
        QString const name = QString(row.text).remove('&').remove(','), tip = row.tip;
        bool const tipSaysMore =
            std::exchange(tipBefore, tip) != tip && tip.compare(name, Qt::CaseInsensitive) != 0;
        commands.push_back({QString("%1.png").arg(row.icon), name, key.toString(QKeySequence::NativeText),
                            tipSaysMore ? tip : ""});
    }
    return commands;
}

MyWebBrowser& browser(MainWindow& main) {
    auto& window = main.windows().get<MyWebBrowser>();
    window.view().m_commands = helpCommands();
    return window;
}

} // namespace

void showGameHelp(MainWindow& main) { showHelpOf(main, *XBase::me()->m_pGame); }

void showHelpOf(MainWindow& main, BaseGame const& game) {
    browser(main).start(HelpPage::addressOf(game), text(game.m_displayName));
}

void showProductInfo(MainWindow& main) {
    browser(main).start(HelpPage::addressOf(L"prodinfo"), "Product Information");
}

void showHelp(MainWindow& main, QString const& address) {
    MyWebBrowser& window = browser(main);
    window.start(address, window.windowTitle());
}

void showArticle(MainWindow&) {
    nuvik::openWeb(program().m_addresses.article(text(XBase::me()->m_pGame->m_articleName)));
}

void searchTheWeb(MainWindow& main) {
    BaseGame const& game = *XBase::me()->m_pGame;
    main.windows().get<SearchBox>().start(
        text(game.m_searchText.empty() ? game.m_displayName : game.m_searchText));
}

void checkVersion(MainWindow& main) {
    auto* const made = main.findChild<UpdateCheck*>();
    (made ? made : new UpdateCheck(&main))->start();
}
