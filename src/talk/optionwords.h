// The options in a game's own menu, as they are told in words.
#pragma once
#include <string>

namespace chat {

// "Komi: 6.5 please", "Flying rules: turn that off". Empty: there is no such option, or no choice is named.
std::wstring chooseOption(std::wstring const& titleAndWords);

} // namespace chat
