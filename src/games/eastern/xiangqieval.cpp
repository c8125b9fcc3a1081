// What a position of xiangqi is worth: the pieces, their points, and how free the strong ones are.
#include "games/eastern/xiangqipos.h"

namespace {

// By kind and by rank from the home row.
// clang-format off
constexpr int8_t POINTS[XiangqiPos::KINDS][XiangqiPos::CELLS] = {
    { // soldier
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,  -2,   0,   4,   0,  -2,   0,   2,
        2,   0,   8,   0,   8,   0,   8,   0,   2,
        6,  12,  18,  18,  20,  18,  18,  12,   6,
       10,  20,  30,  34,  40,  34,  30,  20,  10,
       14,  26,  42,  60,  80,  60,  42,  26,  14,
       18,  36,  56,  80, 120,  80,  56,  36,  18,
        0,   3,   6,   9,  12,   9,   6,   3,   0,
    },
    { // elephant
        0,   0,   4,   0,   0,   0,   4,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        1,   0,   0,   0,   6,   0,   0,   0,   1,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   2,   0,   0,   0,   2,   0,   0,
        0,   0,   2,   0,   0,   0,   2,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        1,   0,   0,   0,   6,   0,   0,   0,   1,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   4,   0,   0,   0,   4,   0,   0,
    },
    { // advisor
        0,   0,   0,   3,   0,   3,   0,   0,   0,
        0,   0,   0,   0,   5,   0,   0,   0,   0,
        0,   0,   0,   1,   0,   1,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   1,   0,   1,   0,   0,   0,
        0,   0,   0,   0,   5,   0,   0,   0,   0,
        0,   0,   0,   3,   0,   3,   0,   0,   0,
    },
    { // horse
        4,   8,  16,  12,   4,  12,  16,   8,   4,
        4,  10,  28,  16,   8,  16,  28,  10,   4,
       12,  14,  16,  20,  18,  20,  16,  14,  12,
        8,  24,  18,  24,  20,  24,  18,  24,   8,
        6,  16,  14,  18,  16,  18,  14,  16,   6,
        4,  12,  16,  14,  12,  14,  16,  12,   4,
        2,   6,   8,   6,  10,   6,   8,   6,   2,
        4,   2,   8,   8,   4,   8,   8,   2,   4,
        0,   2,   4,   4,  -2,   4,   4,   2,   0,
        0,  -4,   0,   0,   0,   0,   0,  -4,   0,
    },
    { // cannon
        6,   4,   0, -10, -12, -10,   0,   4,   6,
        2,   2,   0,  -4, -14,  -4,   0,   2,   2,
        2,   2,   0, -10,  -8,   0,   0,   2,   2,
        0,   0,  -2,   4,  10,   1,  -2,   0,   0,
        0,   0,   0,   2,   8,   2,   0,   0,   0,
       -2,   0,   4,   2,   6,   2,   4,   0,  -2,
        0,   0,   0,   2,   4,   2,   0,   0,   0,
        4,   0,   8,   6,   6,   4,   8,   0,   4,
        0,   2,   4,   6,   6,   4,   4,   2,   0,
        0,   0,   2,   6,   6,   6,   2,   0,   0,
    },
    { // chariot
       14,  14,  12,  18,  16,  18,  12,  14,  14,
       16,  20,  18,  24,  26,  24,  18,  20,  16,
       12,  12,  12,  18,  18,  18,  12,  12,  12,
       12,  18,  16,  22,  22,  22,  16,  18,  12,
       12,  14,  12,  18,  18,  18,  12,  14,  12,
       12,  16,  14,  20,  20,  20,  14,  16,  12,
        6,  10,   8,  14,  14,  14,   8,  10,   6,
        4,   8,   6,  14,  12,  14,   6,   8,   4,
        8,   4,   8,  16,   8,  16,   8,   4,   8,
       -2,  10,   6,  14,  12,  14,   6,  10,  -2,
    },
    { // general
        0,   0,   0,  30,  35,  30,   0,   0,   0,
        0,   0,   0,  15,  15,  15,   0,   0,   0,
        0,   0,   0,   1,   1,   1,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   0,   0,   0,   0,   0,   0,
        0,   0,   0,   1,   1,   1,   0,   0,   0,
        0,   0,   0,  15,  15,  15,   0,   0,   0,
        0,   0,   0,  30,  35,  30,   0,   0,   0,
    },
};
// clang-format on

constexpr int FULL_BOARD = 24, MIDDLE_GAME = 13; // the fewest pieces of the first two phases

bool isInLine(int a, int b) {
    return a / XiangqiPos::COLS == b / XiangqiPos::COLS || a % XiangqiPos::COLS == b % XiangqiPos::COLS;
}

} // namespace

int xiangqi::pointValue(STONE owner, STONE_TYPE type, int cell) {
    constexpr int COLS = XiangqiPos::COLS;
    return POINTS[type - type_XQ_PAWN][XiangqiPos::rank(owner, cell) * COLS + cell % COLS];
}

double XiangqiPos::eval(STONE owner, Weights const& weights) const {
    int const count = occupied().count(), phase = count >= FULL_BOARD ? 0 : count >= MIDDLE_GAME ? 1 : 2;
    auto const activity = [&](STONE s) {
        return cannonsValue(s, weights) + horsesValue(s, weights) + chariotsValue(s, weights);
    };
    double const forRed =
        m_material * weights.material[phase] + m_points + activity(STONE_X) - activity(STONE_O);
    return owner == STONE_X ? forRed : -forRed;
}

double XiangqiPos::cannonsValue(STONE owner, Weights const& weights) const {
    Set const cannons = pieces(owner, type_XQ_CANNON);
    if (cannons.empty()) return 0;
    double value = cannons.count();
    for (int const cell : cannons) {
        if (isInLine(cell, general(otherSide(owner)))) value += weights.cannonAgainstKing;
        value += (sets().rookMove(occupied(), cell) - pieces(side)).count() * weights.cannonMobility;
    }
    if (cannons.count() > 1 && isInLine(cannons.first(), cannons.last())) value += weights.linkedCannons;
    return pieces(owner, type_XQ_HORSE).empty() ? value - weights.cannonsWithoutHorse : value;
}

double XiangqiPos::horsesValue(STONE owner, Weights const& weights) const {
    double value = 0;
    bool lastIsLinked = false;
    for (int const cell : pieces(owner, type_XQ_HORSE)) {
        Set const reached = reach(cell, owner);
        value += (reached - pieces(owner)).count() * weights.horseMobility -
                 (sets().m_orthogonalBits[cell] & occupied()).count() * weights.horseBlocker;
        lastIsLinked = !(reached & pieces(owner)).empty();
    }
    return lastIsLinked ? value + weights.linkedHorses : value;
}

double XiangqiPos::chariotsValue(STONE owner, Weights const& weights) const {
    double value = 0;
    for (int const cell : pieces(owner, type_XQ_ROOK)) {
        Set const beside = sets().m_orthogonalBits[cell] - occupied(), row = sets().m_rowMask[cell / COLS];
        int const blockedLines = (beside & row).empty() + (beside - row).empty();
        value += (sets().rookMove(occupied(), cell) - pieces(owner)).count() * weights.chariotMobility -
                 blockedLines * weights.weakChariot;
    }
    return value;
}
