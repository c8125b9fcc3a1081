// The weights of the four ways to judge a position: their names, their defaults for each game, and what a
// piece is worth on each cell.
#pragma once

#include "games/draughts/rules.h"

#include <array>

namespace draughts {

enum class Family : uint8_t { Small, Large, Straight, Hexagonal };

constexpr Family familyOf(Rules const& rules) {
    if (rules.board == Board::Hexagon61 || rules.board == Board::Hexagon91) return Family::Hexagonal;
    if (rules.squares == Squares::All) return Family::Straight;
    return rules.board == Board::Square8 ? Family::Small : Family::Large;
}

// Groups of weights, in the order in which a game shows them.
namespace small {
enum Group {
    Men,
    Kings,
    Move,
    Block,
    Holes,
    Locked,
    Advance,
    MoveableMen,
    MoveableKings,
    FirstRow,
    LoneStones,
    CellValue,
    TowerHeight,
    WeakTower
};
}
namespace large {
enum Group { Men, Kings, Tails, Crosses, Holes, Steps, Isolated, Balance, Pair, Advance };
}
namespace other { // straight and hexagonal; only the latter have a balance
enum Group { Men, Kings, Advance, Balance };
}

constexpr int MAX_GROUPS = 14, MAX_PHASES = 5;
using Phases = std::array<double, MAX_PHASES>;
using Weights = std::array<Phases, MAX_GROUPS>;

// By group; the number of the phase from 1 follows the name. Null: the game doesn't have the weight.
using WeightNames = std::array<wchar_t const*, MAX_GROUPS>;
WeightNames weightNames(Rules const& rules);
constexpr int phasesOf(Family family) { return family == Family::Hexagonal ? 4 : 5; }

Weights defaultWeights(int gameCode);

// What a man or king of X is worth on each cell, row by row; null: the same everywhere. O sees the board from
// the other side. On 8x8 the tables are for even squares.
int const* manValues(int gameCode);
int const* kingValues(int gameCode);

} // namespace draughts
