// Finished games, and how many of them each side won.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/board/codes.h"
#include "store/openings.h"
#include "store/sqlmanager.h"

class BaseGame;

namespace nuvik {

struct GameInfo;

struct ArchiveRow {
    using Columns = std::map<std::string, mylb::SqlValue>;

    Variant variant;
    Columns columns;
};

// All that is stored of the game that has just ended on the board. It can wait for a database that is locked.
struct EndedGame {
    // info: the header of an imported game, which counts for no player.
    EndedGame(BaseGame const&, GAME_RESULT, GAME_PLAYER x, GAME_PLAYER o, WIN_PLAYER, GameInfo const* info);

    // Archive, statistics and counters, all or nothing. A game that is archived already changes nothing. The
    // reason of a failure, empty: there was none.
    std::wstring save(bool* wasArchived = nullptr) const;

    ArchiveRow row;
    bool isImported;
    STONE side; // that won, free: none
    WIN_PLAYER winner;
    int opening;                                // its id, 0: none
    std::vector<std::wstring> moves, positions; // for the games that keep statistics of them
};

inline void saveEndedGame(BaseGame const& game, GAME_RESULT result, GAME_PLAYER x, GAME_PLAYER o,
                          WIN_PLAYER winner, GameInfo const* info) {
    EndedGame(game, result, x, o, winner, info).save();
}

bool isGameInArchive(BaseGame const&); // false also if the archive can't be read
bool saveGameInArchive(BaseGame const&, GAME_RESULT, std::wstring const& nameX, std::wstring const& nameO,
                       std::wstring const& comments);
// The person's game with the same moves, as far as it was commented on until now, 0: there is none.
int findCommentedGame(BaseGame const&);
// It gets the comments on the moves, and what else isn't empty.
bool updateGameInArchive(int id, BaseGame const&, std::wstring const& nameX, std::wstring const& nameO,
                         std::wstring const& comments);
std::wstring loadGameFromArchive(int id); // onto the board; the reason of a failure, empty: there was none
bool deleteGamesFromArchive(BaseGame const&, std::vector<int> const& ids); // all of them or none
int whenGameWasPlayed(BaseGame const&); // days ago, 0: today or never, -1: unknown

bool getGameCounts(BaseGame const&, int& own, int& imported); // of all its variants; false: not read

struct GameSummary {
    int nGames = 0, xWin = 0, oWin = 0, cWin = 0, mWin = 0; // won by X, O, computers, people
};
GameSummary getGameSummary(BaseGame const&); // of the variant in force
GameSummary getSummaryOfAllVariants(BaseGame const&);
void clearGameSummary(BaseGame const&);

} // namespace nuvik
