#include "app/window/helpcommands.h"

#include "app/reading/webbrowser.h"
#include "app/start/qtext.h"
#include "app/window/actions.h"
#include "app/window/mainwindow.h"
#include "core/play/xbase.h"

namespace {

std::vector<HelpCommand> helpCommands() {
    std::vector<HelpCommand> commands;
    for (ActionRow const& row : actionRows()) {
        QKeySequence const key = row.key.text ? QKeySequence(row.key.text) : QKeySequence(row.key.standard);
        QString const name = QString(row.text).remove('&').remove(',');
        commands.push_back({QString("%1.png").arg(row.icon), name, key.toString(QKeySequence::NativeText),
                            name == row.tip ? "" : row.tip});
    }
    return commands;
}

MyWebBrowser& browser(MainWindow& main) {
    auto& window = main.windows().get<MyWebBrowser>();
    window.view().m_commands = helpCommands();
    return window;
}

} // namespace

void showGameHelp(MainWindow& main) {
    BaseGame const& game = *XBase::me()->m_pGame;
    browser(main).start(HelpPage::addressOf(game), text(game.m_displayName));
}

void showProductInfo(MainWindow& main) {
    browser(main).start(HelpPage::addressOf(L"prodinfo"), "Product Information");
}

void showHelp(MainWindow& main, QString const& address) {
    MyWebBrowser& window = browser(main);
    window.start(address, window.windowTitle());
}
