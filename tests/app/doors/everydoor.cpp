// On an empty account, for one game of each group: every command of the window does something, every window
// that it opens closes by Escape, and Qt has nothing to complain about.
// NUVIK_DOORS=FOLDER leaves a picture of each window there; NUVIK_SCHEME=6 takes them at night.
#include "app/dialogs/dialogs.h"
#include "app/window/actions.h"
#include "wide.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QLabel>
#include <QTextBrowser>
#include <QTimer>

#include <set>

namespace {

QStringList warnings;

void noteWarning(QtMsgType type, QMessageLogContext const&, QString const& text) {
    bool const isOfTheTestsScreen =
        text.startsWith("This plugin does not support") || text.contains("XDG_RUNTIME_DIR");
    if (type != QtDebugMsg && type != QtInfoMsg && !isOfTheTestsScreen) warnings << text;
}

struct Doors : Dialogs {
    Doors() {
        selectStyle(qEnvironmentVariableIntValue("NUVIK_SCHEME"));
        QSettings settings(QString::fromStdWString(program.getResourceFile(L"qnuvik.ini")),
                           QSettings::IniFormat);
        settings.setValue("FICS/Address", "127.0.0.1");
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
        qInstallMessageHandler(qtsOwn);
    }

    void leave(QWidget& other) {
        ++opened;
        QString const folder = qEnvironmentVariable("NUVIK_DOORS");
        if (!folder.isEmpty()) other.grab().save(folder + '/' + other.windowTitle().remove('/') + ".png");
        CAPTURE(other.windowTitle().toStdString());
        CHECK_FALSE(other.windowTitle().isEmpty());
        QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        QPointer const alive(&other);
        QApplication::sendEvent(&other, &escape);
        CHECK_FALSE((alive && alive->isVisible()));
        if (alive) alive->close();
    }

    // Two people have made three moves and taken one back.
    void beginInMidGame(BaseGame& game) {
        window->cancel();
        base.setGame(&game);
        base.onCommand(msg_YOU_PARTNER);
        game.setLevel(0);
        engine.startNewGame();
        game.takesClick();
        std::vector<XMove> moves(MAX_MOVES);
        for (int i = 0; i < 3 && !game.m_isEnded && game.legalMoves(moves.data(), engine.m_sideToMove) > 0;
             ++i)
            engine.doMove(mtype_PERMANENT, base.m_pBoard->cell(moves[0].to),
                          base.m_pBoard->cell(moves[0].from));
        engine.back(false, 1);
        base.setMode(mode_PLAY);
        QApplication::clipboard()->clear();
        window->showNote({}, 0);
        window->refresh();
        settle();
    }

    // All that a person could notice in the main window.
    QString look() const {
        BaseBoard const& board = *base.m_pBoard;
        QStringList seen{QString::fromStdWString(board.saveToString(engine.m_sideToMove)),
                         QApplication::clipboard()->text()};
        for (int const number :
             {opened, int(base.m_mode), engine.m_moveNumber, engine.m_historyLength, int(engine.m_busy),
              board.m_highlightTo, int(base.m_pGame->m_isEnded), int(MyMenuP::isTextPage())})
            seen << QString::number(number);
        for (QAction const* action : window->actions()) seen << QString::number(action->isChecked());
        for (QLabel const* label : window->findChildren<QLabel*>())
            if (label->isVisible() && !label->text().contains(QRegularExpression("\\d:\\d\\d")))
                seen << label->text();
        return seen.join('|');
    }

    void knock(QAction& action) {
        QString const before = look();
        action.trigger();
        bool const answered = look() != before;
        waitFor([&] { return !engine.m_busy; });
        for (QWidget* const other : QApplication::topLevelWidgets())
            if (other != window.get() && other->isVisible()) leave(*other);
        CHECK((answered || look() != before));
        if (action.isCheckable()) action.trigger();
    }

    QtMessageHandler const qtsOwn = qInstallMessageHandler(noteWarning);
    QTextBrowser browser; // takes the pages that would be opened
    QTimer inQuestions;
    int opened = 0;
};

// Those of the menus and of the usual tool bar. The other bars come with a page or with set-up.
std::set<Control> placedControls() {
    std::set<Control> placed;
    for (MenuRow const& menu : menuRows()) placed.insert(menu.items.begin(), menu.items.end());
    for (BarRow const& bar : barRows())
        if (bar.control == control_FILE_BAR) placed.insert(bar.items.begin(), bar.items.end());
    placed.erase(control_EXIT); // the tests of keeping end the real program
    return placed;
}

} // namespace

TEST_CASE_FIXTURE(Doors, "every door opens") {
    std::set<GAME_GROUP> groups;
    std::set<Control> const placed = placedControls();
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        if (!groups.insert(game->m_gameGroup).second && !game->m_isPuzzle && !game->searchesItself())
            continue;
        CAPTURE(game->m_displayName);
        beginInMidGame(*game);
        for (ActionRow const& row : actionRows()) {
            if (!placed.contains(row.control)) continue;
            std::string const text = row.text;
            CAPTURE(text);
            QAction& action = command(row.text);
            if (!action.isEnabled() || !action.isVisible()) continue;
            knock(action);
            CHECK(std::exchange(warnings, {}).join('\n').toStdString() == "");
            beginInMidGame(*game);
        }
    }
}

TEST_CASE_FIXTURE(Dialogs, "the New Game menu starts every game") {
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        CAPTURE(game->m_displayName);
        auto const entries = window->findChildren<QAction*>();
        auto const startsIt = [&](QAction* entry) {
            bool const isNamed = entry->text().toStdWString() == game->m_displayName && !entry->menu();
            if (isNamed) entry->trigger();
            return isNamed && base.m_pGame == game && !entry->icon().pixmap(32).isNull();
        };
        CHECK(std::ranges::any_of(entries, startsIt));
    }
}
