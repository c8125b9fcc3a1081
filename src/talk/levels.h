// How hard a game is: the computer's level, or that of a puzzle.
#pragma once
#include <string>

class BaseGame;

namespace chat {

bool hasLevels(); // the game on the board
std::wstring levelOf(BaseGame const&);
std::wstring levelsOf(BaseGame const&); // by their names
// A number, "+", "-2", "lowest", "highest", "easy", "medium", "hard" or "random"; an empty text only tells.
// Empty: that is no level.
std::wstring changeLevel(std::wstring const& wanted);
// As in "give me a hard one" or "a bit easier"; else the other.
std::wstring levelWantedIn(std::wstring const& sentence, std::wstring const& other);

} // namespace chat
