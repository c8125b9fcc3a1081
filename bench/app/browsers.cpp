// The lists of a file and of the archive with 100,000 games, through their windows and with their painting.
#include "app/browsers/dbdialog.h"
#include "app/browsers/gamebrowser.h"
#include "app/browsers/treemovedialog.h"
#include "base/files.h"
#include "programwithwindow.h"
#include "randompgn.h"

#include <QHeaderView>
#include <QScrollBar>
#include <QTableView>

namespace {

constexpr int GAMES = 100'000, IMPORTED = 2'000;

void click(QWidget& list, char const* tip) {
    for (auto* const button : list.findChildren<QToolButton*>())
        if (button->toolTip() == tip) button->click();
}

void measureList(GameListWindow& list, int ratingColumn) {
    QTableView& table = *list.findChild<QTableView*>();
    std::printf("%d rows\n", table.model()->rowCount());
    measureShown("  sorting by name", [&] { emit table.horizontalHeader()->sectionClicked(0); });
    measureShown("  sorting by rating", [&] { emit table.horizontalHeader()->sectionClicked(ratingColumn); });
    measureShown("  the next page",
                 [&] { table.verticalScrollBar()->triggerAction(QScrollBar::SliderPageStepAdd); });
    measureShown("  the last page", [&] { table.scrollToBottom(); });
    list.m_conditions[0].setValue(L"player 1");
    list.m_conditions[ratingColumn].setValue(L"2400");
    list.m_conditions[ratingColumn].m_oper = nuvik::oper_AT_LEAST;
    measureShown("  filtering by both", [&] { list.applyFilter(); });
    list.close();
}

// The imported games again and again, each time with another ending.
void fillArchive() {
    nuvik::OpenDB const database;
    std::string const same = "game_var_id, myGame, create_date, result, first_player, second_player, "
                             "first_pl_level, site, event, round, plyCount";
    for (int copy = 1; copy < GAMES / IMPORTED; ++copy)
        g_XDB.action("insert into tblGameArchive(moves, " + same + ") select moves || ?, " + same +
                         " from tblGameArchive where game_id <= ?",
                     {copy, IMPORTED});
}

} // namespace

int main(int argc, char** argv) {
    QApplication const application = offscreenApplication(argc, argv);
    ProgramWithWindow program;
    MainWindow& window = *program.window;
    XBase& base = program.base;
    mylb::seedRandom(1);
    base.setGameForCode(game_CHESS);
    XEngine& engine = base.m_engine;

    engine.m_animate = engine.m_notify = engine.m_handleEnd = false;
    std::wstring few, many;
    for (int i = 0; i < IMPORTED; ++i) few += randomPgn(base, i);
    for (int i = 0; i < GAMES / IMPORTED; ++i) many += few;
    engine.m_notify = engine.m_handleEnd = true;
    engine.startNewGame();
    QString const small = program.folder.filePath("few.pgn"), large = program.folder.filePath("many.pgn");
    if (!(mylb::saveText(small.toStdWString(), few) + mylb::saveText(large.toStdWString(), many)).empty())
        return 1;

    Windows& windows = window.windows();
    auto& browser = windows.get<MyGameBrowser>();
    window.loadFile(small);
    measure("importing 2,000 games", [&] {
        click(browser, "Save in database");
        measurePauses("  a pause in the import", [&] { waitWhile([&] { return browser.isImporting(); }); });
    });
    measurePauses("  a pause meanwhile",
                  [&] { measureShown("opening the file", [&] { window.loadFile(large); }); });
    measureShown("viewing it", [&] { click(browser, "View file"); });
    measureList(browser, 6);

    fillArchive();
    measureShown("opening the archive", [&] { windows.get<MyDBDialog>().start(); });
    measureList(windows.get<MyDBDialog>(), 6);
    measureShown("next moves at the start", [&] { windows.get<TreeMoveDialog>().start(); });
    for (wchar_t const* const move : {L"e2-e4", L"e7-e5", L"g1-f3", L"b8-c6"})
        measureShown("  after a move more", [&] {
            base.doMoveFromString(move, notation_AN);
            window.refresh();
        });
}
