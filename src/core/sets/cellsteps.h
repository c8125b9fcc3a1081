// The steps from a cell to the cells around it.
#pragma once

namespace nuvik {

struct CellStep {
    int row, col;
};

// Directions in the order of CELL::m_neighbours; each has its opposite beside it.
enum CellDirection : int { to_N, to_S, to_W, to_E, to_NW, to_SE, to_NE, to_SW };
inline constexpr CellStep CELL_STEPS[] = {{-1, 0},  {1, 0}, {0, -1}, {0, 1},
                                          {-1, -1}, {1, 1}, {-1, 1}, {1, -1}};

// One of the two directions of each line through a cell.
inline constexpr CellStep LINE_STEPS[] = {{1, 0}, {0, 1}, {1, 1}, {1, -1}};

inline constexpr CellStep KNIGHT_STEPS[] = {{2, 1}, {2, -1}, {-2, 1}, {-2, -1},
                                            {1, 2}, {-1, 2}, {1, -2}, {-1, -2}};

// On hexagons a step along the row changes the column by 2; the opposite is three places further.
inline constexpr CellStep HEXAGON_STEPS[] = {{-1, 1}, {0, 2}, {1, 1}, {1, -1}, {0, -2}, {-1, -1}};

} // namespace nuvik
