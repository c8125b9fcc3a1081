// What the pieces of chess are worth by the usual count. The sentences are empty in other games.
#pragma once
#include "core/board/codes.h"

#include <string>

class BaseGame;

namespace chat {

int worthOf(STONE_TYPE); // a pawn is 1, a king nothing

std::wstring materialLead(BaseGame const&);
std::wstring worthOfNamed(BaseGame const&, std::wstring const& question); // "How much is a rook?"

// Of giving what is named first for the rest: "my rook for his bishop and a pawn". Empty: no trade is named.
std::wstring fairnessOf(BaseGame const&, std::wstring const& trade);

} // namespace chat
