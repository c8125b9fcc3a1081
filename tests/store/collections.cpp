// Openings, engines and puzzles that were added are there at the next start.
#include <doctest/doctest.h>

#include <QFile>

#include "base/files.h"
#include "games/breakthrough/breakthrough.h"
#include "games/stack4/stack4.h"
#include "run.h"

using namespace nuvik;

namespace {

int number(char const* query) {
    OpenDB const database;
    return g_XDB.getOneIntField(query, {}, -1);
}

BaseGame& withBook(Run& run) {
    BaseGame& game = run.use<Breakthrough>();
    game.m_searchMode = search_BOOK;
    return game;
}

} // namespace

TEST_CASE("a book is stored once, with whom a line is good for, and read again") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db");
    {
        Run run(path);
        BaseGame& game = withBook(run);
        std::vector<Opening*> book;
        for (wchar_t const* const name : {L"both", L"X'", L"O"}) {
            Opening& opening = Opening::add(game, name, std::wstring(L"a2-a3,") + name);
            opening.goodForX = name[0] != L'O';
            opening.goodForO = name[0] != L'X';
            book.push_back(&opening);
        }
        saveOpenings(game, book);
        saveOpenings(game, book);
        CHECK(book[2]->id == 3);
        CHECK(saveOpenings(game, *book[0]) == 0); // there already
        Opening own;
        own.name = L"own";
        own.moves = L"b2-b3";
        own.notation = notation_SGF; // the game doesn't read it
        CHECK(saveOpenings(game, own) == 4);

        CHECK_FALSE(renameOpening(*book[0], L""));
        CHECK(book[0]->name == L"both");
        CHECK(renameOpening(*book[0], L"all"));
        game.m_pOpening = book[0];
        game.m_movesText = L"a2-a3";
        saveEndedGame(game, result_X_WON, player_MAN, player_MAN, win_MAN, nullptr);
    }
    Run run(path);
    BaseGame& game = withBook(run);
    CHECK(loadOpenings(game));
    std::wstring book;
    for (Opening const& opening : game.m_vecOpenings)
        book += opening.name + (opening.goodForX ? L"+" : L"-") + (opening.goodForO ? L"+ " : L"- ");
    CHECK(book == L"O-+ X'+- all++ own++ ");
    CHECK(std::next(game.m_vecOpenings.begin(), 2)->nGames == 1);
    CHECK(std::next(game.m_vecOpenings.begin(), 2)->xWin == 1);
    CHECK(game.m_vecOpenings.back().notation == notation_DEFAULT);
    CHECK(number("select count(*) from tblOpenings where notation = 21") == 4);

    CHECK(deleteOpening(game.m_vecOpenings.front()));
    CHECK(number("select count(*) from tblOpenings") == 3);
    CHECK(deleteOpening(game));
    CHECK(game.m_vecOpenings.empty());
    CHECK(number("select count(*) from tblOpenings") == 0);
    CHECK_FALSE(loadOpenings(run.use<Stack4>()));
}

TEST_CASE("an engine added today is there tomorrow, unless its program is gone") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db"), program = folder.path("engine"),
                       other = folder.path("other");
    for (std::wstring const& file : {program, other}) REQUIRE(mylb::saveText(file, L"#!").empty());
    ExternalEngine::all.clear();
    {
        Run run(path);
        BaseGame& game = run.use<Stack4>();
        ExternalEngine* const engine = ExternalEngine::create(game, L"Deep 'Stack'", program, L"", L"uci");
        REQUIRE(engine);
        engine->setSupportedSizes(L"(9,9);[7,7]; 8,8;x;(6,6)");
        CHECK(engine->getSupportedSizes() == L"(9,9);(7,7);(8,8)");
        CHECK(insertEngine(*engine));
        ExternalEngine* const second = ExternalEngine::create(game, L"Gone", other, L"", L"");
        CHECK(insertEngine(*second));
        CHECK_FALSE(insertEngine(*second)); // its name is taken
        CHECK(second->m_id == 2);
        engine->m_note = L"mine";
        CHECK(updateEngine(*engine));
        game.m_offersEngines = true;
        game.setExternalEngine(engine);
        run.base.onStop();
        OpenDB const database;
        g_XDB.action("insert into tblEngine(id, game_code, protocol, path, name, url) values (9, 9999, '', "
                     "'p', 'n', '')");
    }
    ExternalEngine::all.clear();
    QFile::remove(QString::fromStdWString(other));

    Run run(path);
    CHECK(run.store.m_news.ends_with(L": Gone"));
    REQUIRE(ExternalEngine::all.size() == 1);
    ExternalEngine const& engine = *ExternalEngine::all[0];
    CHECK(engine.m_name == L"Deep 'Stack'");
    CHECK(engine.m_protocol == L"uci");
    CHECK(engine.m_note == L"mine");
    CHECK(engine.m_isUserEngine);
    CHECK(engine.m_supportedSizes.size() == 3);
    CHECK(number("select group_concat(id, '') from tblEngine") == 19);
    CHECK(removeEngine(engine));
    CHECK(number("select count(*) from tblEngine") == 1);
    ExternalEngine::all.clear();
}

TEST_CASE("sokoban sets and sudokus") {
    TestFolder const folder;
    startDatabase(folder.path("x.db"), 6);
    SokobanGroup set;
    set.name = L"Sasquatch";
    set.levels = {
        {0, 2, 3, L"###\n#@#\n", L""}, {0, 0, 0, L"", L""}, {0, 1, 1, std::wstring(3000, L'#'), L""}};
    saveSokobanLevel(set);
    CHECK(set.id == 1);
    setSokobanSolution(1, 3, L"uurrdd");
    set.author = L"D'Arcy";
    set.levels.clear();
    saveSokobanLevel(set);

    std::vector<SokobanGroup> const sets = loadSokobanGroup();
    REQUIRE(sets.size() == 1);
    CHECK(sets[0].author == L"D'Arcy");
    REQUIRE(sets[0].levels.size() == 2);
    CHECK(sets[0].levels[1].seq == 3);
    CHECK(sets[0].levels[1].board.size() == 3000);
    CHECK(sets[0].levels[1].solution == L"uurrdd");
    deleteSokobanSet(1);
    CHECK(loadSokobanGroup().empty());
    CHECK(number("select count(*) from tblSokobanItems") == 0);

    saveSudoku(L"1", L"11", 50);
    saveSudoku(L"1", L"22", 45);
    saveSudoku(L"2", L"22", 45);
    saveSudoku(L"3", L"33", 45);
    CHECK(loadSudokuLevel() == std::vector<std::pair<int, int>>{{45, 2}, {50, 1}});
    CHECK(sudokuForLevel(50) == std::pair<std::wstring, std::wstring>(L"1", L"11"));
    CHECK(sudokuForLevel(45).second.size() == 2);
    CHECK(sudokuForLevel(0).first.empty());
}
