// Every way back into a game brings the whole game back.
#include "base/files.h"
#include "base/text.h"
#include "core/files/gamefile.h"
#include "core/files/replay.h"
#include "core/play/endreason.h"
#include "games/settings.h"
#include "run.h"

#include <doctest/doctest.h>
#include <functional>

namespace {

using Sight = std::vector<std::pair<char const*, std::wstring>>; // what a person sees of a game

Sight look(Run& run) {
    BaseGame const& game = *run.base.m_pGame;
    XEngine const& engine = run.engine;
    auto const numbers = [](auto... values) {
        std::wstring text;
        ((text += std::to_wstring((long long)(values)) + L' '), ...);
        return text;
    };
    auto const rating = [&](STONE side) { // a computer's is its level
        return run.board.m_players[side].kind == player_MAN ? game.m_ratings[side] : 0;
    };
    return {{"game", game.m_displayName},
            {"rules", numbers(game.m_rows, game.m_cols, game.getSubCode(), game.chosenSubCode())},
            {"position", run.board.saveToString(STONE_X) + game.getStoneInfoText() +
                             numbers(game.getStoneInfo(STONE_X), game.getStoneInfo(STONE_O))},
            {"place", numbers(engine.m_moveNumber, engine.m_historyLength)},
            {"moves", nuvik::moveList(engine.m_historyLength, true, L",")},
            {"result", numbers(game.m_isEnded, game.m_result, run.base.m_mode)},
            {"told", game.m_isEnded ? engine.m_endText : L""},
            {"why", game.m_isEnded ? nuvik::whyEnded(engine) : L""},
            {"names", run.board.getPlayerName(STONE_X) + L" - " + run.board.getPlayerName(STONE_O)},
            {"clocks", numbers(game.m_usedTime[0], game.m_usedTime[1])},
            {"date", numbers(game.m_gameYear, game.m_gameMonth, game.m_gameDay)},
            {"header", game.m_event + numbers(rating(STONE_X), rating(STONE_O))},
            {"opening", numbers(game.m_openingIndex)},
            {"computer is to move", numbers(engine.isComputersTurn())}};
}

void begin(Run& run, GameSettings const& settings, std::initializer_list<wchar_t const*> moves) {
    run.base.setGameForCode(settings.code);
    run.engine.startNewGame();
    for (wchar_t const* const move : moves) {
        CAPTURE(move);
        REQUIRE(run.base.doMoveFromString(move, run.base.m_pGame->getMoveNotation()) != move_INVALID);
    }
}

void playToItsEnd(Run& run, GameSettings const& settings) {
    begin(run, settings, {});
    BaseGame& game = *run.base.m_pGame;
    while (!game.m_isEnded) {
        XMove const move = game.legalMoveList(run.engine.m_sideToMove).front();
        REQUIRE(run.engine.doMove(mtype_PERMANENT, move) != move_INVALID);
    }
}

void openResigned(Run&) {
    nuvik::GameInfo info;
    info.m_gameCode = game_CHESS;
    info.m_subType = 1;
    info.m_result = result_X_WON;
    info.m_nameX = L"Ann";
    info.m_nameO = L"Ben";
    info.m_levelX = 2700;
    info.m_event = L"Final";
    info.m_year = 1992;
    info.m_month = 10;
    info.m_day = 4;
    info.m_moves = L"e2-e4@5(good, but risky (?)),e7-e5@7,g1-f3";
    REQUIRE(nuvik::loadGame(info, nuvik::file_NATIVE) == L"");
}

std::pair<char const*, std::function<void(Run&)>> const GAMES[] = {
    {"a mate",
     [](Run& run) {
         begin(run, settings::Chess, {L"f2-f3", L"e7-e5", L"g2-g4", L"d8-h4"});
     }},
    {"lost on time",
     [](Run& run) {
         begin(run, settings::Chess, {L"e2-e4", L"e7-e5"});
         run.base.m_pGame->m_gameTimeLimit = 60;
         run.base.m_pGame->m_usedTime[0] = run.engine.m_history[0].duration = 61;
         REQUIRE(run.play(L"d2-d4") == move_LOSE);
         run.base.m_pGame->m_gameTimeLimit = 0;
     }},
    {"opened, given up in 1992", openResigned},
    {"somebody looks back",
     [](Run& run) {
         begin(run, settings::Breakthrough, {L"a2-a3", L"a7-a6", L"b2-b3"});
         run.engine.back(false, 2);
     }},
    {"the computer is to move",
     [](Run& run) {
         run.setPlayers(player_MAN, player_COMPUTER);
         begin(run, settings::Chess, {L"e2-e4"});
         run.base.m_pGame->m_openingIndex = 3;
     }},
    {"four in a row",
     [](Run& run) {
         begin(run, settings::Stack4, {L"a1", L"b1", L"a2", L"b2", L"a3", L"b3", L"a4"});
     }},
    {"the loser can't move", [](Run& run) { playToItsEnd(run, settings::Clobber); }},
    {"the loser is shut in", [](Run& run) { playToItsEnd(run, settings::Isola); }},
    {"men in hand",
     [](Run& run) {
         begin(run, settings::NineMenMorris, {L"a1", L"d2", L"a4", L"d3"});
     }},
};

// Whoever opens a game chooses its players, its opening and the place in it anew.
void openAgain(Run& run, std::function<std::wstring()> const& open) {
    auto const players = run.board.m_players;
    int const opening = run.base.m_pGame->m_openingIndex, place = run.engine.m_moveNumber;
    begin(run, settings::Amazons, {});
    REQUIRE(open() == L"");
    run.board.m_players = players;
    run.base.m_pGame->m_openingIndex = opening;
    nuvik::showMove(place);
}

struct Road {
    char const* name;
    std::function<void(std::unique_ptr<Run>&, TestFolder const&)> go;
};

Road const ROADS[] = {
    {"Prev and Next",
     [](auto& run, auto&) {
         if (run->engine.m_moveNumber < run->engine.m_historyLength) return; // they would lead elsewhere
         run->base.onCommand(msg_UNDO);
         run->base.onCommand(msg_FORWARD);
     }},
    {"another game",
     [](auto& run, auto&) {
         BaseGame* const game = run->base.m_pGame;
         begin(*run, settings::Amazons, {});
         run->base.setGame(game);
     }},
    {"a restart and its Undo",
     [](auto& run, auto&) {
         run->base.onCommand(msg_RESTART);
         run->base.bringBackGame();
     }},
    {"another size and its Undo",
     [](auto& run, auto&) {
         run->base.m_pGame->setSizes(run->base.m_pGame->getTotalSizes() - 1);
         run->engine.startNewGame();
         run->base.bringBackGame();
     }},
    {"an opened game and its Undo",
     [](auto& run, auto&) {
         nuvik::GameInfo info;
         info.m_gameCode = run->base.m_pGame->m_gameCode;
         auto const players = run->board.m_players;
         REQUIRE(nuvik::loadGame(info, nuvik::file_NATIVE) == L"");
         run->board.m_players = players;
         run->base.bringBackGame();
     }},
    {"set-up and Cancel",
     [](auto& run, auto&) {
         run->board.setSetupMode(setup_EDITING);
         run->board.setBoardTo(STONE_FREE);
         run->base.leaveSetup();
     }},
    {"set-up, then another game",
     [](auto& run, auto&) {
         BaseGame* const game = run->base.m_pGame;
         run->board.setSetupMode(setup_EDITING);
         run->base.setGameForCode(settings::Amazons.code);
         run->base.setGame(game);
     }},
    {"the next start of the program",
     [](auto& run, auto& folder) {
         auto const players = run->board.m_players;
         REQUIRE(run->base.onStop() == L"");
         run.reset();
         run = std::make_unique<Run>(folder.path("x.db"));
         run->board.m_players = players;
     }},
    {"a crash",
     [](auto& run, auto& folder) {
         REQUIRE(mylb::saveText(folder.path("mv.txt"), nuvik::gameText()) == L"");
         begin(*run, settings::Amazons, {});
         REQUIRE(nuvik::resumeFile(folder.path("mv.txt")) == L"");
     }},
    {"a file",
     [](auto& run, auto& folder) {
         REQUIRE(nuvik::saveFile(folder.path("game.txt")) == L"");
         openAgain(*run, [&] { return nuvik::loadFile(folder.path("game.txt")); });
     }},
    {"the archive",
     [](auto& run, auto&) {
         if (run->engine.m_moveNumber < run->engine.m_historyLength) return; // it takes the moves shown
         BaseGame& game = *run->base.m_pGame;
         game.saveGame(true);
         if (!nuvik::isGameInArchive(game))
             REQUIRE(nuvik::saveGameInArchive(game, game.m_result, run->board.getPlayerName(STONE_X),
                                              run->board.getPlayerName(STONE_O), L""));
         openAgain(*run, [] { return nuvik::loadGameFromArchive(g_XDB.coundRecords("tblGameArchive")); });
     }},
};

} // namespace

