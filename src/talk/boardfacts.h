// What the bot knows of the game on the board. While the computer thinks, none of it reads the position.
#pragma once
#include "core/board/codes.h"

#include <string>

class BaseGame;

namespace chat {

// In whole sentences; empty: no such fact. The question may name a piece or a cell.
std::wstring boardFact(std::wstring const& name, std::wstring const& question);

bool isPerson(STONE side);
bool isAgainstComputer();
std::wstring sideName(STONE); // "White (you)"
std::wstring whyNoPlay();     // why no game is going on; empty: one is
std::wstring whyNoPosition(); // why the position can't be read; empty: it can

bool awaitsDice(BaseGame const&);
std::wstring lastTurnOf(STONE); // "c3-e5, e5-g7"; empty: the side hasn't moved

} // namespace chat
