// A head start in chess.
#pragma once
#include <string>

namespace chat {

// "Play without your queen", "give me rook odds": the pieces come off, in a new game or in that on the board.
// Empty: no piece is named that could.
std::wstring giveOdds(std::wstring const& wish);

} // namespace chat
