// What the pieces of chess are worth by the usual count. Both are empty in other games.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring materialLead(BaseGame const&);

// Of giving what is named first for the rest: "my rook for his bishop and a pawn". Empty: no trade is named.
std::wstring fairnessOf(BaseGame const&, std::wstring const& trade);

} // namespace chat
