// When an outside engine isn't there, or gives no move.
#pragma once

#include <cstdint>
#include <string>

class BaseGame;
class ExternalEngine;

namespace nuvik {

// True: only an outside engine plays the game, there is none, and the person has been told how to get one.
bool refusedWithoutEngine(BaseGame const&);
// False, with a message: the engine needs a time for the game, and this is none.
bool isValidGameTime(ExternalEngine const&, int64_t seconds);

// The computer's turn ends without a move, and so does a match. The game stays as it is, and nothing tries
// again until the person does something.
void dropEngineTurn();
void failEngineTurn(ExternalEngine const&, std::wstring const& whatItDid); // the same, with a message

} // namespace nuvik
