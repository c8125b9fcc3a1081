// The outside engines that the person added.
#pragma once

class ExternalEngine;

namespace nuvik {

// Adds the stored engines to ExternalEngine::all. One whose program is gone loses its row.
void loadEngines();
// The true outcome: a game has each name and each program once.
bool insertEngine(ExternalEngine&); // gives it its id
bool updateEngine(ExternalEngine const&);
bool removeEngine(ExternalEngine const&);

} // namespace nuvik
