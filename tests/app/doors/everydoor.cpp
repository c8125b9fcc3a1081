// Every command of the menus and the tool bars does something.
#include "doors.h"

#include "app/dialogs/input.h"
#include "app/dialogs/sokobaneditor.h"
#include "app/engines/enginemanager.h"
#include "app/server/serverwindow.h"

#include <QMenu>

namespace {

// Those of the menus and of the usual tool bar. The other bars come with a page or with set-up.
std::set<Control> placedControls() {
    std::set<Control> placed;
    for (MenuRow const& menu : menuRows()) placed.insert(menu.items.begin(), menu.items.end());
    for (BarRow const& bar : barRows())
        if (bar.control == control_FILE_BAR) placed.insert(bar.items.begin(), bar.items.end());
    return placed;
}

struct Commands : Doors {
    int sentences() const {
        std::scoped_lock const lock(speech->mutex);
        return speech->said.size();
    }

    // Each of them from the same state.
    void knockAt(std::set<Control> const& controls, std::function<void()> const& prepare) {
        prepare();
        for (ActionRow const& row : actionRows()) {
            // The tests of keeping end the real program.
            if (!controls.contains(row.control) || row.control == control_EXIT) continue;
            std::string const text = row.text;
            CAPTURE(text);
            QAction& action = command(row.text);
            if (!action.isEnabled() || !action.isVisible()) continue;
            int const said = sentences();
            bool const answered = isAnswered([&] { action.trigger(); });
            if (row.control == control_SAY)
                waitFor([&] { return sentences() > said; });
            else
                CHECK(answered);
            if (action.isCheckable()) action.trigger();
            prepare();
        }
    }

    void knockAtBar(Control control, std::function<void()> const& bringUp) {
        BarRow const& bar = *std::ranges::find(barRows(), control, &BarRow::control);
        knockAt({bar.items.begin(), bar.items.end()}, [&] {
            bringUp();
            window->refresh();
            boardWidget.repaint();
            REQUIRE(window->findChild<QWidget*>(bar.name)->isVisible());
        });
    }
};

} // namespace

TEST_CASE_FIXTURE(Commands, "every command of the menus and the tool bar does something") {
    for (BaseGame* const game : someGames()) {
        CAPTURE(game->m_displayName);
        knockAt(placedControls(), [&] { beginInMidGame(*game); });
    }
}

TEST_CASE_FIXTURE(Commands,
                  "so do the bars of a page, of a menu and of set-up, and a click on a piece there") {
    for (BaseGame* const game : someGames()) {
        CAPTURE(game->m_displayName);
        beginInMidGame(*game);
        knockAtBar(control_TEXT_BAR, [&] { base.onCommand(msg_RULES); });
        knockAtBar(control_CANCEL_BAR, [&] { window->runMenu(); });
        if (!game->m_offersSetup) continue;
        auto const setUp = [&] {
            beginInMidGame(*game);
            base.m_pBoard->setSetupMode(setup_EDITING);
        };
        knockAtBar(control_SETUP_BAR, setUp);
        int piece = 0;
        while (!isSide(base.m_pBoard->cell(piece)->m_stone)) ++piece;
        CHECK(isAnswered([&] { click(base.m_pBoard->cell(piece)); }));
    }
}

TEST_CASE_FIXTURE(Commands, "the windows that need more than a command open and close too") {
    beginInMidGame(*base.m_pGame);
    for (QMenu const* menu : window->findChildren<QMenu*>())
        if (menu->title() == "Chess Internet Servers")
            for (QAction* const server : menu->actions()) CHECK(isAnswered([&] { server->trigger(); }));
    QFile file(folder.filePath("two.pgn"));
    REQUIRE(file.open(QIODevice::WriteOnly));
    file.write("[White \"Ann\"]\n\n1. e4 e5 1-0\n\n[White \"Ben\"]\n\n1. d4 d5 0-1\n");
    file.close();
    CHECK(isAnswered([&] { window->loadFile(file.fileName()); }));
    CHECK(isAnswered([&] { window->windows().get<MyFICSDialog>().start(); }));
    CHECK(isAnswered([&] { window->windows().get<MyEngineManager>().start(); }));
    sokoban::LevelSets sets;
    CHECK(isAnswered([&] { SokobanLevelEditor(sets, window.get()).exec(); }));
    CHECK(isAnswered([&] { MyInput(window.get(), "Move's comment", {}).exec(); }));
    CHECK(isAnswered([&] { env.showCalendar(); }));
    CHECK(isAnswered([&] { env.showLog(); }));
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
