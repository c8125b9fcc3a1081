// The list of a file's games, its export and its import.
#include "../../helpcheck.h"
#include "browsing.h"

#include "app/browsers/databasegame.h"
#include "app/browsers/gamerecordview.h"
#include "games/settings.h"

#include <QPlainTextEdit>

TEST_CASE_FIXTURE(Browsing,
                  "a file's list is sorted, read and loaded from; the selection stays with its game") {
    base.setGameForCode(settings::InternationalCheckers.code);
    CHECK_FALSE(command("Browse loaded games").isVisible());
    MyGameBrowser& list = openGames();
    CHECK(base.m_pGame->m_gameCode == game_CHESS);
    CHECK(status(list) == "Total games: 320 of 320");
    CHECK(at(list, 1, "White") == "O'Brien <b>(br)");
    CHECK(column(list, "Site") == -1);
    CHECK(table(list).selectedRow() == 0);
    table(list).clearSelection();
    button(list, "Load Game").click();
    CHECK(told == "Select game");

    table(list).selectRow(299);
    type(table(list), Qt::Key_Down);
    sort(list, "Date");
    CHECK(at(list, 0, "Date") == "1999.12.17");
    CHECK(at(list, table(list).selectedRow(), "Black") == "Player 300");
    button(list, "Moves").click();
    CHECK(get<MyTextViewer>().findChild<QPlainTextEdit*>()->toPlainText() == "e3,f6,b4");
    button(list, "Load Game").click();
    CHECK(played() == L"e2-e3,f7-f6,b2-b4");
    for (auto const& [player, name] : {std::pair(player_COMPUTER, "Computer"), {player_MAN, "Lasker"}}) {
        base.m_pBoard->m_players[STONE_X].kind = player;
        choose("Save in database");
        CHECK(get<MyDatabaseGame>().findChild<QLineEdit*>()->selectedText() == name);
    }
    get<MyDatabaseGame>().accept();
    {
        nuvik::OpenDB const database;
        char const* const saved = "select result || ' ' || eventDate from tblGameArchive";
        CHECK(g_XDB.getOneStrField(saved) == L"0 1999.1.17");
    }

    button(list, "Show Record").click();
    auto& record = get<MyGameRecord>();
    CHECK(at(record, 1, "Value") == "Player 300");
    button(record, "Last").click();
    CHECK(record.windowTitle() == "Record:320");
    CHECK_FALSE(button(record, "Next").isEnabled());
    filter(list, "White", "Equals", "Nobody");
    CHECK_FALSE(record.isVisible());
    CHECK_FALSE(button(list, "Export Game").isEnabled());

    button(list, "Filter").click();
    button(get<MyGameFilter>(), "Help").click();
    CHECK(get<MyWebBrowser>().view().documentTitle() == "Operators Reference");
    CHECK(faultsOfHelp(get<MyWebBrowser>().view()).join(", ").toStdString() == "");

    choose("Browse loaded games");
    CHECK(rows(list) == GAMES);
    window->loadFile(write("one.pgn", pgnGame(0)));
    settle();
    CHECK_FALSE(list.isVisible());
    CHECK_FALSE(command("Browse loaded games").isVisible());
}

TEST_CASE_FIXTURE(Browsing, "a game is exported byte for byte, but not from a file that has changed") {
    MyGameBrowser& list = openGames();
    auto const exported = [&](int row, QString const& name) {
        table(list).selectRow(row);
        answer = folder.filePath(name);
        button(list, "Export Game").click();
        QFile file(answer + ".pgn");
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    };
    for (int const row : {0, 258, GAMES - 1}) CHECK(exported(row, QString::number(row)) == pgnGame(row));

    write("games.pgn", pgnGame(1));
    CHECK(exported(1, "changed").isEmpty());
    CHECK(told.startsWith("The file has changed"));
    QFile::remove(folder.filePath("games.pgn"));
    CHECK(exported(1, "gone").isEmpty());
    CHECK(told.startsWith("Can not open file"));
}

TEST_CASE_FIXTURE(Browsing, "the export takes the second game and no more, also onto the file itself") {
    struct {
        char const *name, *before, *game, *after;
    } const cases[] = {
        {"a.txt", "[GAME]\r[MOVE]\ra2-a3\r", "[GAME]\r[MOVE]\rb2-b3\r", "[GAME]\r[MOVE]\rc2-c3"},
        {"a.txt", "[GAME]\n[MOVE]\na2-a3\n", "[GAME]\n[MOVE]\nb2-b3\n", "[GAME\n[MOVE]\nc2-c3"},
        {"a.pgn", "[White \"é]\"] e4 {[%clk 1]} 1-0 ", "[White \"Б\"]\nd4 {ü} 0-1", "[White \"C\"] c4"},
        {"a.pgn", "[White \"\xE9\"] e4 * ", "[White \"\xFC\"] d4 * ", "[White \"C\"] c4"},
        {"a.pdn", "[GameType 20] 32-28\n", "[GameType 20] 31-27\n", "[GameType 40] 33-29\n"},
    };
    for (auto const& [name, before, game, after] : cases) {
        QFile file(write(name, QByteArray(before) + game + after));
        nuvik::GameFile const read = nuvik::readGameFile(file.fileName().toStdWString());
        REQUIRE(nuvik::exportGame(FileVersion(file.fileName()), read.games.at(1), file.fileName()) == L"");
        REQUIRE(file.open(QFile::ReadOnly));
        CHECK(file.readAll().toStdString() == game);
    }
}

TEST_CASE_FIXTURE(Browsing, "a file is viewed as it is read, and a long one says where it is cut") {
    auto const viewed = [&](QByteArray const& more) {
        button(openGames(more), "View file").click();
        return get<MyTextViewer>().findChild<QPlainTextEdit*>()->toPlainText();
    };
    CHECK(viewed("[White \"M\xFCller\"]\r1. e4").endsWith("[White \"Müller\"]\n1. e4"));
    CHECK(viewed(('%' + QByteArray(1000, ' ') + '\n').repeated(2100)).endsWith("is not shown)"));
}

TEST_CASE_FIXTURE(Browsing, "the import says what came of it, and one plays on meanwhile") {
    play(L"e2-e4,e7-e5");
    base.m_pGame->m_openingIndex = 3;
    MyGameBrowser& list = openGames();
    button(list, "Save in database").click();
    CHECK(status(list).starts_with("Saving in database:0/320  ....."));
    waitFor([&] { return status(list).find(":0/320") == std::string::npos; });
    base.doMoveFromString(L"g1-f3", notation_AN);
    CHECK(list.isImporting());
    waitFor([&] { return !list.isImporting(); });
    CHECK(told == "Saved");
    CHECK(played() == L"e2-e4,e7-e5,g1-f3");
    CHECK(base.m_pGame->m_openingIndex == 3);

    import(openGames("[Round \"1\"]\n1. Nf3 Nf6\n\n[Round \"2\"]\n1. Nc3 Ke4\n\n[Round \"3\"]\n1. Ke4\n"));
    CHECK(told == "New games: 1, there already: 320, cut short at an invalid move: 1, failed: 1");
}

TEST_CASE_FIXTURE(Browsing, "closing the list ends the import") {
    MyGameBrowser& list = openGames();
    button(list, "Save in database").click();
    list.close();
    CHECK(told == "New games: 0, not saved: 320");
}
