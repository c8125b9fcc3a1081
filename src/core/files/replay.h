// The record of the game on the board, and games played from their records.
#pragma once

#include "core/files/gameinfo.h"

#include <vector>

class BaseGame;

namespace nuvik {

constexpr wchar_t const* PROGRAM_AS_PLAYER = L"Nuvik"; // in files, a computer without a name

// The first moves of the game on the board; the separator stands after every tenth.
std::wstring moveList(int count, bool withTimes, wchar_t const* tenthSeparator);

// The first ones of a list, without their times and comments.
std::vector<std::wstring> movesAlone(std::wstring const& list, size_t most = size_t(-1));
std::wstring movesToRead(std::wstring const& list); // in short lines
// Both are the same game, and no move has lost its comment since.
bool isCommentedFurther(std::wstring const& list, std::wstring const& before);

// The place in the game on the board, -1: its end.
int shownMove();
void showMove(int place);

GameInfo currentGame();
// All but players and single moves, of a game that isn't on the board.
GameInfo storedGame(BaseGame const&);

// Null: it isn't played here; the error tells why.
BaseGame* gameFor(GameInfo const&, std::wstring& error);
// Size, level, and the variant for this one game. False: there is no such level.
bool configure(BaseGame&, GameRules const&, std::wstring const& gameSetup);

// Plays the record in the controller's game as far as it can; XBase::m_errorText tells where its moves stop.
// False: there is no such start position, and the game has its usual one.
bool replay(GameInfo const&, FILE_GAME_TYPE);
// What a replay has left on the board, with a note if it stopped early.
void showOpenedGame();

} // namespace nuvik
