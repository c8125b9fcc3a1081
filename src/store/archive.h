// Finished games, and how many of them each side won.
#pragma once
#include <string>

#include "core/board/codes.h"

class BaseGame;

namespace nuvik {

struct GameInfo;

// The end of a game: archive, statistics and counters, all or nothing. A game that is archived already
// changes nothing. info: the header of an imported game, which counts for no player.
void saveEndedGame(BaseGame const&, GAME_RESULT, GAME_PLAYER x, GAME_PLAYER o, WIN_PLAYER,
                   GameInfo const* info);

int isGameInArchive(BaseGame const&); // 1 yes, 0 no, -1 unknown
bool saveGameInArchive(BaseGame const&, GAME_RESULT, std::wstring const& nameX, std::wstring const& nameO,
                       std::wstring const& comments, GameInfo const* info);
void loadGameFromArchive(int id); // onto the board
bool deleteGameFromArchive(int id);
bool deleteGameFromArchive(BaseGame const&, int myGame); // 0 imported, 1 own, 2 all
int whenGameWasPlayed(BaseGame const&);                  // days ago, 0: today or never, -1: unknown

void getGameCounts(BaseGame const&, int& own, int& imported);

struct GameSummary {
    int nGames = 0, xWin = 0, oWin = 0, cWin = 0, mWin = 0; // won by X, O, computers, people
};
GameSummary getGameSummary(BaseGame const&);
void clearGameSummary(BaseGame const&);

} // namespace nuvik
