// What a person finds again when the program starts once more.
#include <doctest/doctest.h>

#include "base/style.h"
#include "core/files/gamefile.h"
#include "games/breakthrough/breakthrough.h"
#include "games/settings.h"
#include "games/stack4/stack4.h"
#include "run.h"

namespace {

int number(char const* query) {
    nuvik::OpenDB const database;
    return g_XDB.getOneIntField(query, {}, -1);
}

} // namespace

TEST_CASE("names, options, levels, sizes and a game half-played are kept") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db");
    std::wstring const name = L"O'Brien; ${attr_value} \x1F600";
    {
        Run run(path);
        run.setPlayers(player_MAN, player_COMPUTER);
        run.board.m_players[0].humanName = name;
        run.board.m_players[1].computerName = L"Deep";
        run.base.m_soundOn = run.base.m_showMoveTimes = true;
        run.engine.m_moveTimeLimit = 30;
        run.base.m_otherAttributes[L"of another version"] = L"'kept'";
        selectStyle(3);

        BaseGame& stack = run.use<Stack4>();
        CHECK(stack.setSizes(1));
        stack.setLevel(3);
        stack.m_gameTimeLimit = 600;

        run.base.getGame(game_CHESS)->setMoveNotation(notation_CHESS);

        run.use<Breakthrough>();
        run.setPlayers(player_MAN, player_MAN);
        CHECK(run.play(L"a2-a3") == move_OK);
        CHECK(run.play(L"b7-b6") == move_OK);
        run.engine.m_history[0].duration = 12;
        run.setPlayers(player_MAN, player_COMPUTER);
        run.base.onStop();
        CHECK_FALSE(g_XDB.m_opened);
    }
    selectStyle(0);
    Run run(path);
    CHECK(dynamic_cast<Breakthrough*>(run.base.m_pGame));
    CHECK(run.engine.m_moveNumber == 2);
    CHECK(run.engine.m_history[0].duration == 12);
    CHECK(run.board.m_players[0].kind == player_MAN);
    CHECK(run.board.m_players[0].humanName == name);
    CHECK(run.board.m_players[1].kind == player_COMPUTER);
    CHECK(run.board.m_players[1].computerName == L"Deep");
    CHECK(run.base.m_soundOn);
    CHECK(run.base.m_showMoveTimes);
    CHECK_FALSE(run.base.m_speechOn);
    CHECK(run.engine.m_moveTimeLimit == 30);
    CHECK(run.base.m_otherAttributes.at(L"of another version") == L"'kept'");
    CHECK(run.base.m_otherAttributes.size() == 1);
    CHECK(getStyleIndex() == 3);
    selectStyle(0);

    BaseGame const& stack = run.use<Stack4>();
    CHECK(BoardSize{stack.m_rows, stack.m_cols} == stack.m_sizeTable[1]);
    CHECK(stack.m_computerLevel == 3);
    CHECK(stack.m_gameTimeLimit == 600);
    CHECK(run.base.getGame(game_CHESS)->m_notation == notation_CHESS);
    CHECK(number("select total_games from tblAppl") == int(run.games.size()));
}

TEST_CASE("the players of the last game with a person in it are kept") {
    struct {
        GAME_PLAYER x, o;
        GAME_PLAYER thenX, thenO;
        bool inPuzzle = false;
    } const cases[] = {
        {player_MAN, player_COMPUTER, player_MAN, player_COMPUTER},
        {player_COMPUTER, player_MAN, player_MAN, player_MAN}, // the computer doesn't begin by itself
        {player_COMPUTER, player_MAN, player_MAN, player_MAN, true},
        {player_COMPUTER, player_COMPUTER, player_MAN, player_COMPUTER},
    };
    for (auto const& c : cases) {
        TestFolder const folder;
        std::wstring const path = folder.path("x.db");
        {
            Run run(path);
            run.setPlayers(player_MAN, player_COMPUTER);
            run.base.onStop();
            run.setPlayers(c.x, c.o);
            if (c.inPuzzle) run.base.setGame(run.base.getGame(settings::Sudoku.code));
            run.base.onStop();
        }
        for (bool const isNext : {true, false}) {
            Run run(path);
            CHECK(run.board.m_players[0].kind == c.thenX);
            CHECK(run.board.m_players[1].kind == c.thenO);
            bool const isAlone = c.thenO == player_MAN && !c.inPuzzle;
            CHECK(run.store.m_isPersonAlone == (isAlone && isNext)); // it is told once
            run.base.onStop();
        }
    }
}

