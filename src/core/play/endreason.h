// Why a game is over, in a few words.
#pragma once

#include "core/board/codes.h"

#include <string>

class BaseGame;
class XEngine;

namespace nuvik {

std::wstring whyStuck(BaseGame const&, STONE side);
// What the rules have told; else the game's text "<key>_drawn" or "<key>_won", in which (0) is the winner and
// (1) the loser, or a puzzle's "<key>_lost"; or what the board shows. It is kept with the game, so the sides
// have the names of sidenames.h.
std::wstring whyEnded(XEngine const&);

} // namespace nuvik
