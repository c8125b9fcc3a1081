// The three pages that tell of a game: its goal, its rules, its history.
#pragma once

#include <string>

class BaseGame;

namespace nuvik {

// The text of that key. One of the game's own stands under the game's picture and name.
std::wstring pageText(BaseGame const&, std::wstring const& key);

} // namespace nuvik
