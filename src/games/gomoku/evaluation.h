// What a stone is worth: the rows that it makes, those that it spoils, and the captures.
#pragma once

#include "games/gomoku/position.h"

namespace gomoku {

constexpr int SHORTEST_ROW = 2;
constexpr int MOST_BREAKS = 2;

struct Weights {
    // Two free ends and 0, 1 or 2 breaks; then the same with fewer ends.
    using ByShape = std::array<double, 2 * (MOST_BREAKS + 1)>;

    std::array<ByShape, FIVE - SHORTEST_ROW + 1> rows; // by stones
    double stone = 5;                                  // own rows against spoilt ones
    double captureLead = 0, captureThreat = 0, captureBonus = 0;
};

extern Weights const GOMOKU_WEIGHTS, PENTE_WEIGHTS, KERYO_WEIGHTS;

// Of a stone on a free cell that has been analysed for this position.
double value(Position const&, STONE side, CELL const&, Weights const&);

} // namespace gomoku
