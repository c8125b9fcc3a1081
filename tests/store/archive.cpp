// Finished games are kept, counted and found again.
#include <doctest/doctest.h>

#include <QDate>

#include <algorithm>
#include <array>

#include "base/messages.h"
#include "core/files/gamefile.h"
#include "games/breakthrough/breakthrough.h"
#include "run.h"
#include "store/archivedgames.h"

using namespace nuvik;

namespace {

constexpr int LONG = 250;

// Stones are placed on a large board until somebody wins with move number LONG.
class LongGame : public BaseGame {
public:
    static GameSettings const& settings() {
        static GameSettings const settings = [] {
            GameSettings s;
            s.code = GAME_CODE(9001);
            s.name = msg_GAME_GOMOKU;
            s.rows = s.cols = 24;
            s.sizes = {{{24, 24}, {9, 9}}};
            s.notation = notation_AN;
            return s;
        }();
        return settings;
    }
    LongGame()
        : BaseGame(settings()) {}

    void onBegin(bool) override {}
    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL*) override {
        if (!to || to->m_stone != STONE_FREE) return move_INVALID;
        if (type == mtype_PRE_MOVE) return move_OK;
        to->m_stone = XEngine::pMe->m_sideToMove;
        return XEngine::pMe->m_moveNumber == LONG - 1 ? move_WIN : move_OK;
    }
    int legalMoves(XMove* list, STONE) override {
        int n = 0;
        for (CELL const& cell : m_pBoard->cells())
            if (cell.m_stone == STONE_FREE) list[n++] = {-1, cell.m_index};
        return n;
    }
};

struct ArchiveRun : TestFolder, Run {
    ArchiveRun()
        : Run(path("x.db")) {
        setPlayers(player_MAN, player_MAN);
    }
    int number(char const* query) {
        OpenDB const database;
        return g_XDB.getOneIntField(query, {}, -1);
    }
    std::wstring text(char const* query) {
        OpenDB const database;
        return g_XDB.getOneStrField(query).value_or(L"?");
    }
    // Breakthrough: X walks to the far row along a free way, in twelve moves and one.
    void playBreakthrough(std::wstring const& firstMove = L"a2-a3") {
        use<Breakthrough>();
        engine.startNewGame();
        for (wchar_t const* const move :
             {firstMove.c_str(), L"h7-h6", L"b2-b3", L"h6-h5", L"b3-b4", L"h5-h4", L"b4-b5", L"h4-h3",
              L"b5-b6", L"h3-g2", L"b6-a7", L"h8-h7", L"a7-b8"})
            CHECK(play(move) != move_INVALID);
        CHECK(base.m_pGame->m_isEnded);
    }
};

} // namespace

TEST_CASE("a long game on a large board is archived once and replays to its last move") {
    ArchiveRun run;
    LongGame game;
    run.base.setGame(&game);
    run.engine.startNewGame();
    for (int i = 0; i < LONG; i++) {
        run.engine.m_moveNumber ? void(run.engine.m_history[run.engine.m_moveNumber - 1].duration = 12.5 * i)
                                : void();
        REQUIRE(run.engine.doMove(mtype_PERMANENT, run.board.cell(i * 2), nullptr) != move_INVALID);
    }
    CHECK(game.m_isEnded);
    CHECK(run.number("select length(moves) from tblGameArchive") > 2 * 1023);
    CHECK(run.number("select result from tblGameArchive") == result_O_WON);
    CHECK(isGameInArchive(game));

    saveEndedGame(game, result_O_WON, player_MAN, player_MAN, win_MAN, nullptr);
    CHECK(run.number("select count(*) from tblGameArchive") == 1);
    CHECK(getGameSummary(game).nGames == 1);

    // A second game that differs in its last moves only.
    ++game.m_movesText.back();
    CHECK_FALSE(isGameInArchive(game));

    CHECK(game.setSizes(9, 9));
    run.use<Breakthrough>();
    loadGameFromArchive(1);
    CHECK(run.base.m_pGame == &game);
    CHECK(game.m_rows == 24);
    CHECK(run.engine.m_moveNumber == LONG);
    CHECK(run.base.m_errorText.empty());
    loadGameFromArchive(99);
    CHECK(run.engine.m_moveNumber == LONG);

    {
        OpenDB const database;
        g_XDB.action("update tblGameArchive set moves = 'a1,b1,a1,c1', "
                     "create_date = datetime('now', 'localtime', '-3 days', '-2 hours')");
    }
    CHECK(whenGameWasPlayed(game) == 3);
    loadGameFromArchive(1);
    CHECK(run.engine.m_moveNumber == 2);
    CHECK(run.base.m_errorText == L"Invalid move: # 3 a1");
}

