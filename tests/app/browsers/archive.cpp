// The archive in its window: filter, order, deleting, the next moves, and a game saved by hand.
#include "browsing.h"

#include "app/browsers/databasegame.h"
#include "app/browsers/treemovedialog.h"
#include "games/settings.h"

#include <QCheckBox>
#include <QPlainTextEdit>

TEST_CASE_FIXTURE(Browsing,
                  "the filter finds the same games in a file and in the archive, but for wildcards") {
    MyGameBrowser& file = openGames();
    import(file);
    choose("&Browse databases");
    struct {
        char const *column, *oper;
        QString value;
        int inFile, inArchive = inFile;
    } const cases[] = {
        {"White", "Containts", "ASK", 80},
        {"White", "Containts", "бОТВ", 80},
        {"White", "Starts with", "o'b", 80},
        {"White", "Starts with", "ask", 0},
        {"White", "Equals", "Lasker", 80},
        {"White", "Equals", "lasker", 0},
        {"White", "Equals", "", GAMES},
        {"White", "Containts", "k%v", 0, 80},
        {"White", "Containts", "l_sk", 0, 80},
        {"White", "Containts", "[a-z]*", 0},
        {"White", "Containts", "'; drop table tblGameArchive; --", 0},
        {"White", "Does not contain", QString(2000, u'ж'), GAMES},
        {"Event", "Does not contain", "open", 80},
        {"Event", "Not equal to", "London Open", 80},
        {"Result", "Equals", "1/2-1/2", 106},
        {"WhiteElo", ">=", "2400", 16},
        {"WhiteElo", "<", "1000", 80},
        {"WhiteElo", "<>", "0", 256},
    };
    for (auto const& c : cases) {
        CAPTURE(c.value.left(40).toStdString());
        for (QWidget* const list : std::initializer_list<QWidget*>{&file, &get<MyDBDialog>()}) {
            filter(*list, c.column, c.oper, c.value);
            CHECK(rows(*list) == (list == &file ? c.inFile : c.inArchive));
            clearFilter(*list);
        }
    }
}

TEST_CASE_FIXTURE(Browsing,
                  "the selected game is loaded and deleted, and the list follows the game on the board") {
    import(openGames(
        "[FEN \"k7/8/8/8/8/8/8/R3K3 b - - 0 1\"]\n[White \"Set-up\"]\n1... Kb7 2. Ra7+ Kxa7 0-1\n"));
    choose("&Browse databases");
    auto& list = get<MyDBDialog>();
    CHECK(status(list) == "Total games: 321 of 321");
    CHECK_FALSE(button(list, "My Games").isEnabled());
    CHECK(at(list, GAMES, "Black") == "Player 0"); // the newest first

    button(list, "Next Moves").click();
    auto& tree = get<TreeMoveDialog>();
    CHECK(rows(tree) == 8);
    CHECK(at(tree, 0, "Total Games") == "40");
    table(list).selectRow(0);
    button(list, "Load Game").click();
    settle();
    choose("&First");
    CHECK(at(tree, 0, "Move") == "a8-b7");
    CHECK(at(tree, 0, "%") == "100");
    CHECK(at(tree, 0, "Wins") == "1");

    sort(list, "WhiteElo");
    sort(list, "WhiteElo");
    CHECK(at(list, table(list).selectedRow(), "White") == "Set-up");
    table(list).selectRow(0);
    type(table(list), Qt::Key_Down);
    button(list, "Delete selected game").click();
    CHECK(told == "Delete Ботвинник - Player 318 (1-0, London Open) ?");
    CHECK(usualAnswer == "No");
    CHECK(at(list, 0, "Black") == "Player 319");
    CHECK(at(list, 1, "Black") == "Player 317");
    CHECK(table(list).selectedRow() == 1);

    base.setGameForCode(settings::InternationalCheckers.code);
    CHECK(status(list) == "Total games: 0 of 0");
    base.setGameForCode(game_CHESS);
    filter(list, "White", "Equals", "Karpov");
    CHECK(table(list).selectedRow() == 0);
    button(list, "Delete all records").click();
    CHECK(told == "Delete the 80 games that the filter shows ?");
    clearFilter(list);
    CHECK(status(list) == "Total games: 240 of 240");
    button(list, "Delete all records").click();
    CHECK(told == "Delete all 240 games of this list ?");
    CHECK(status(list) == "Total games: 0 of 0");
    base.setGameForName(L"sudoku");
    settle();
    CHECK_FALSE(list.isVisible());
    CHECK_FALSE(command("&Browse databases").isVisible());
}

TEST_CASE_FIXTURE(Browsing,
                  "a running game is archived by hand, once, and loads to its last move in its size") {
    auto& entry = get<MyDatabaseGame>();
    auto const save = [&] {
        choose("Save in database");
        entry.accept();
        return told.toStdString();
    };
    base.setGameForCode(settings::Stack4.code);
    base.m_pBoard->m_players[STONE_O].humanName = L"Ann";
    CHECK(save() == "There are no moves to save");
    CHECK(entry.isVisible());
    std::span const sizes = base.m_pGame->sizes();
    for (BoardSize const size : {sizes.front(), sizes.back()}) {
        base.m_pGame->setSizes(size.rows, size.cols);
        play(L"a1@12(good, or not),b1@7");
        CHECK(save() == "Saved");
        CHECK(save() == "This game is in the database already");
    }

    choose("&Browse databases");
    auto& list = get<MyDBDialog>();
    CHECK(status(list) == "Total games: 2 of 2");
    CHECK(at(list, 1, "Black") == "Man");
    CHECK(at(list, 1, "White") == "Ann");
    CHECK(at(list, 1, "Result") == "");
    table(list).selectRow(1);
    button(list, "Moves").click();
    CHECK(get<MyTextViewer>().findChild<QPlainTextEdit*>()->toPlainText() == "a1,b1");
    button(list, "Load Game").click();
    CHECK(base.m_pGame->m_cols == sizes.front().cols);
    CHECK(played() == L"a1,b1");

    nuvik::ArchivedGames games(*base.m_pGame, true);
    nuvik::MyProperty day(games.columns()[3]);
    day.setValue(QString::fromStdString(at(list, 0, "Date")).left(10).toStdWString());
    CHECK_FALSE(games.select({day}, {}).empty());
    day.m_oper = nuvik::oper_GREATER;
    CHECK(games.select({day}, {}).empty());
}

TEST_CASE_FIXTURE(Browsing, "the score beside the board is that of the variant in play") {
    auto const ones = [&] {
        return std::ranges::count(window->findChildren<QLabel*>(), QString("<b>1</b>"), &QLabel::text);
    };
    base.setGameForCode(game_CHESS);
    settle();
    for (auto const& [from, to] : {std::pair(L"f2", L"f3"), {L"e7", L"e5"}, {L"g2", L"g4"}, {L"d8", L"h4"}})
        move(from, to);
    CHECK(ones() == 3); // games, won by the second player, won by people
    for (int const withoutFiftyMoves : {1, 0}) {
        base.m_pGame->setSubCode(withoutFiftyMoves);
        base.m_engine.startNewGame();
        settle();
        CHECK(ones() == (withoutFiftyMoves ? 0 : 3));
    }
}
