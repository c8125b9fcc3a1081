// What comes between: a lock, a full disk, the computer's turn, the end of the program.
#include "browsing.h"

#include "app/browsers/databasegame.h"
#include "app/browsers/openings.h"
#include "core/files/replay.h"
#include "fulldisk.h"
#include "store/sqllite.h"

#include <QDir>

TEST_CASE_FIXTURE(Browsing, "what can't be written is told of, changes nothing, and works afterwards") {
    window->loadFile(write("two.pgn", pgnGame(0) + pgnGame(1)));
    import(get<MyGameBrowser>());
    MyGameBrowser& file = openGames();
    play(L"h2-h3,h7-h6");
    choose("&Browse databases");
    choose("&Browse Openings");
    auto& archive = get<MyDBDialog>();
    table(archive).selectRow(0);
    auto& book = get<MyOpenings>();
    auto const enterGame = [&] {
        choose("Save in database");
        get<MyDatabaseGame>().accept();
    };
    std::function<void()> const writings[] = {
        enterGame,
        [&] { button(archive, "Delete selected game").click(); },
        [&] { button(archive, "Delete all records").click(); },
        [&] { choose("&Save as openings"); },
        [&] { button(book, "Rename").click(); },
        [&] { button(book, "Delete").click(); },
        [&] { import(file); },
    };
    answer = "Another name";
    auto const names = [&] {
        std::wstring all;
        for (Opening const& opening : base.m_pGame->m_vecOpenings) all += opening.name;
        return all;
    };
    std::wstring const namesBefore = names();
    auto const failsFor = [&](std::string const& reason) {
        for (auto const& writing : writings) {
            CAPTURE(&writing - writings);
            told.clear();
            writing();
            CHECK(told.section('\n', 0, 0).toStdString() == "The database can't be written (" + reason + ")");
        }
    };

    SUBCASE("a lock") {
        mylb::SQLLite other;
        REQUIRE(other.connectToFile(path("x.db"), mylb::role_WRITE));
        REQUIRE(other.action("begin exclusive"));
        failsFor("database is locked");
        CHECK(status(archive).find("can't be read (database is locked)") != std::string::npos);
    }
    SUBCASE("a full disk") {
        FullDisk const disk(100);
        failsFor("disk I/O error");
    }
    CHECK(get<MyDatabaseGame>().isVisible());
    CHECK(names() == namesBefore);
    CHECK(played() == L"h2-h3,h7-h6");
    import(file);
    CHECK(told == "New games: 318, there already: 2");
    enterGame();
    CHECK(told == "Saved");
}

TEST_CASE_FIXTURE(Browsing, "an export onto a full disk leaves the old file, and nothing else") {
    QString const source = write("two.pgn", pgnGame(0) + pgnGame(1)), target = write("old.pgn", "old");
    nuvik::GameInfo const game = nuvik::readGameFile(source.toStdWString()).games[1];
    QStringList const files = QDir(folder.path()).entryList();
    {
        FullDisk const disk(10);
        CHECK(nuvik::exportGame(FileVersion(source), game, target).starts_with(L"Can not write file"));
    }
    CHECK(QFileInfo(target).size() == 3);
    CHECK(QDir(folder.path()).entryList() == files);
}

TEST_CASE_FIXTURE(Browsing, "OK in a dialog stops the computer, which then thinks anew") {
    play(L"h2-h3");
    engine.m_bookAllowed = false;
    engine.m_moveTimeLimit = 0;
    base.m_pGame->setLevel(base.m_pGame->m_levelCount - 1);
    base.m_pBoard->m_players[STONE_O].kind = player_COMPUTER;
    auto const think = [&] {
        engine.runComputer(mtype_PERMANENT);
        REQUIRE(engine.m_busy);
    };
    SUBCASE("Enter Game Info") {
        choose("Save in database");
        think();
        get<MyDatabaseGame>().accept();
    }
    SUBCASE("the name of an opening") {
        answer = "Mine";
        beforeAnswer = think;
        choose("&Save as openings");
    }
    CHECK(told == "Saved");
    waitFor([&] { return engine.m_busy; });
    engine.interrupt();
    CHECK(played() == L"h2-h3");
}

TEST_CASE_FIXTURE(Browsing, "ending the program ends the import, and the person's own game is kept") {
    play(L"e2-e4,e7-e5");
    MyGameBrowser& list = openGames();
    button(list, "Save in database").click();
    waitFor([&] { return !status(list).starts_with("Saving in database:0/"); });
    window->endAtOnce();
    CHECK_FALSE(list.isImporting());
    nuvik::OpenDB const database;
    CHECK(g_XDB.coundRecords("tblGameArchive") > 0);
    auto const kept = g_XDB.getOneStrField("select moves from tblDFGame where game_code = ?", {game_CHESS});
    CHECK(nuvik::movesToRead(kept.value_or(L"")) == L"e2-e4,e7-e5");
}
