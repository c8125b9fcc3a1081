// The score of Go, and what White gets for moving second.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring scoreOfGo(BaseGame const&); // if both passed now
std::wstring komi(BaseGame const&);      // empty: another game

} // namespace chat
