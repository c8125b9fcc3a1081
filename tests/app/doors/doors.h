// The real window on an empty account. Every window that opens is looked at, has its buttons pressed and must
// close by Escape; Qt may have nothing to complain about; and each walk ends by "Exit", with the code 0.
// NUVIK_DOORS=FOLDER leaves a picture of each window there; NUVIK_SCHEME=6 takes them at night.
#pragma once
#include "app/chat/quotelabel.h"
#include "app/dialogs/dialogs.h"
#include "app/qtwarnings.h"
#include "app/reading/helppage.h"
#include "app/testpasswords.h"
#include "app/widgets/prompt.h"
#include "app/window/actions.h"
#include "app/withdatabase.h"
#include "base/messages.h"
#include "engines/catalogue.h"
#include "testserver.h"
#include "wide.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QDir>
#include <QLabel>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QTableView>
#include <QTextBrowser>
#include <QTimer>
#include <QToolBar>
#include <QToolButton>

#include <set>

// A section of "Product Info" begins with a comment that names the classes of its windows.
inline QStringList describedWindows() {
    QStringList names;
    for (QFileInfo const& section : QDir(HelpPage::s_folder + "/windows").entryInfoList(QDir::Files)) {
        QFile file(section.filePath());
        REQUIRE(file.open(QIODevice::ReadOnly));
        names << QString(file.readLine()).section("<!--", 1).section("-->", 0, 0).simplified().split(' ');
    }
    return names;
}

// The commands that a menu or a bar holds, with those of the menus below it.
inline QList<QAction*> commandsOf(QWidget const& holder) {
    QList<QAction*> commands;
    for (QAction* const action : holder.actions()) {
        if (action->menu())
            commands += commandsOf(*action->menu());
        else if (!action->text().isEmpty())
            commands += action;
    }
    return commands;
}

struct Doors : NoQtWarnings, Dialogs, WithDatabase {
    Doors() {
        QSettings settings(QString::fromStdWString(program.getResourceFile(L"qnuvik.ini")),
                           QSettings::IniFormat);
        settings.setValue("FICS/Address", "127.0.0.1");
        settings.setValue("FICS/Port", server.host().port);
        nuvik::loadEngineCatalogue();
        engine.m_nodeLimit = 300; // that it answers is enough
        // Without an address these commands are hidden.
        program.m_webHome = program.m_webSite = L"http://127.0.0.1";
        program.m_addresses.android = "http://127.0.0.1";
        program.m_addresses.versionFile = "qrc:/missing";
        for (char const* scheme : {"http", "https"})
            QDesktopServices::setUrlHandler(scheme, &browser, "anchorClicked");
        QObject::connect(&browser, &QTextBrowser::anchorClicked, [this] { ++opened; });
        // A question runs its own event loop: it is left from there.
        QObject::connect(&inQuestions, &QTimer::timeout, [this] {
            if (QWidget* const question = QApplication::activeModalWidget()) leave(*question);
        });
        inQuestions.start(1);
    }
    ~Doors() {
        for (char const* scheme : {"http", "https"}) QDesktopServices::unsetUrlHandler(scheme);
        leaveByExit();
        for (BaseGame* const game : allGames()) game->m_pExternalEngine = nullptr;
        ExternalEngine::all.clear();
    }

    void leaveByExit() {
        QTimer patience;
        patience.callOnTimeout([] { QApplication::exit(EXIT_FAILURE); });
        patience.start(std::chrono::minutes(2));
        int const before = opened;
        QTimer::singleShot(0, &command("&Exit"), &QAction::trigger);
        CHECK(QApplication::exec() == 0);
        CHECK(window->isHidden());
        CHECK_MESSAGE(opened == before, "a box has told of a failure");
    }

    static std::span<BaseGame*> allGames() { return {BaseGame::m_pGames, size_t(BaseGame::m_totalGames)}; }

    // The first of each group, and all that bring something of their own to the window.
    static std::vector<BaseGame*> someGames() {
        std::set<GAME_GROUP> groups;
        std::vector<BaseGame*> games;
        for (BaseGame* const game : allGames())
            if (groups.insert(game->m_gameGroup).second || game->m_isPuzzle || game->searchesItself() ||
                game->m_useExternalEngine)
                games.push_back(game);
        return games;
    }

    void inspect(QWidget& other) {
        QString const kind = QString(typeid(other).name()).remove(QRegularExpression("^\\d+"));
        QString const name = kind + ' ' + other.windowTitle().remove('/');
        if (!inspected.insert(kind.startsWith('Q') ? name : kind).second) return;
        CAPTURE(name.toStdString());
        CHECK_FALSE(other.windowTitle().isEmpty());
        bool const isQtsOwn = kind.startsWith('Q') || qobject_cast<QMessageBox*>(&other);
        CHECK_MESSAGE((isQtsOwn || described.contains(kind)), "Product Info has no section for it");
        if (QString const pictures = qEnvironmentVariable("NUVIK_DOORS"); !pictures.isEmpty())
            other.grab().save(pictures + '/' + name + ".png");
        if (!other.isModal()) pressButtons(other);
    }

    // They lead to the windows behind this one.
    void pressButtons(QWidget& other) {
        if (auto* const table = other.findChild<QTableView*>()) table->selectRow(0);
        for (QToolButton* const button :
             other.findChildren<QToolButton*>(QString(), Qt::FindDirectChildrenOnly)) {
            if (!button->isVisible() || button->toolTip() == "Close") continue;
            CAPTURE(button->toolTip().toStdString());
            CHECK_FALSE(button->toolTip().isEmpty());
            CHECK_FALSE(button->icon().pixmap(16).isNull());
            button->click();
            leaveAll();
            other.show();
        }
    }

