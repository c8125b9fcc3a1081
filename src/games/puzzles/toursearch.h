// Finds a knight's tour on a square board of up to 8 x 8. Squares count row by row.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace knightTour {

using Tour = std::vector<int>; // the squares in the order of the visits

// A knight changes colour with each jump, so on an odd board a tour starts on the colour that has one more.
constexpr bool canStart(int size, int square) {
    return square >= 0 && square < size * size && (size % 2 == 0 || square % 2 == 0);
}

// Goes on from the squares visited so far, always in the same way. Empty: there is no tour; nothing: the
// search has become too long to tell.
std::optional<Tour> solveKnightTour(int size, Tour const& visited);

// The board with the number of each visit, a line for each row.
std::string print(int size, Tour const&);

} // namespace knightTour
