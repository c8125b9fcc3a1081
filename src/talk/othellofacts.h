// What is asked of a position of Othello.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring corners(BaseGame const&);     // who holds them, and which can be had now
std::wstring movesOfBoth(BaseGame const&); // how many each side has; empty: that can't be told now

} // namespace chat
