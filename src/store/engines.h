// The outside engines that the person added.
#pragma once

#include <string>

class ExternalEngine;

namespace nuvik {

// Adds the stored engines to ExternalEngine::all. One whose program is gone loses its row, and the answer
// says so to the person; empty: there is nothing to say.
std::wstring loadEngines();
// The true outcome: a game has each name and each program once.
bool insertEngine(ExternalEngine&); // gives it its id
bool updateEngine(ExternalEngine const&);
bool removeEngine(ExternalEngine const&);

} // namespace nuvik
