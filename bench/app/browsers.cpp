// The lists of a file and of the archive with 100,000 games, through their windows and with their painting.
#include "app/browsers/dbdialog.h"
#include "app/browsers/gamebrowser.h"
#include "app/browsers/treemovedialog.h"
#include "app/start/qnuvik.h"
#include "app/start/startup.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/files.h"
#include "base/style.h"
#include "measure.h"
#include "randompgn.h"
#include "store/databasestore.h"

#include <QApplication>
#include <QHeaderView>
#include <QScrollBar>
#include <QTableView>
#include <QTemporaryDir>

namespace {

constexpr int GAMES = 100'000, IMPORTED = 2'000;

void shown(char const* name, std::function<void()> const& work) {
    measure(name, [&] {
        work();
        QApplication::processEvents();
    });
}

void measureList(GameListWindow& list, int ratingColumn) {
    QTableView& table = *list.findChild<QTableView*>();
    std::printf("%d rows\n", table.model()->rowCount());
    shown("  sorting by name", [&] { emit table.horizontalHeader()->sectionClicked(0); });
    shown("  sorting by rating", [&] { emit table.horizontalHeader()->sectionClicked(ratingColumn); });
    shown("  the next page",
          [&] { table.verticalScrollBar()->triggerAction(QScrollBar::SliderPageStepAdd); });
    shown("  the last page", [&] { table.scrollToBottom(); });
    list.m_conditions[0].setValue(L"player 1");
    list.m_conditions[ratingColumn].setValue(L"2400");
    list.m_conditions[ratingColumn].m_oper = nuvik::oper_AT_LEAST;
    shown("  filtering by both", [&] { list.applyFilter(); });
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
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QTemporaryDir const folder;
    qputenv("HOME", folder.path().toUtf8());
    QApplication application(argc, argv);
    mylb::MyQTAppl program;
    nuvik::startFolders(program, L"nuvik");
    nuvik::startTexts(program);
    loadStylesFromResource();
    DatabaseStore store;
    GameStore::use(&store);
    nuvik::startDatabase(folder.filePath("x.db").toStdWString(), 6);
    QTXEnv env;
    MyQNuvik base;
    base.m_pEnv = &env;
    base.start();
    MainWindow window(base);
    env.m_pWindow = &window;
    window.show();
    mylb::seedRandom(1);
    base.setGameForCode(game_CHESS);
    XEngine& engine = base.m_engine;

    engine.m_animate = engine.m_notify = engine.m_handleEnd = false;
    std::wstring few, many;
    for (int i = 0; i < IMPORTED; ++i) few += randomPgn(base, i);
    for (int i = 0; i < GAMES / IMPORTED; ++i) many += few;
    engine.m_notify = engine.m_handleEnd = true;
    engine.startNewGame();
    QString const small = folder.filePath("few.pgn"), large = folder.filePath("many.pgn");
    if (!(mylb::saveText(small.toStdWString(), few) + mylb::saveText(large.toStdWString(), many)).empty())
        return 1;

    Windows& windows = window.windows();
    auto& browser = windows.get<MyGameBrowser>();
    window.loadFile(small);
    measure("importing 2,000 games", [&] {
        for (auto* const button : browser.findChildren<QToolButton*>())
            if (button->toolTip() == "Save in database") button->click();
        while (browser.isImporting()) QApplication::processEvents(QEventLoop::WaitForMoreEvents);
    });
    shown("opening the file", [&] { window.loadFile(large); });
    measureList(browser, 6);

    fillArchive();
    shown("opening the archive", [&] { windows.get<MyDBDialog>().start(); });
    measureList(windows.get<MyDBDialog>(), 6);
    shown("next moves at the start", [&] { windows.get<TreeMoveDialog>().start(); });
    env.m_pWindow = nullptr;
    GameStore::use(nullptr);
    return 0;
}