TEST_CASE("who won is counted by side and by kind of player") {
    struct {
        GAME_PLAYER x, o;
        char const *first, *second;
        int computer, man;
    } const cases[] = {
        {player_MAN, player_MAN, "Ann", "Ben", 0, 1},
        {player_MAN, player_COMPUTER, "You", "Computer", 0, 1},
        {player_COMPUTER, player_MAN, "Computer", "You", 1, 0},
        {player_COMPUTER, player_COMPUTER, "Computer", "Computer", 0, 0},
    };
    for (auto const& c : cases) {
        ArchiveRun run;
        run.board.m_players[0].humanName = L"Ann";
        run.board.m_players[1].humanName = L"Ben";
        BaseGame& game = run.use<Breakthrough>();
        game.m_movesText = L"a2-a3";
        WIN_PLAYER const winner = c.x == player_MAN ? win_MAN : win_COMPUTER;
        saveEndedGame(game, result_X_WON, c.x, c.o, winner, nullptr);
        game.m_movesText = L"b2-b3";
        saveEndedGame(game, result_DRAW, c.x, c.o, win_DRAW, nullptr);

        GameSummary const summary = getGameSummary(game);
        CHECK(summary.nGames == 2);
        CHECK(summary.xWin == 1);
        CHECK(summary.oWin == 0);
        CHECK(summary.cWin == c.computer);
        CHECK(summary.mWin == c.man);
        CHECK(run.text("select first_player || second_player from vwGameArchive where result = '1-0'") ==
              QString("%1%2").arg(c.first, c.second).toStdWString());
        CHECK(run.number("select first_pl_level from tblGameArchive") ==
              (c.x == player_MAN ? 0 : game.m_computerLevel));
        ArchivedGames list(game, true);
        std::vector<GameColumn> const columns = list.columns();
        auto const level =
            std::ranges::find(columns, L"Level " + game.getStoneName(STONE_X), &GameColumn::title);
        REQUIRE(level != columns.end());
        CHECK(list.cell(std::array{1}, level->field) ==
              (c.x == player_MAN ? L"" : getLevelTitle(game, game.m_computerLevel)));
        CHECK(run.text("select eventDate from tblGameArchive") ==
              QDate::currentDate().toString("yyyy.M.d").toStdWString());
        CHECK(run.text("select result from vwGameArchive where game_id = 2") == L"1/2-1/2");
        CHECK(whenGameWasPlayed(game) == 0);
        ++game.m_rows; // another variant
        CHECK(getGameSummary(game).nGames == 0);
        CHECK(getSummaryOfAllVariants(game).nGames == 2);
        --game.m_rows;
        clearGameSummary(game);
        CHECK(getGameSummary(game).nGames == 0);
    }
}

TEST_CASE("a file's games are archived once, with their headers, and tell how the next moves ended") {
    ArchiveRun run;
    run.use<Breakthrough>().m_useMoveStatistics = true;
    std::vector<GameInfo> games(4);
    std::wstring const moves[] = {L"a2-a3,a7-a6,b2-b3", L"a2-a3,a7-a6,c2-c3", L"a2-a3,b7-b6,c2-c3",
                                  L"b2-b3,b7-b6"};
    for (size_t i = 0; i < games.size(); i++) {
        games[i].m_gameCode = run.base.m_pGame->m_gameCode;
        games[i].m_moves = moves[i];
        games[i].m_result = i == 1 ? result_O_WON : result_X_WON;
        games[i].m_nameX = L"O'Brien\"; drop table tblGameArchive; --" + std::wstring(5000, L'x');
        games[i].m_eco = L"A00";
    }
    games[0].m_year = 1992;
    games[0].m_moves = L"a2-a3(solid),a7-a6,b2-b3";
    saveGameInDataBase(games, file_NATIVE);
    games[0].m_moves = moves[0];
    games[1].m_moves = L"a2-a3(bold),a7-a6,c2-c3";
    saveGameInDataBase(games, file_NATIVE);
    int own = -1, imported = -1;
    getGameCounts(*run.base.m_pGame, own, imported);
    CHECK(own == 0);
    CHECK(imported == 4);
    CHECK(run.text("select first_player from tblGameArchive") == games[0].m_nameX);
    CHECK(getGameSummary(*run.base.m_pGame).nGames == 0);
    for (auto const& [id, comment] : {std::pair{2, L"bold"}, {1, L"solid"}}) {
        CHECK(loadGameFromArchive(id) == L"");
        CHECK(run.engine.m_history[0].comment == comment);
    }
    CHECK(run.base.m_pGame->m_gameYear == 1992);

    run.engine.startNewGame();
    REQUIRE(nextMoveEval({}).size() == 2);
    CHECK(nextMoveEval({}).front().xWin == 2);
    std::vector<MoveTree> next;
    CHECK(evaluate(next) == L"");
    REQUIRE(next.size() == 2);
    CHECK(next[0].move == L"a2-a3");
    CHECK(next[0].wins == 2);
    CHECK(next[0].losses == 1);
    CHECK(next[0].percent == 75);
    run.play(L"a2-a3");
    evaluate(next);
    REQUIRE(next.size() == 2);
    CHECK(next[0].move == L"a7-a6");
    CHECK(next[0].wins == 1); // now for O
    CHECK(next[0].losses == 1);

    CHECK(deleteGamesFromArchive(*run.base.m_pGame, {1, 3}));
    CHECK(run.number("select sum(game_id) from tblGameArchive") == 2 + 4);
}

