// Every command of the menus and the tool bars does something.
#include "doors.h"

TEST_CASE_FIXTURE(Doors, "every command of the menus and the tool bar does something") {
    // It brings "Browse loaded games", and a recent file.
    QFile file(folder.filePath("two.pgn"));
    REQUIRE(file.open(QIODevice::WriteOnly));
    file.write("[White \"Ann\"]\n\n1. e4 e5 1-0\n\n[White \"Ben\"]\n\n1. d4 d5 0-1\n");
    file.close();
    CHECK(isAnswered([&] { window->loadFile(file.fileName()); }));

    QList<QAction*> const commands = usualCommands();
    for (BaseGame* const game : someGames()) {
        CAPTURE(game->m_displayName);
        knockAt(commands, [&] { beginInMidGame(*game); });
    }
    checkAllWereOffered(commands);
    for (QAction const* const action : window->actions())
        CHECK_MESSAGE(!action->icon().pixmap(16).isNull(), action->text().toStdString());
}

TEST_CASE_FIXTURE(Doors, "the New Game menu starts every game") {
    std::set<BaseGame*> started;
    for (QAction* const entry : commandsOf(menu("&New Game"))) {
        CAPTURE(entry->text().toStdString());
        entry->trigger();
        CHECK(base.m_pGame->m_displayName == entry->text().toStdWString());
        CHECK_FALSE(entry->icon().pixmap(32).isNull());
        started.insert(base.m_pGame);
    }
    CHECK(std::ssize(started) == BaseGame::m_totalGames);
}

TEST_CASE_FIXTURE(Doors, "a command that did nothing would be noticed") {
    beginInMidGame(*base.m_pGame);
    CHECK_FALSE(isAnswered(settle));
}
