// Which engine plays for the computer in the game on the board.
#pragma once

#include <vector>

class BaseGame;
class ExternalEngine;

namespace nuvik {

// The rows of the selectors. Null stands for the built-in search.
std::vector<ExternalEngine*> engineChoices(BaseGame const&);
// False, with a message: it doesn't play on this board, or without a game time.
bool canPlay(ExternalEngine const&);
// If the computer is to move, the chosen one does so. False: it is refused, with a message.
bool chooseEngine(ExternalEngine*);

// These two end the engine's process, and a turn or a match that needs it.
void replaceInGame(ExternalEngine&, ExternalEngine const& changed);
void removeFromGame(ExternalEngine&); // which is the end of the record
void resumeComputer();                // after them, if its move is due

} // namespace nuvik
