// What game files cost: a collection of 10,000 chess games, its replay and import, and the save after each
// move.
#include "bareprogram.h"
#include "measure.h"
#include "randompgn.h"

#include "base/files.h"
#include "base/random.h"
#include "core/files/gamefile.h"
#include "core/files/replay.h"
#include "store/databasestore.h"

#include <QCoreApplication>
#include <QTemporaryDir>

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    QTemporaryDir const folder;
    Program p;
    mylb::seedRandom(1);
    DatabaseStore store;
    GameStore::use(&store);
    nuvik::startDatabase(folder.filePath("x.db").toStdWString(), 6);
    p.base.setGameForCode(game_CHESS);
    p.engine.m_notify = p.engine.m_handleEnd = false;

    constexpr int GAMES = 10'000, IMPORTED = 2'000;
    std::wstring text;
    for (int i = 0; i < IMPORTED; ++i) text += randomPgn(p.base, i);
    std::wstring all;
    for (int i = 0; i < GAMES / IMPORTED; ++i) all += text;
    std::wstring const path = folder.filePath("games.pgn").toStdWString();
    if (!mylb::saveText(path, all).empty()) return 1;
    std::printf("%d games, %.1f MB\n", GAMES, double(all.size()) / 1e6);

    nuvik::GameFile file;
    measure("opening the file", [&] { file = nuvik::readGameFile(path); });
    measure("replaying them all", [&] {
        for (nuvik::GameInfo const& game : file.games) nuvik::replay(game, file.type);
    });
    file.games.resize(IMPORTED);
    measure("importing 2,000 games", [&] { nuvik::saveGameInDataBase(file.games, file.type); });

    p.base.m_pGame->setSubCode(1); // no fifty-move rule
    std::wstring moves;
    for (int i = 0; i < 225; ++i) moves += L"g1-f3,g8-f6,f3-g1,f6-g8,";
    measure("loading a game of 900 moves", [&] { p.base.movesFromString(moves, {}, {}, notation_AN, true); });
    std::printf("%d moves\n", p.engine.m_moveNumber);
    std::wstring const saved = folder.filePath("game.txt").toStdWString();
    measure("its text", [] { nuvik::gameText(); });
    measure("saving it", [&] { (void)nuvik::saveFile(saved); });
    GameStore::use(nullptr);
    return 0;
}
