// A game that only an outside engine can play, while none is installed.
#pragma once

class BaseGame;

namespace nuvik {
// True: it is such a game, and the person has been told where to add an engine.
bool refusedWithoutEngine(BaseGame const&);
} // namespace nuvik
