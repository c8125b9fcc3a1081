// Games in files: the program's own format, and the tag formats of chess (PGN), draughts (PDN) and shogi
// (PSN).
#pragma once

#include "core/files/gameinfo.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace nuvik {

struct GameFile {
    FILE_GAME_TYPE type = file_NATIVE;
    std::vector<GameInfo> games;
    std::wstring error; // empty: everything was read; else the games before it are there
};

// By the extension; but the program's own files may have any name.
FILE_GAME_TYPE gameFileType(std::wstring const& path);
// meanwhile is called again and again while a long file is read.
GameFile readGameFile(
    std::wstring const& path, std::function<void()> const& meanwhile = [] {});
int getGameType(std::wstring const& path); // the first PDN game type in the file, 0 none, -1 no file

std::wstring gameText(); // the current game as the program's own files hold it, with the place shown

// These answer with the reason of a failure, empty when all went well; a refused game leaves the one on the
// board.
std::wstring saveFile(std::wstring const& path); // the current game
std::wstring loadGame(GameInfo const&, FILE_GAME_TYPE);
std::wstring loadFile(std::wstring const& path); // its first game
// A game of the person's own that was put aside: at the place shown, with the players as they are.
std::wstring resumeFile(std::wstring const& path);

// The paths read last, the newest at the end.
std::vector<std::wstring> const& getRecentFiles();

struct ImportCounts {
    int added = 0, known = 0; // as they stand in the file
    int cutShort = 0;         // archived up to a move that can't be played
    int failed = 0;
    std::wstring error; // of the database, which ended the import

    int total() const { return added + known + cutShort + failed; }
};

// Each game whose moves can be played goes into the archive; the person's own game is back afterwards.
// goesOn is asked after each game. The counts are added to those that are handed in.
ImportCounts saveGameInDataBase(std::span<GameInfo const>, FILE_GAME_TYPE,
                                std::function<bool()> const& goesOn = {}, ImportCounts = {});

} // namespace nuvik