TEST_CASE("first moves and positions are counted") {
    ArchiveRun run;
    BaseGame& game = run.use<Breakthrough>();
    game.m_useMoveStatistics = game.m_usePositionBook = true;
    run.playBreakthrough();
    run.playBreakthrough(L"c2-c3");
    CHECK(run.number("select count(*) from tblGameArchive") == 2);
    CHECK(run.number("select count(*) from tblMoveEvaluation") == 20); // ten moves a game

    run.engine.startNewGame();
    std::vector<MoveEval> const first = nextMoveEval({});
    REQUIRE(first.size() == 2);
    CHECK(first[0].xWin == 1);
    CHECK(first[0].rate == 1);
    run.play(L"a2-a3");
    MoveEval node;
    CHECK(moveEval(node));
    CHECK(node.moveId == first[0].moveId);
    CHECK(node.rate == -1); // for O
    CHECK(nextMoveEval(node).front().move == L"h7-h6");
    CHECK(evaluatePosition(STONE_X) == 1);
    CHECK(loadPositionScores(game).size() == 26);
    run.play(L"c7-c6");
    node = {};
    CHECK_FALSE(moveEval(node));

    // The tree counts what the archive has, also what came while nobody counted.
    run.engine.startNewGame();
    CHECK(deleteGamesFromArchive(game, {1}));
    REQUIRE(nextMoveEval({}).size() == 1);
    CHECK(nextMoveEval({}).front().move == L"c2-c3");
    game.m_useMoveStatistics = false;
    run.playBreakthrough();
    run.engine.startNewGame();
    int steps = 0;
    CHECK(recountMoves(game, [&] { ++steps; }));
    CHECK(steps >= 2); // a window can be painted between two games
    CHECK(nextMoveEval({}).size() == 2);
    CHECK(run.number("select sum(xWin) from tblMoveEvaluation") == 20);
}

TEST_CASE("a game that is commented on after its end keeps its place, and comments aren't lost") {
    ArchiveRun run;
    run.playBreakthrough();
    BaseGame& game = *run.base.m_pGame;
    game.saveGame(true);
    CHECK(isGameInArchive(game)); // with its last move's time
    std::wstring const played = game.m_movesText;
    game.m_movesText += L"(bold)";
    CHECK_FALSE(isGameInArchive(game));
    REQUIRE(findCommentedGame(game) == 1);
    CHECK(updateGameInArchive(1, game, L"Ann", L"", L"at home"));
    CHECK(updateGameInArchive(1, game, L"", L"Ben", L""));
    CHECK(isGameInArchive(game));
    CHECK(run.text("select first_player || second_player || comments || result from tblGameArchive") ==
          L"AnnBenat home0");
    game.m_movesText = played + L"(not so bold)";
    CHECK(findCommentedGame(game) == 1);
    game.m_playerNames = {L"Cid", L"Dan"}; // who have played the same moves
    CHECK(findCommentedGame(game) == 0);
    for (wchar_t const* const opponent : {L"", L"Ben"}) { // not known, or known
        game.m_playerNames = {L"Ann", opponent};
        CHECK(findCommentedGame(game) == 1);
    }
    {
        OpenDB const database; // Ben's game was opened, and the computer has played it on
        REQUIRE(g_XDB.action("update tblGameArchive set second_player = 'Computer'"));
    }
    CHECK(findCommentedGame(game) == 1);
    game.m_movesText = played;
    CHECK(findCommentedGame(game) == 0);
}

TEST_CASE("an end that can't be written whole leaves nothing") {
    ArchiveRun run;
    BaseGame& game = run.use<Breakthrough>();
    game.m_movesText = L"a2-a3";
    {
        OpenDB const database;
        g_XDB.action(
            "create trigger full before insert on tblGameArchive begin select raise(fail, 'disk full'); end");
    }
    saveEndedGame(game, result_X_WON, player_MAN, player_MAN, win_MAN, nullptr);
    CHECK(getGameSummary(game).nGames == 0);
    CHECK_FALSE(saveGameInArchive(game, result_NONE, L"a", L"b", L""));
}

TEST_CASE("weights and problems are kept") {
    ArchiveRun run;
    BaseGame& game = run.use<Breakthrough>();
    REQUIRE(game.m_vecEAttributes.size() > 1);
    game.m_vecEAttributes[1].values[8] = 0.125;
    CHECK(saveGameEA(game));
    CHECK(saveGameEA(game));
    game.m_vecEAttributes[1].values[8] = 7;
    loadGameEA(game);
    CHECK(game.m_vecEAttributes[1].values[8] == 0.125);

    run.play(L"a2-a3");
    CHECK(saveProblem(game, L"Mate in none", 3));
    CHECK(run.engine.m_moveNumber == 0);
    CHECK(run.number("select movesToSolve from tblPuzzle") == 1);
}
