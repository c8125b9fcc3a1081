// How many turns "undo" has to take back: "the last three", "back to move 10", "before I lost my queen".
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring turnsBack(BaseGame const&, std::wstring const& question); // empty: none, or it isn't told

} // namespace chat