TEST_CASE("stored settings that make no sense change nothing") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db");
    {
        Run run(path);
        run.base.onStop();
        nuvik::OpenDB const database;
        for (char const* const statement : {
                 "update tblApplAttr set attr_value = '601' where attr_name = 'cmptime'",
                 "update tblApplAttr set attr_value = 'yes' where attr_name = 'sound'",
                 "update tblApplAttr set attr_value = '99' where attr_name = 'style'",
                 "update tblDFGame set computer_level = 99, rows = 3, cols = 1000, moves = 'z9-z9,,@', "
                 "second_x = 12.75",
                 "update tblGameAttr set attr_value = '-7' where attr_name in ('gmtime', 'mxmvgm')",
                 "insert into tblDFGame(game_code, game_name) values (9999, 'of another version')",
                 "insert into tblGameAttr values (9999, 'engine', 'x')",
             })
            REQUIRE(g_XDB.action(statement));
    }
    Run run(path);
    BaseGame const& game = *run.base.m_pGame;
    CHECK(run.engine.m_moveTimeLimit == 120);
    CHECK_FALSE(run.base.m_soundOn);
    CHECK(getStyleIndex() == 0);
    CHECK(game.m_computerLevel == game.m_levelCount - 1);
    CHECK(game.m_rows == game.m_settings.rows);
    CHECK(game.m_usedTime[0] == 0); // of a new game, as none of the moves can be read
    CHECK(game.m_gameTimeLimit == 0);
    CHECK(game.m_maxMoves == UNLIMITED_MOVES);
    CHECK(run.engine.m_moveNumber == 0);
}

TEST_CASE("without a database the program runs") {
    TestFolder const folder;
    Run run(folder.path("no such folder/x.db"));
    CHECK(run.base.m_pGame->m_gameCode == game_CHESS);
    CHECK(run.use<Stack4>().m_displayName == L"Stack 4");
    run.base.onStop();
}

TEST_CASE("an opened game keeps its variant and its names, and the next new game has the person's") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db");
    {
        Run run(path);
        run.board.m_players[0].humanName = L"Me";
        nuvik::GameInfo opened;
        opened.m_gameCode = game_CHESS;
        opened.m_subType = 1;
        opened.m_nameX = L"Ann";
        opened.m_moves = L"f2-f3,e7-e5,g2-g4";
        REQUIRE(nuvik::loadGame(opened, nuvik::file_NATIVE).empty());
        run.base.onStop();
    }
    Run run(path);
    CHECK(run.base.m_pGame->getSubCode() == 1);
    CHECK(run.base.m_pGame->chosenSubCode() == 0);
    CHECK(run.board.getPlayerName(STONE_X) == L"Ann");
    CHECK(run.play(L"d8-h4") == move_WIN);
    CHECK(number("select subcode from tblGameArchive natural join tblDFGameVar where first_player = 'Ann'") ==
          1);
    run.engine.startNewGame();
    CHECK(run.base.m_pGame->getSubCode() == 0);
    CHECK(run.board.getPlayerName(STONE_X) == L"Me");
}

TEST_CASE("with a connection for statistics the computer plays what has won before") {
    TestFolder const folder;
    Run run(folder.path("x.db"));
    BaseGame& game = run.use<Breakthrough>();
    game.m_useMoveStatistics = game.m_useTranspositionTable = true;
    run.setPlayers(player_MAN, player_MAN);
    for (auto const& [answer, winner] : {std::pair{L"h7-h6", STONE_O}, {L"b7-b6", STONE_X}}) {
        nuvik::OpenDB const database;
        REQUIRE(nuvik::updateMoveID(game, {L"a2-a3", answer}, winner));
    }
    nuvik::StatisticsConnection statistics(nuvik::getPathToDB());
    run.engine.m_pStatistics = &statistics;
    run.play(L"a2-a3");

    game.m_statisticsNow = true;
    run.engine.computer(mtype_PERMANENT);
    CHECK(run.base.movesToString(false) == L"a2-a3,h7-h6");
    CHECK(run.engine.m_nodeCount == 0);
}
