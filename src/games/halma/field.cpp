#include "games/halma/field.h"

#include <algorithm>

namespace {

struct Layout {
    int size;
    std::array<int, 5> triangleRows; // cells of the camp in each
    int squareSide;
    int triangleCorner, squareCorner; // the distance of a side's own corner: its piece shall leave early
    int deadline;
};

constexpr Layout LAYOUTS[] = {{8, {4, 3, 2, 1}, 3, 99, 10, 30},
                              {10, {5, 4, 3, 2, 1}, 4, 100, 100, 50},
                              {12, {5, 5, 4, 3, 2}, 5, 200, 200, 50},
                              {14, {5, 5, 4, 3, 2}, 6, 111, 111, 50},
                              {16, {5, 5, 4, 3, 2}, 6, 131, 131, 50}};

// Made by hand, and not quite symmetric.
// clang-format off
constexpr int FROM_TRIANGLE_ON_8[] = {
    0, 0, 0, 0, 1, 2, 3, 4,
    0, 0, 0, 1, 1, 2, 3, 4,
    0, 0, 1, 1, 2, 2, 3, 4,
    0, 1, 1, 2, 2, 3, 4, 4,
    1, 1, 2, 2, 3, 3, 4, 4,
    2, 2, 2, 3, 3, 4, 4, 5,
    3, 3, 3, 3, 4, 4, 5, 5,
    4, 4, 4, 4, 4, 5, 5, 99};
// clang-format on

constexpr int DOORSTEP_DEPTH = 2;
constexpr int LAG_SCALE = 48; // a diagonal step at the very back is worth about four times this
// By the steps that a piece still needs to leave its camp, where those that arrive would wall it in.
constexpr int HURRY = 120, HURRY_TO_DEADLINE = 300;

} // namespace

HalmaField::HalmaField(int size, int options)
    : size(size)
    , options(options)
    , board(size, size) {
    Layout const& layout = *std::ranges::find(LAYOUTS, size, &Layout::size);
    bool const isSquare = has(SQUARE_CAMPS);
    if (has(DEADLINE)) deadline = layout.deadline;

    for (int const cell : board.all()) {
        int const row = cell / size, col = cell % size;
        bool const isCamp = isSquare
                                ? std::max(row, col) < layout.squareSide
                                : row < std::ssize(layout.triangleRows) && col < layout.triangleRows[row];
        if (!isCamp) continue;
        home[STONE_X].add(cell);
        home[STONE_O].add(board.mirror(cell));
    }

    // As the second side sees it, whose goal lies round cell 0.
    Set const abroad = board.all() - home[STONE_O];
    for (int const cell : board.all()) {
        int steps = size == 8 && !isSquare ? FROM_TRIANGLE_ON_8[cell] : board.steps(cell, home[STONE_X]);
        if (board.mirror(cell) == 0) steps = isSquare ? layout.squareCorner : layout.triangleCorner;
        // Squared, so that the hindmost pieces go first, and those that have arrived make room.
        int behind = LAG_SCALE * board.squaredDistance(cell, 0) / size;
        int const depth = board.steps(cell, abroad);
        behind += HURRY * depth * depth + (deadline ? HURRY_TO_DEADLINE * depth : 0);

        for (auto const& [side, place] : {std::pair{STONE_O, cell}, {STONE_X, board.mirror(cell)}}) {
            distance[side][place] = steps;
            lag[side][place] = behind;
            if (steps > 0 && steps <= DOORSTEP_DEPTH) doorstep[side].add(place);
        }
    }
}