    void leaveAll() {
        QList<QPointer<QWidget>> open;
        for (QWidget* const other : QApplication::topLevelWidgets())
            if (other != window.get() && other->isVisible()) open << other;
        for (QWidget* const other : open)
            if (other && other->isVisible() && !visiting.contains(other)) leave(*other);
    }

    void leave(QWidget& other) {
        ++opened;
        visiting.insert(&other);
        inspect(other);
        visiting.erase(&other);
        CAPTURE(other.windowTitle().toStdString());
        QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        QPointer const alive(&other);
        QApplication::sendEvent(&other, &escape);
        CHECK_FALSE((alive && alive->isVisible()));
        if (alive) alive->close();
    }

    // Two people have made three moves and taken one back.
    void beginInMidGame(BaseGame& game) {
        selectStyle(qEnvironmentVariableIntValue("NUVIK_SCHEME"));
        nuvik::followScheme();
        window->cancel();
        base.setGame(&game);
        base.onCommand(msg_YOU_PARTNER);
        game.setLevel(0);
        engine.startNewGame();
        game.takesClick();
        std::vector<XMove> moves(MAX_MOVES);
        for (int i = 0; i < 3 && !game.m_isEnded && game.legalMoves(moves.data(), engine.m_sideToMove) > 0;
             ++i)
            engine.doMove(mtype_PERMANENT, moves[0]);
        engine.back(false, 1);
        base.setMode(mode_PLAY);
        QApplication::clipboard()->clear();
        window->showNote({}, 0);
        window->setPrompt({});
        window->refresh();
    }

    static bool changesByItself(QLabel const& label) {
        static QRegularExpression const clock(R"(\d:\d\d)");
        return dynamic_cast<QuoteLabel const*>(&label) || label.text().contains(clock);
    }

    // All that a person could notice in the main window.
    QString look() const {
        BaseBoard const& board = *base.m_pBoard;
        QStringList seen{QString::fromStdWString(board.saveToString(engine.m_sideToMove)),
                         QApplication::clipboard()->text(), window->windowTitle(),
                         boardWidget.prompt().text()};
        for (int const number :
             {opened, sentences(), int(base.m_mode), engine.m_moveNumber, engine.m_historyLength,
              int(engine.m_busy), board.m_highlightTo, int(board.m_setupState), int(board.m_setupSide),
              int(base.m_pGame->m_isEnded), int(MyMenuP::isTextPage())})
            seen << QString::number(number);
        for (QAction const* action : window->actions()) seen << QString::number(action->isChecked());
        for (QLabel const* label : window->findChildren<QLabel*>())
            if (label->isVisible() && !changesByItself(*label)) seen << label->text();
        return seen.join('|');
    }

    // Does it, waits for the computer and closes what has opened. Was there anything to notice?
    bool isAnswered(std::function<void()> const& deed) {
        QString const before = look();
        deed();
        bool const atOnce = look() != before;
        waitFor([&] { return !engine.m_busy; });
        leaveAll();
        checkWarnings();
        return atOnce || look() != before;
    }

    // By its button, where one is shown.
    void use(QAction& action) {
        for (QToolBar const* const bar : window->findChildren<QToolBar*>())
            if (auto* const button = qobject_cast<QToolButton*>(bar->widgetForAction(&action));
                button && button->isVisible())
                return button->click();
        action.trigger();
    }

    // Two commands answer from elsewhere, and later.
    void useAndWait(QAction& action) {
        int const said = sentences(), boxes = opened;
        use(action);
        if (action.text() == "Say") waitFor([&] { return sentences() > said; });
        if (action.text() == "&Check for Updates") waitFor([&] { return opened > boxes; });
    }

    // Each of them that is offered, from the same state.
    void knockAt(QList<QAction*> const& commands, std::function<void()> const& prepare) {
        prepare();
        for (QAction* const action : commands) {
            if (!action->isEnabled() || action == &command("&Exit")) continue; // hidden ones are off, too
            std::string const text = action->text().toStdString();
            CAPTURE(text);
            CHECK(isAnswered([&] { useAndWait(*action); }));
            knocked.insert(action);
            if (action->isCheckable()) action->trigger();
            prepare();
        }
    }

    void checkAllWereOffered(QList<QAction*> const& commands) {
        for (QAction* const action : commands)
            if (action != &command("&Exit"))
                CHECK_MESSAGE(knocked.contains(action), action->text().toStdString());
    }

    QMenu& menu(QString const& title) {
        auto const menus = window->findChildren<QMenu*>();
        auto const found = std::ranges::find(menus, title, &QMenu::title);
        REQUIRE(found != menus.end());
        return **found;
    }
    QToolBar& bar(char const* name) { return *window->findChild<QToolBar*>(name); }

    // Those of the menus and of the usual tool bar, but for the games.
    QList<QAction*> usualCommands() {
        QList<QAction*> commands = commandsOf(*window->menuBar());
        for (QAction* const action : commandsOf(bar("File")))
            if (!commands.contains(action)) commands += action;
        for (QAction* const game : commandsOf(menu("&New Game"))) commands.removeOne(game);
        return commands;
    }

    int sentences() const {
        std::scoped_lock const lock(speech->mutex);
        return speech->said.size();
    }

    WidgetBoard& boardWidget = *window->findChild<WidgetBoard*>();
    QStringList const described = describedWindows();
    std::set<QString> inspected;
    std::set<QWidget*> visiting; // their buttons are being pressed
    std::set<QAction*> knocked;
    TestServer server;
    TestPasswords passwords;
    QTextBrowser browser; // takes the pages that would be opened
    QTimer inQuestions;
    int opened = 0;
};
