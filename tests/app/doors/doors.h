// The real window on an empty account. Every window that opens is looked at, has its buttons pressed and must
// close by Escape; Qt may have nothing to complain about.
// NUVIK_DOORS=FOLDER leaves a picture of each window there; NUVIK_SCHEME=6 takes them at night.
#pragma once
#include "app/dialogs/dialogs.h"
#include "app/reading/helppage.h"
#include "app/widgets/prompt.h"
#include "app/window/actions.h"
#include "app/withdatabase.h"
#include "wide.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QDir>
#include <QLabel>
#include <QTableView>
#include <QTextBrowser>
#include <QTimer>
#include <QToolButton>

#include <set>

inline QStringList warnings;

inline void noteWarning(QtMsgType type, QMessageLogContext const&, QString const& text) {
    bool const isOfTheTestsScreen =
        text.startsWith("This plugin does not support") || text.contains("XDG_RUNTIME_DIR");
    if (type != QtDebugMsg && type != QtInfoMsg && !isOfTheTestsScreen) warnings << text;
}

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

struct Doors : Dialogs, WithDatabase {
    Doors() {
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

    // The first of each group, and all that are puzzles or have a search of their own.
    static std::vector<BaseGame*> someGames() {
        std::set<GAME_GROUP> groups;
        std::vector<BaseGame*> games;
        for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames))
            if (groups.insert(game->m_gameGroup).second || game->m_isPuzzle || game->searchesItself())
                games.push_back(game);
        return games;
    }

    void inspect(QWidget& other) {
        QString const kind = QString(typeid(other).name()).remove(QRegularExpression("^\\d+"));
        QString const name = kind + ' ' + other.windowTitle().remove('/');
        if (!inspected.insert(kind.startsWith('Q') ? name : kind).second) return;
        CAPTURE(name.toStdString());
        CHECK_FALSE(other.windowTitle().isEmpty());
        CHECK_MESSAGE((kind.startsWith('Q') || described.contains(kind)),
                      "Product Info has no section for it");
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
            engine.doMove(mtype_PERMANENT, base.m_pBoard->cell(moves[0].to),
                          base.m_pBoard->cell(moves[0].from));
        engine.back(false, 1);
        base.setMode(mode_PLAY);
        QApplication::clipboard()->clear();
        window->showNote({}, 0);
        window->setPrompt({});
        window->refresh();
    }

    // All that a person could notice in the main window.
    QString look() const {
        BaseBoard const& board = *base.m_pBoard;
        QStringList seen{QString::fromStdWString(board.saveToString(engine.m_sideToMove)),
                         QApplication::clipboard()->text(), window->windowTitle(),
                         boardWidget.prompt().text()};
        for (int const number :
             {opened, int(base.m_mode), engine.m_moveNumber, engine.m_historyLength, int(engine.m_busy),
              board.m_highlightTo, int(board.m_setupState), int(board.m_setupSide),
              int(base.m_pGame->m_isEnded), int(MyMenuP::isTextPage())})
            seen << QString::number(number);
        for (QAction const* action : window->actions()) seen << QString::number(action->isChecked());
        for (QLabel const* label : window->findChildren<QLabel*>())
            if (label->isVisible() && !label->text().contains(QRegularExpression("\\d:\\d\\d")))
                seen << label->text();
        return seen.join('|');
    }

    // Does it, waits for the computer and closes what has opened. Was there anything to notice?
    bool isAnswered(std::function<void()> const& deed) {
        QString const before = look();
        deed();
        bool const atOnce = look() != before;
        waitFor([&] { return !engine.m_busy; });
        leaveAll();
        CHECK(std::exchange(warnings, {}).join('\n').toStdString() == "");
        return atOnce || look() != before;
    }

    WidgetBoard& boardWidget = *window->findChild<WidgetBoard*>();
    QStringList const described = describedWindows();
    std::set<QString> inspected;
    std::set<QWidget*> visiting; // their buttons are being pressed
    QtMessageHandler const qtsOwn = qInstallMessageHandler(noteWarning);
    QTextBrowser browser; // takes the pages that would be opened
    QTimer inQuestions;
    int opened = 0;
};
