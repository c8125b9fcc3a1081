// What the database costs: start, end, import, and the statistics of next moves.
#include "base/applbase.h"
#include "base/logger.h"
#include "base/messages.h"
#include "base/random.h"
#include "core/files/gameinfo.h"
#include "core/play/xbase.h"
#include "games/registry.h"
#include "games/sudoku/library.h"
#include "measure.h"
#include "store/databasestore.h"

#include <QCoreApplication>
#include <QTemporaryDir>

// Eighty half-moves. The first four are pawns' steps of one row, four choices each.
static std::wstring randomGame() {
    std::wstring moves;
    for (int i = 0; i < 80; ++i) {
        int const choice = mylb::getMyRandValue(i < 4 ? 4 : 60);
        std::wstring const column(1, wchar_t((i / 2 % 2 ? L'e' : L'a') + choice % 4));
        if (i) moves += L',';
        moves += column + (i % 2 ? L"7-" : L"2-") + column +
                 (i < 4 ? i % 2 ? L"6" : L"3" : std::to_wstring(choice));
    }
    return moves;
}

static void archive(BaseGame& game, int count) {
    nuvik::GameInfo info;
    info.m_nameX = L"Steinitz, Wilhelm";
    info.m_nameO = L"Anderssen, Adolf";
    nuvik::OpenDB const database;
    mylb::Transaction transaction(g_XDB);
    for (int i = 0; i < count; ++i) {
        game.m_movesText = randomGame();
        nuvik::saveEndedGame(game, GAME_RESULT(i % 3), player_MAN, player_MAN, win_MAN, &info);
    }
    transaction.commit();
}

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    mylb::Logger log;
    mylb::MyApplBase program;
    mylb::loadMessages();
    mylb::seedRandom(1);
    QTemporaryDir folder;
    DatabaseStore store;
    GameStore::use(&store);

    measure("creating the file", [&] { nuvik::startDatabase(folder.filePath("x.db").toStdWString(), 6); });
    BaseBoard board;
    XBase base;
    base.setBoard(&board);
    auto const games = makeGames();
    base.start();
    std::printf("%zu games\n", games.size());
    measure("saving all settings, the first time", [] { nuvik::saveAttributes(); });
    measure("saving all settings", [] { nuvik::saveAttributes(); });
    measure("loading all settings", [] {
        nuvik::OpenDB const database;
        nuvik::loadAttributes();
    });
    measure("storing the library of sudokus", [] { sudoku::shelves(); });

    BaseGame& game = *base.m_pGame;
    measure("archiving 10,000 games", [&] { archive(game, 10'000); });
    archive(game, 90'000);
    std::vector<nuvik::MoveTree> next;
    measure("next moves at the start, 100,000 games", [&] { nuvik::evaluate(next); });
    for (int moves = 1; moves <= 3; ++moves) {
        std::wstring const most = next.front().move;
        base.movesFromString(most, {}, {}, notation_AN, moves == 1);
        measure("the same after one move more", [&] { nuvik::evaluate(next); });
    }
    return 0;
}
