// What game files cost: a collection of 10,000 chess games, its replay and import, and the save after each
// move.
#include "measure.h"
#include "program.h"

#include "base/files.h"
#include "base/random.h"
#include "core/files/gamefile.h"
#include "core/files/gamerecord.h"
#include "store/databasestore.h"

#include <QCoreApplication>
#include <QTemporaryDir>

// Played at random, as other programs write it.
static std::wstring game(Program& p, int number) {
    constexpr int HALF_MOVES = 90;
    p.engine.startNewGame();
    std::vector<XMove> moves(MAX_MOVES);
    std::wstring text =
        L"[Event \"Open\"]\n[Site \"London\"]\n[Date \"19" + std::to_wstring(10 + number % 90) +
        L".05.17\"]\n[Round \"" + std::to_wstring(number % 11) + L"\"]\n[White \"Player " +
        std::to_wstring(number * 7 % 1000) + L"\"]\n[Black \"Player " + std::to_wstring(number * 11 % 1000) +
        L"\"]\n[Result \"1-0\"]\n[WhiteElo \"" + std::to_wstring(1800 + number % 900) + L"\"]\n\n";
    for (int i = 0; i < HALF_MOVES && !p.base.m_pGame->m_isEnded; ++i) {
        int const count = p.base.m_pGame->legalMoves(moves.data(), p.engine.m_sideToMove);
        XMove const move = moves[mylb::getMyRandValue(count)];
        p.engine.m_chosenType = move.type;
        p.engine.doMove(mtype_PERMANENT, p.board.cell(move.to), p.board.cell(move.from));
        if (i % 2 == 0) text += std::to_wstring(i / 2 + 1) + L". ";
        p.board.toString(text, notation_CHESS, p.engine.m_history[i], false, 0);
        text += i % 20 == 7 ? L" {quite good}\n" : L" ";
    }
    return text + L"1-0\n\n";
}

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
    for (int i = 0; i < IMPORTED; ++i) text += game(p, i);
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
