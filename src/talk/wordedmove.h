// Moves that are told in words: "take his bishop with my queen", "the left rook two up", "castle long", "push
// the box to the right", "drop it in column 3".
#pragma once
#include "core/board/move.h"

#include <optional>
#include <string>
#include <vector>

namespace chat {

// The answer: what was played, which moves it may mean, or that there is no such one. Empty: no move is told.
std::wstring playInWords(std::wstring const& sentence);

std::wstring playWalk(std::wstring const& letters); // "uurD"; empty: that is none

// The legal ones that fit, of "Is Nxe5 sound?", too. Nothing: no move is told.
std::optional<std::vector<XMove>> movesToldIn(std::wstring const& sentence);

// Whether such a move is possible now, and which ones are. Empty: no move is told.
std::wstring whetherPossible(std::wstring const& sentence);

} // namespace chat
