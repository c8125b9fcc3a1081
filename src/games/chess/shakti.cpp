#include "games/chess/shakti.h"

#include "core/sets/board64.h"
#include "core/sets/cellset.h"
#include "games/chess/chess.h"
#include "games/settings.h"

using namespace nuvik;

namespace {

constexpr int SIZE = 7, DIRECTIONS = 8;
constexpr uint64_t CORNERS = bit(0) | bit(SIZE - 1) | bit(SIZE * (SIZE - 1)) | bit(SIZE * SIZE - 1);

auto const& BOARD = CellSets<1>::of(SIZE, SIZE);

uint64_t ray(int from, int direction) { return BOARD.ray(direction, from).words[0]; }

// The nearest of these cells in a direction, as a set.
uint64_t nearest(uint64_t cells, int from, int direction) {
    cells &= ray(from, direction);
    return cells > bit(from) ? cells & -cells : std::bit_floor(cells);
}

} // namespace

ShaktiPosition ShaktiPosition::start() {
    constexpr int X_KING = SIZE + 3, O_KING = 5 * SIZE + 3;
    auto const army = [](int king) { return bit(king - 2) | bit(king) | bit(king + 2); };
    ShaktiPosition position{{{army(X_KING), army(O_KING)}}, bit(X_KING) | bit(O_KING)};
    position.blocked = BOARD.m_all.words[0] & ~CORNERS & ~position.occupied();
    return position;
}

uint64_t ShaktiPosition::targets(STONE side, int from, int direction, bool inCheck) const {
    auto const next = [&](int cell) { return nearest(occupied(), cell, direction); };
    uint64_t const enemies = men[otherSide(side)];
    uint64_t const first = next(from) & (blocked | (inCheck && kings & bit(from) ? enemies & ~kings : 0));
    if (!first) return 0;
    uint64_t const second = next(std::countr_zero(first));
    if (kings & bit(from)) return second & kings ? 0 : first; // a king doesn't walk up to the other
    return first | (second & blocked);
}

// Kings don't shield.
bool ShaktiPosition::isInCheck(STONE side) const {
    int const king = std::countr_zero(kings & men[side]);
    for (int direction = 0; direction < DIRECTIONS; ++direction)
        if (nearest(occupied() & ~kings, king, direction) & men[otherSide(side)]) return true;
    return false;
}

ShaktiPosition ShaktiPosition::after(STONE side, XMove move) const {
    uint64_t const from = bit(move.from), to = bit(move.to);
    ShaktiPosition next = *this;
    next.men[side] ^= from | to;
    next.men[otherSide(side)] &= ~to;
    if (kings & from) next.kings ^= from | to;
    for (int direction = 0; direction < DIRECTIONS; ++direction)
        if (uint64_t const line = ray(move.from, direction); line & to)
            next.blocked = (blocked & ~(line & ~ray(move.to, direction))) | from;
    return next;
}

int ShaktiPosition::moves(STONE side, XMove* list) const {
    bool const inCheck = isInCheck(side);
    int count = 0;
    for (int const from : cellsOf(men[side])) {
        for (int direction = 0; direction < DIRECTIONS; ++direction)
            for (int const to : cellsOf(targets(side, from, direction, inCheck))) {
                XMove const move{from, to};
                if (!after(side, move).isInCheck(side)) list[count++] = move;
            }
    }
    return count;
}

bool ShaktiPosition::canMove(STONE side) const {
    XMove list[SIZE * SIZE * DIRECTIONS];
    return moves(side, list) > 0;
}

MoveCode ShaktiPosition::play(STONE side, XMove move) {
    *this = after(side, move);
    MoveCode const code = nextTurn(*this, side);
    return code != move_OK && isInCheck(otherSide(side)) ? move_WIN : code;
}

bool ShaktiPosition::read(BaseBoard const& board) {
    StoneSets::read(board);
    kings = 0;
    for (CELL const& cell : board.cells())
        if (isSide(cell.m_stone) && cell.m_type == type_CHESS_KING) kings |= bit(cell.m_index);
    return std::has_single_bit(kings & men[STONE_X]) && std::has_single_bit(kings & men[STONE_O]) &&
           !(occupied() & CORNERS) && !isInCheck(otherSide(board.sideToMove()));
}

STONE_TYPE ShaktiPosition::type(int cell) const {
    return kings & bit(cell) ? type_CHESS_KING : isSide(stone(cell)) ? type_QUEEN : type_STONE;
}

// ----- the game

Shakti::Shakti()
    : SkippingGame(settings::Shakti) {
    showAsChess(*this);
    setBeam({49, 49, 39, 35, 35, 25, 25, 8, 4, 2});
    addWeight(L"Total stones", m_weights.stones);
    addWeight(L"# moves", m_weights.moves);
    addWeight(L"King attack", m_weights.kingAttack);
}

// The corners are tinted; on all other cells the second mark puts a tile under the piece.
void Shakti::onNewPosition() {
    for (CELL& cell : m_pBoard->cells()) (CORNERS & bit(cell.m_index) ? cell.m_mark : cell.m_mark2) = 1;
}

double Shakti::judge(STONE side, ShaktiPosition const&, ShaktiPosition const& after, XMove) {
    auto const share = [&](STONE owner) {
        double sum = 0;
        for (int const from : cellsOf(after.men[owner])) {
            uint64_t seen = 0;
            for (int direction = 0; direction < DIRECTIONS; ++direction)
                seen |= nearest(after.occupied(), from, direction);
            sum += m_weights.stones + m_weights.moves * std::popcount(seen & after.blocked) +
                   m_weights.kingAttack * std::popcount(seen & after.kings & ~after.men[owner]);
        }
        return sum;
    };
    return share(side) - share(otherSide(side));
}
