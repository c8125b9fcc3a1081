// What the bot knows of the game on the board. While the computer thinks, none of it reads the position.
#pragma once
#include "core/board/codes.h"

#include <string>

class BaseGame;

namespace chat {

std::wstring boardFact(std::wstring const& name); // whole sentences; empty: no such fact

bool awaitsDice(BaseGame const&);
std::wstring lastTurnOf(STONE); // "c3-e5, e5-g7"; empty: the side hasn't moved

} // namespace chat
