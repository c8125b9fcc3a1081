// What a played move was worth.
#pragma once

class XEngine;

namespace nuvik {

// For the mover, as the game judged it. The move that has ended the game is worth its result: who takes the
// last piece may have lost by it.
double worthOfMove(XEngine const& engine, int index);

} // namespace nuvik
