// The openings that the game's book knows by name.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring book(BaseGame const&); // whether there is one
std::wstring openingOnBoard(BaseGame const&);
std::wstring bookMoves(BaseGame const&); // with which it goes on; empty: with none

// "The Sicilian" begins with the moves that all its lines share. Empty: none is named.
std::wstring openingNamedIn(BaseGame const&, std::wstring const& question);
std::wstring playOpening(std::wstring const& name); // in a new game; empty: none is named
// "1. d4 d5 2. c4" begins a game; "d5 c4" goes on with this one, if it can. Empty: these are no moves.
std::wstring playLine(std::wstring const& text);

} // namespace chat
