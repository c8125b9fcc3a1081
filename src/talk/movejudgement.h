// What the bot thinks of a move that hasn't been played yet.
#pragma once
#include <string>

class BaseGame;

namespace chat {

// "Is Nxe5 sound?", "should I take his pawn with my queen?" Empty: the question tells no move.
std::wstring judgeToldMove(BaseGame const&, std::wstring const& question);

// "Where should my queen go?", "what is Black's best answer?" Empty: neither a piece nor the other side is
// named.
std::wstring particularAdvice(BaseGame const&, std::wstring const& question);

// In place of the last move of the person. Empty: nothing to judge.
std::wstring betterThanLast(BaseGame const&);

std::wstring forcedWin(BaseGame const&);   // whether a side can force one, and in how many moves
std::wstring pieceToMove(BaseGame const&); // a hint that doesn't tell the move; empty: there is none

} // namespace chat
