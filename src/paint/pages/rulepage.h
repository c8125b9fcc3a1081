// The three pages that tell of a game: its goal, its rules, its history.
#pragma once

#include <string>

class BaseGame;

namespace nuvik {

// The text of that key. One of the game's own stands under the game's picture and name.
std::wstring pageText(BaseGame const&, std::wstring const& key);

// The texts call the sides White and Black. Empty: the board shows them so.
std::wstring coloursText(BaseGame const&);

} // namespace nuvik
