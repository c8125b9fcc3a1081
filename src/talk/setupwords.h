// A position that is set up by typing: "put the white king on g1 and the black one on g8".
#pragma once
#include <string>

namespace chat {

std::wstring placeTyped(std::wstring const& text); // empty: the text names no pieces and cells
std::wstring placeStart();                         // the pieces as a game begins
std::wstring swapPieces();                         // each becomes the other side's
std::wstring whetherPlayable();                    // may a game begin from this position, and if not, why

} // namespace chat
