// What concerns the king in the games of chess.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring check(BaseGame const&);
std::wstring castling(BaseGame const&, std::wstring const& question); // of the side that it asks for
std::wstring pins(BaseGame const&);                                   // empty: not in this game, or not now
std::wstring opposition(BaseGame const&);                             // who has it; empty: likewise
std::wstring quietMoves(BaseGame const&);   // without a capture or a pawn move; empty: likewise
std::wstring enPassantNow(BaseGame const&); // whether it can be done; empty: likewise
std::wstring timesHere(BaseGame const&);    // how often the position has been there; empty: likewise

} // namespace chat
