// The score of Go, what White gets for moving second, and the room that a group has.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring scoreOfGo(BaseGame const&);                               // if both passed now
std::wstring komi(BaseGame const&);                                    // empty: another game
std::wstring liberties(BaseGame const&, std::wstring const& question); // of the stones named; empty: none is

} // namespace chat
