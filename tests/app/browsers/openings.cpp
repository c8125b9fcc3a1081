// The book of openings in its window.
#include "browsing.h"

#include "app/browsers/openings.h"
#include "games/settings.h"

#include <QListWidget>

TEST_CASE_FIXTURE(Browsing, "an own line is saved, renamed and chosen, and the computer follows it") {
    auto const save = [&](wchar_t const* moves, char const* name) {
        play(moves);
        answer = name;
        choose("&Save as openings");
        return told.toStdString();
    };
    std::list<Opening> const& book = base.m_pGame->m_vecOpenings;
    CHECK(save(L"", "Nothing") == "There are no moves to save");
    CHECK(save(L"h2-h3,h7-h6", "Mine") == "Saved");
    CHECK(save(L"h2-h3,h7-h6", "Again") == "This line is there already: Mine");
    CHECK(save(L"a2-a3,a7-a6", "Mine") == "Saved");
    CHECK(save(L"a2-a3,b7-b6", "Third") == "Saved");
    int const last = int(book.size()) - 1;
    REQUIRE(last > 15);

    choose("&Browse Openings");
    auto& browser = get<MyOpenings>();
    QListWidget& list = *browser.findChild<QListWidget*>();
    list.setCurrentRow(last - 2);
    type(list, Qt::Key_Down); // the second of two namesakes
    answer = "third";
    button(browser, "Rename").click();
    CHECK(told == "Name is used");
    answer = "Second";
    button(browser, "Rename").click();
    CHECK(list.item(last - 2)->text() == "Mine");
    button(browser, "Play").click();
    CHECK(played() == L"a2-a3,a7-a6");

    play(L"");
    button(browser, "Use selected opening").click();
    choose("&Browse Openings");
    list.setCurrentRow(last - 2);
    button(browser, "Delete").click();
    CHECK(list.count() == last);
    base.m_pBoard->m_players[STONE_O].kind = player_COMPUTER;
    move(L"a2", L"a3");
    waitFor([&] { return !engine.m_busy && engine.m_moveNumber == 2; });
    CHECK(played() == L"a2-a3,a7-a6");
    button(browser, "Close").click();
    CHECK(base.m_pGame->m_openingIndex == -1);

    nuvik::OpenDB const database;
    CHECK(g_XDB.getOneStrField(
              "select group_concat(name) from tblOpenings where name in ('Mine', 'Second')") == L"Second");
}

TEST_CASE_FIXTURE(Browsing, "the openings follow the game, and none begins with a set-up position") {
    window->loadFile(write("one.pgn", "[FEN \"k7/8/8/8/8/8/8/R3K3 b - - 0 1\"]\n1... Kb7\n"));
    settle();
    choose("&Save as openings");
    CHECK(told == "An opening can't begin with a set-up position");

    choose("&Browse Openings");
    auto& browser = get<MyOpenings>();
    base.setGameForCode(settings::InternationalCheckers.code);
    CHECK(browser.findChild<QListWidget*>()->count() == int(base.m_pGame->m_vecOpenings.size()));
    base.setGameForCode(settings::Stack4.code);
    settle();
    CHECK_FALSE(browser.isVisible());
    CHECK_FALSE(command("&Browse Openings").isVisible());
}
