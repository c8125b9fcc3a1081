// What the bot thinks of a move that hasn't been played yet.
#pragma once
#include <string>

class BaseGame;

namespace chat {

// "Is Nxe5 sound?", "should I take his pawn with my queen?" Empty: the question tells no move.
std::wstring judgeToldMove(BaseGame const&, std::wstring const& question);

std::wstring forcedWin(BaseGame const&);   // whether a side can force one, and in how many moves
std::wstring pieceToMove(BaseGame const&); // a hint that doesn't tell the move; empty: there is none

} // namespace chat
