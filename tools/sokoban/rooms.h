// Empty warehouses, put together at random from rectangles, passages and pillars.
#pragma once

#include "games/sokoban/level.h"

namespace sokoban {

constexpr int MAX_FLOOR = 64;

// Each gives walls only: all that isn't floor is wall. The floor is in one piece and has no dead end.
Level cupboard();
Level corridors();
Level longCorridors(); // up to the greatest width
Level pillars();
Level colonnade(); // wide
Level mirrored();  // left like right
Level halls();

// The goals of a room.
Cells scatteredGoals(Level const& room, int count);
Cells goalsSideBySide(Level const& room, int count);
Cells mirroredGoals(Level const& room, int count);

// Cut to the floor and one layer of wall around it.
Level trimmed(Level const&);

} // namespace sokoban
