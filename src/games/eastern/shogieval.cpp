// What a position of shogi is worth: the pieces, their freedom, how near they are to the other king, and how
// well they guard their own.
#include "games/eastern/shogicastle.h"

namespace {

using Set = ShogiPos::Set;
constexpr int CELLS = ShogiPos::CELLS, KINDS = ShogiPos::KINDS;

// The fewest moves in which a piece goes from cell to cell on an empty board; 0 for those that only go
// forward.
class Distances {
public:
    Distances() {
        for (int type = type_SHOGI_BISHOP; type <= type_PROMOTED_KNIGHT; ++type)
            for (STONE const side : {STONE_X, STONE_O})
                for (int from = 0; from < CELLS && type != type_LANCE; ++from)
                    spread(side, STONE_TYPE(type), from);
    }

    int between(STONE side, STONE_TYPE type, int from, int to) const {
        return m_moves[side][to][type - type_SHOGI_KING][from];
    }

private:
    static constexpr int UNREACHABLE = 1000; // so a king likes the colour on which no enemy bishop runs

    void spread(STONE side, STONE_TYPE type, int from) {
        auto const entry = [&](int to) -> int16_t& {
            return m_moves[side][to][type - type_SHOGI_KING][from];
        };
        for (int to = 0; to < CELLS; ++to) entry(to) = UNREACHABLE;
        Set seen, front = Set::of(from);
        for (int16_t moves = 0; !front.empty(); ++moves) {
            seen = seen | front;
            Set next;
            for (int const cell : front) {
                entry(cell) = moves;
                next = next | ShogiPos::reach(side, type, cell, {});
            }
            front = next - seen;
        }
    }

    int16_t m_moves[2][CELLS][KINDS][CELLS] = {}; // the target first: an evaluation has only one a side
};

// The cells from which a piece guards a king: all within two steps but the two straight before and behind.
std::array<Set, CELLS> const g_kingAreas = [] {
    constexpr nuvik::CellStep FAR[] = {{2, 2}, {2, -2}, {-2, 2}, {-2, -2}, {0, 2}, {0, -2}};
    nuvik::Board128 const& sets = nuvik::Board128::of(ShogiPos::ROWS, ShogiPos::COLS);
    std::array<Set, CELLS> areas;
    for (int cell = 0; cell < CELLS; ++cell)
        areas[cell] = sets.m_kingBits[cell] | sets.m_knightBits[cell] | sets.stepsFrom(cell, FAR);
    return areas;
}();

// What each free cell that the piece reaches is worth.
double freedomWeight(STONE_TYPE type, ShogiPos::Weights const& weights) {
    switch (type) {
    case type_SHOGI_KING: return weights.kingFreedom;
    case type_SHOGI_KNIGHT: return weights.knightFreedom;
    case type_SHOGI_BISHOP: return weights.bishopFreedom;
    case type_SHOGI_ROOK: return weights.rookFreedom;
    case type_SILVER: return weights.silverFreedom;
    case type_SHOGI_PAWN:
    case type_LANCE:
    case type_PROMOTED_BISHOP:
    case type_PROMOTED_ROOK: return 0;
    default: return weights.goldFreedom;
    }
}

} // namespace

double ShogiPos::eval(STONE owner, Weights const& weights) const {
    return sideValue(owner, weights) - sideValue(otherSide(owner), weights) +
           weights.castle * ShogiCastle::score(*this, owner);
}

double ShogiPos::sideValue(STONE owner, Weights const& weights) const {
    static Distances const distances;
    STONE const other = otherSide(owner);
    Set const all = occupied(), pawns = pieces(owner, type_SHOGI_PAWN);
    int const target = king(other);

    int material = 0, distance = 0;
    double freedom = 0;
    for (int const cell : pieces(owner)) {
        STONE_TYPE const kind = type(cell);
        xshogi::Piece const& piece = xshogi::piece(kind);
        material += piece.value + (rank(owner, cell) >= ZONE ? piece.zoneBonus : 0);
        if (kind == type_SHOGI_PAWN) continue;
        distance += distances.between(owner, kind, cell, target);
        if (double const weight = freedomWeight(kind, weights))
            freedom += weight * (reach(owner, kind, cell, all) - all).count();
    }
    for (STONE_TYPE const kind : xshogi::HAND_KINDS)
        material += inHand(owner, kind) * xshogi::piece(kind).handValue;

    Set strongPawns = pawns;
    for (int const cell : pieces(other, type_SHOGI_PAWN))
        strongPawns = strongPawns - sets().m_colMask[cell % COLS];
    Set const beforeKnights = pieces(owner, type_SHOGI_KNIGHT).shifted(owner == STONE_X ? COLS : -COLS);
    Set const guards = g_kingAreas[king(owner)] & pieces(owner);
    return weights.material * material + freedom - weights.distance * distance +
           weights.strongPawn * strongPawns.count() + weights.knightPawn * (beforeKnights & pawns).count() +
           weights.kingPawn * (guards & pawns).count() +
           weights.kingGold * (guards & pieces(type_GOLD)).count() +
           weights.kingSilver * (guards & pieces(type_SILVER)).count();
}
