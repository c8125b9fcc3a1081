// Finds the way to the order in the fifteen puzzle as a person goes about it: tile after tile, the last two
// of a row together, each by the shortest way that leaves the earlier ones alone.
#pragma once

#include <vector>

namespace puzzle15 {

// The cell of the tile that slides next. The tiles stand row by row, and the highest number is the empty
// place. -1: they are in order.
int nextSlide(int rows, int cols, std::vector<int> const& tiles);

} // namespace puzzle15
