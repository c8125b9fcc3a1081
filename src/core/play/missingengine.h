// When an outside engine isn't there, or gives no move.
#pragma once

#include <cstdint>
#include <string>

class BaseGame;
class ExternalEngine;

namespace nuvik {

// How to get one, if only an outside engine plays the game and there is none; else empty.
std::wstring whyEngineNeeded(BaseGame const&);
// True: that is so, and the person has been told.
bool refusedWithoutEngine(BaseGame const&);
// False, with a message: the engine needs a time for the game, and this is none.
bool isValidGameTime(ExternalEngine const&, int64_t seconds);

// The computer's turn ends without a move, and so does a match. The game stays as it is, and nothing tries
// again until the person does something.
void dropEngineTurn();
void failEngineTurn(ExternalEngine const&, std::wstring const& whatItDid); // the same, with a message

} // namespace nuvik
