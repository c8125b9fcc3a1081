// Where something is typed: the same words mean one thing in a game and another while a position is set up.
#pragma once
#include <string>
#include <vector>

class BaseGame;

namespace chat {

inline constexpr wchar_t const* SETUP = L"set-up";

std::vector<std::wstring> placesOf(BaseGame const&); // its name, and its groups in the menu New Game
std::vector<std::wstring> placesNow();

} // namespace chat
