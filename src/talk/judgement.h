// What the bot thinks of the game on the board: its last search, and the worth that each move got at a
// glance.
#pragma once
#include <string>

class BaseGame;

namespace chat {

bool isSlight(double value); // no more than what one turn usually changes
std::wstring leader(BaseGame const&);
std::wstring plan(BaseGame const&);        // the moves that the search expects
std::wstring depth(BaseGame const&);       // how far it looks
std::wstring worstMove(BaseGame const&);   // of the person, or of both; empty: nothing to judge
std::wstring lastOwnMove(BaseGame const&); // what the person's last move has changed

} // namespace chat
