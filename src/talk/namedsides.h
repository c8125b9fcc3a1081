// The sides of a game by their colours and by who plays them.
#pragma once
#include "core/board/codes.h"

#include <string>

namespace chat {

STONE colourCalled(std::wstring const& word); // "white", "blacks"; free: it is no side's name
STONE sideOfOnlyKing(); // in the games of the north just one side has a king; free: in any other
// The side of the person who says it, as it is told ("I'm black") or played; free: people play both.
STONE personIn(std::wstring const& sentence);
// The side that "white", "my" or "his" means; free: none.
STONE sideCalled(std::wstring const& word, STONE person);

STONE colourNamedIn(std::wstring const& sentence); // the first one; free: none
STONE speaker(); // the person's side against the computer, else the side to move
// "Can he castle?" asks for the other side, "dad says I can't castle" for one's own.
STONE sideAskedFor(std::wstring const& question);

// The name of the side that the person wants to play: "you take white" leaves them the other; "first" or
// "second" of the turns, or "swap" for the one they don't have. Empty: none is named.
std::wstring sideWantedIn(std::wstring const& sentence);

} // namespace chat
