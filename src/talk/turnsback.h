// How many turns "undo" has to take back: "the last three", "back to move 10", "before I lost my queen",
// or in a puzzle "back to where it was right".
#pragma once
#include <string>

class BaseGame;

namespace chat {

// Empty: none, or it isn't told. 0: nothing has gone wrong yet. "later": the
// game hasn't come to that move.
std::wstring turnsBack(BaseGame const&, std::wstring const& question);

} // namespace chat
