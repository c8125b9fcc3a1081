// Chess as English books wrote it until about 1980: "P-K4", "Kt-KB3", "BxN", or aloud "pawn to king four". A
// square is named by the piece that begins on its column, and counted from the mover's side.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace chat {

// The legal moves that are written so, as the board names them. Nothing: it isn't that notation.
std::optional<std::vector<std::wstring>> movesInOldNotation(std::wstring const& text);

std::wstring oldSquaresIn(std::wstring const& sentence); // "KB3 is f3 for White, and f6 for Black."

} // namespace chat
