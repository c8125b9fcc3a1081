#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring mills(BaseGame const&); // that stand on the board; empty: another game

} // namespace chat
