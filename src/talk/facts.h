// What the bot knows of the games, in whole sentences. Each fact is made when it is asked for. While the
// computer thinks, none of them reads the position.
#pragma once
#include "core/board/codes.h"

#include <string>

class BaseGame;

namespace chat {

// For <bot name="..."/>. named: the game that the question speaks of, null: the one on the board. Empty: no
// such fact.
std::wstring fact(std::wstring const& name, BaseGame const* named = nullptr);

std::wstring lastTurnOf(STONE); // "c3-e5, e5-g7"; empty: the side hasn't moved

} // namespace chat
