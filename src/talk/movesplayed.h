// The moves that have been made in the game on the board.
#pragma once
#include <string>

class BaseGame;

namespace chat {

// All of them, or the one that is asked for by its number.
std::wstring movesPlayed(BaseGame const&, std::wstring const& question);

} // namespace chat
