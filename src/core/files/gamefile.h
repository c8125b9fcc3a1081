// Games in files: the program's own format, and the tag formats of chess (PGN), draughts (PDN) and shogi
// (PSN).
#pragma once

#include "core/files/gameinfo.h"

#include <functional>
#include <string>
#include <vector>

namespace nuvik {

struct GameFile {
    FILE_GAME_TYPE type = file_NATIVE;
    std::vector<GameInfo> games;
    std::wstring error; // empty: everything was read; else the games before it are there
};

FILE_GAME_TYPE gameFileType(std::wstring const& path); // by the extension
GameFile readGameFile(std::wstring const& path);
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

// Each game whose moves can be played goes into the archive; the person's own game is back afterwards.
// False: the database took none of them.
bool saveGameInDataBase(std::vector<GameInfo> const&, FILE_GAME_TYPE, std::function<void()> const& step = {});

// ----- the list of a file's games
enum FILE_GAME_COL : int {
    filecol_NAME_X,
    filecol_NAME_O,
    filecol_RESULT,
    filecol_ROUND,
    filecol_EVENT,
    filecol_SITE,
    filecol_LEVEL_X,
    filecol_LEVEL_O,
    filecol_UNUSED,
    filecol_ECO,
    filecol_DATE,
    filecol_PLIES,
    FILE_COLUMNS,
};

int compare(GameInfo const&, GameInfo const&, FILE_GAME_COL);
void sortGameInfo(std::vector<GameInfo>&, FILE_GAME_COL, bool ascending);

// The columns that hold anything.
struct GameInfoActive {
    int m_columnCount = 0;
    bool m_hasColumn[FILE_COLUMNS] = {};

    int getFileExistingCols(std::vector<GameInfo> const&);
    FILE_GAME_COL getIndex(int visible) const;
    std::wstring getData(int visible, GameInfo const&) const;
    static std::wstring getName(FILE_GAME_COL);
    static std::wstring getToolTip(FILE_GAME_COL);
};

} // namespace nuvik
