// What a chess position is worth, in hundredths of a pawn.
#include "core/sets/board64.h"
#include "games/chess/chessboard.h"

#include <algorithm>
#include <cstdlib>

using namespace nuvik;

namespace {

// Worth of standing on a square, as white sees the board: the first line is rank 8.
using Squares = std::array<int8_t, 64>;

// clang-format off
constexpr Squares PAWNPOS = {
      0,   0,   0,   0,   0,   0,   0,   0,
      5,  10,  15,  20,  20,  15,  10,   5,
      4,   8,  12,  16,  16,  12,   8,   4,
      3,   6,   9,  12,  12,   9,   6,   3,
      2,   4,   6,   8,   8,   6,   4,   2,
      1,   2,   3, -10, -10,   3,   2,   1,
      0,   0,   0, -40, -40,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0};

constexpr Squares KNIGHTPOS = {
    -10, -10, -10, -10, -10, -10, -10, -10,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10,   0,   5,   5,   5,   5,   0, -10,
    -10,   0,   5,  10,  10,   5,   0, -10,
    -10,   0,   5,  10,  10,   5,   0, -10,
    -10,   0,   5,   5,   5,   5,   0, -10,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10, -30, -10, -10, -10, -10, -30, -10};

constexpr Squares BISHOPPOS = { // and the queen's
    -10, -10, -10, -10, -10, -10, -10, -10,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10,   0,   5,   5,   5,   5,   0, -10,
    -10,   0,   5,  10,  10,   5,   0, -10,
    -10,   0,   5,  10,  10,   5,   0, -10,
    -10,   0,   5,   5,   5,   5,   0, -10,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10, -10, -20, -10, -10, -20, -10, -10};

constexpr Squares ROOKPOS = {
      0,   0,   0,   0,   0,   0,   0,   0,
     15,  15,  15,  15,  15,  15,  15,  15,
      0,   0,   0,   0,   0,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0,
      0,   0,   0,   0,   0,   0,   0,   0,
    -10,   0,   0,  10,  10,   0,   0, -10};

constexpr Squares KINGPOS = {
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -40, -40, -40, -40, -40, -40, -40, -40,
    -20, -20, -20, -20, -20, -20, -20, -20,
      0,  20,  40, -20,   0, -20,  40,  20};

constexpr Squares KINGPOS_ENDGAME = {
      0,  10,  20,  30,  30,  20,  10,   0,
     10,  20,  30,  40,  40,  30,  20,  10,
     20,  30,  40,  50,  50,  40,  30,  20,
     30,  40,  50,  60,  60,  50,  40,  30,
     30,  40,  50,  60,  60,  50,  40,  30,
     20,  30,  40,  50,  50,  40,  30,  20,
     10,  20,  30,  40,  40,  30,  20,  10,
      0,  10,  20,  30,  30,  20,  10,   0};
// clang-format on

struct PieceKind {
    int kind, units; // units weigh the army when the phase of the game is told
    Squares const& position;
    int8_t nearKing[8]; // worth by the distance to the enemy king
};
constexpr PieceKind PIECES[] = {{chess_PAWN, 0, PAWNPOS, {0, 2, 1}},
                                {chess_KNIGHT, 3, KNIGHTPOS, {0, 4, 4}},
                                {chess_BISHOP, 3, BISHOPPOS, {0, 5, 4, 3, 2, 1}},
                                {chess_ROOK, 5, ROOKPOS, {0, 7, 5, 4, 3}},
                                {chess_QUEEN, 10, BISHOPPOS, {0, 10, 8, 5, 4}}};
constexpr int PAWN_OWN_DISTANCE[8] = {0, 8, 4, 2};
constexpr int ENDGAME_UNITS = 15;

constexpr int PASSED_PAWN = 20, DOUBLED_PAWN = -10, ISOLATED_PAWN = -20, BACKWARD_PAWN = -8;
constexpr int ROOK_BEHIND_PASSED_PAWN = 20, BISHOP_PAIR = 10;
constexpr int NEAR_SHIELD = 9, FAR_SHIELD = 4; // a pawn one and two rows before its king
// For the side that is ahead, so that it likes to exchange.
constexpr int LEAD = 45, LEAD_OWN_MAN = 3, LEAD_ENEMY_MAN = -6;
constexpr int HUNT_EDGE = 20, HUNT_KING = 10; // for each step that a lone king is nearer to them

// The same file, seen from the other side of the board.
int turned(int square) { return square ^ 56; }

// Every square north or south of the set's, these included.
uint64_t fillNorth(uint64_t set) {
    set |= set << 8;
    set |= set << 16;
    return set | set << 32;
}
uint64_t fillSouth(uint64_t set) { return exchangeRows(fillNorth(exchangeRows(set))); }

// One side's men, turned so that they walk north.
struct Army {
    uint64_t men[8];
    int units = 0, count = 0, material = 0, king;