TEST_CASE("no way back into a game loses a part of it") {
    for (auto const& [game, play] : GAMES) {
        for (Road const& road : ROADS) {
            TestFolder const folder;
            auto run = std::make_unique<Run>(folder.path("x.db"));
            run->setPlayers(player_MAN, player_MAN);
            play(*run);
            if (run->base.m_mode == mode_GAME_OVER) run->base.setMode(mode_NEW_GAME); // the result was read
            Sight const before = look(*run);
            road.go(run, folder);
            Sight const after = look(*run);
            for (size_t i = 0; i < before.size(); ++i) {
                if (after[i].second == L"The database doesn't tell why") continue;
                auto const told = [&](Sight const& sight) {
                    return mylb::unicodeStringToStdString(sight[i].second);
                };
                std::string const where = std::string(game) + ", " + road.name + ", " + before[i].first;
                CHECK_MESSAGE(told(after) == told(before), where);
            }
        }
    }
}

TEST_CASE("an end is stored once, however often its last move is played, and also after a crash") {
    TestFolder const folder;
    auto const archived = [] {
        nuvik::OpenDB const database;
        return g_XDB.getOneIntField("select count(*) from tblGameArchive", {}, -1);
    };
    std::wstring text;
    {
        Run run(folder.path("x.db"));
        run.setPlayers(player_MAN, player_MAN);
        begin(run, settings::Chess, {L"f2-f3", L"e7-e5", L"g2-g4", L"d8-h4"});
        run.engine.back(false, 1);
        begin(run, settings::Isola, {});
        run.base.setGameForCode(game_CHESS);
        REQUIRE(run.play(L"d8-h4") == move_WIN);
        CHECK(archived() == 1);
        text = nuvik::gameText();
    }
    Run run(folder.path("y.db"));
    for (auto const& [isDue, count] : {std::pair{false, 0}, {true, 1}}) {
        std::wstring const due = isDue ? L"EndIsDue=1\n" : L"";
        REQUIRE(mylb::saveText(folder.path("mv.txt"),
                               L"[GAME]\n" + due + text.substr(text.find(L'\n') + 1)) == L"");
        REQUIRE(nuvik::resumeFile(folder.path("mv.txt")) == L"");
        CHECK(archived() == count);
    }
}

TEST_CASE("after a file of another variant a position that is set up has one set of rules") {
    TestFolder const folder;
    Run run(folder.path("x.db"));
    for (auto const& game : run.games) {
        if (game->m_isPuzzle || game->chosenSubCode() != 0) continue;
        nuvik::GameInfo info;
        info.m_gameCode = game->m_gameCode;
        info.m_subType = 1;
        if (!nuvik::loadGame(info, nuvik::file_NATIVE).empty() || game->getSubCode() != 1) continue;
        run.board.setSetupMode(setup_EDITING);
        if (!run.board.setSetupMode(setup_PLAYED)) continue;
        CAPTURE(mylb::unicodeStringToStdString(game->m_displayName));
        CHECK(game->getSubCode() == 0);
        auto const moves = [&] { return game->legalMoveList(run.engine.m_sideToMove); };
        std::vector<XMove> const fromSetup = moves();
        run.engine.startNewGame(game->m_boardSetup, game->m_gameSetup);
        CHECK(moves() == fromSetup);
    }
}