    Army(ChessBoard const& board, int side) {
        for (int kind = 0; kind < 8; kind++) {
            uint64_t const set = board.piecesOf(side, kind);
            men[kind] = side ? exchangeRows(set) : set;
        }
        for (auto const& piece : PIECES) {
            int const number = std::popcount(men[piece.kind]);
            count += number;
            units += number * piece.units;
            material += number * PIECEVALUES[piece.kind];
        }
        king = std::countr_zero(men[chess_KING]) & 63;
    }
    int weight() const { return units + std::popcount(men[chess_PAWN]); }
};

int pawnStructure(Army const& own, uint64_t enemyPawns, uint64_t& passed) {
    uint64_t const pawns = own.men[chess_PAWN], enemyFront = fillSouth(enemyPawns >> 8);
    uint64_t const north = fillNorth(pawns << 8), south = fillSouth(pawns >> 8);
    uint64_t const neighbours = sideways(north | south | pawns);
    uint64_t const guarded = sideways(fillNorth(pawns)); // a neighbour stands beside or behind
    uint64_t const attackedAhead = diagonallyAhead(enemyPawns, 1) >> 8;
    passed = pawns & ~enemyFront & ~sideways(enemyFront);
    return PASSED_PAWN * std::popcount(passed) + DOUBLED_PAWN * std::popcount(pawns & (north | south)) +
           ISOLATED_PAWN * std::popcount(pawns & ~neighbours) +
           BACKWARD_PAWN * std::popcount(pawns & neighbours & ~guarded & attackedAhead);
}

int kingValue(Army const& own, bool endgame) {
    if (endgame) return KINGPOS_ENDGAME[turned(own.king)];
    int value = KINGPOS[turned(own.king)];
    if (own.king / 8 > 2) return value;
    int const file = std::clamp(own.king % 8, 1, 6);
    uint64_t const shield = uint64_t(7) << (own.king / 8 * 8 + 8 + file - 1);
    return value + NEAR_SHIELD * std::popcount(own.men[chess_PAWN] & shield) +
           FAR_SHIELD * std::popcount(own.men[chess_PAWN] & shield << 8);
}

// A lone king is mated at the edge, with the help of the other king; by bishop and knight only in a corner
// that the bishop can attack.
int huntValue(Army const& own, int enemyKing) {
    int const row = enemyKing / 8, col = enemyKing % 8;
    int fromEdge = std::min(row, 7 - row) + std::min(col, 7 - col);
    if (own.men[chess_KNIGHT] && own.men[chess_BISHOP] && !(own.men[chess_ROOK] | own.men[chess_QUEEN])) {
        int const fromDarkCorner = std::min(row + col, 14 - row - col);
        fromEdge = own.men[chess_BISHOP] & DARK_CELLS ? fromDarkCorner : 7 - std::abs(row - col);
    }
    int const apart = std::abs(own.king / 8 - row) + std::abs(own.king % 8 - col);
    return own.material + HUNT_EDGE * (6 - fromEdge) + HUNT_KING * (14 - apart);
}

int armyValue(Army const& own, Army const& enemy, bool endgame) {
    uint64_t passed;
    int value = own.material + pawnStructure(own, exchangeRows(enemy.men[chess_PAWN]), passed);
    int const enemyKing = turned(enemy.king);
    if (enemy.count == 0 && !own.men[chess_PAWN]) return huntValue(own, enemyKing);
    for (auto const& piece : PIECES)
        for (int const square : cellsOf(own.men[piece.kind])) {
            value += piece.position[turned(square)] + piece.nearKing[distance(square, enemyKing)];
            if (piece.kind == chess_PAWN && endgame) value += PAWN_OWN_DISTANCE[distance(square, own.king)];
        }
    value += ROOK_BEHIND_PASSED_PAWN * std::popcount(own.men[chess_ROOK] & fillSouth(passed));
    if (own.men[chess_BISHOP] & DARK_CELLS && own.men[chess_BISHOP] & ~DARK_CELLS) value += BISHOP_PAIR;
    if (own.weight() > enemy.weight())
        value += LEAD + LEAD_OWN_MAN * own.count + LEAD_ENEMY_MAN * enemy.count;
    return value + kingValue(own, endgame);
}

} // namespace

int ChessBoard::material() const { return Army(*this, 0).material - Army(*this, 1).material; }

int ChessBoard::eval() const {
    if (isMaterialDraw()) return 0;
    Army const own(*this, sideToMove), enemy(*this, !sideToMove);
    bool const endgame = own.units < ENDGAME_UNITS || enemy.units < ENDGAME_UNITS;
    return armyValue(own, enemy, endgame) - armyValue(enemy, own, endgame);
}
