#include "games/chad/chadposition.h"

#include "core/board/board.h"
#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

namespace chad {

namespace {

constexpr int SIZE = 12;
constexpr int CENTRES[2] = {3 * SIZE + 3, 8 * SIZE + 8}; // of the castles

auto const& BOARD = nuvik::CellSets<3>::of(SIZE, SIZE);

struct Fortress {
    Cells castle, wall;

    explicit Fortress(int centre)
        : castle(BOARD.m_kingBits[centre] | Cells::of(centre)) {
        for (int const cell : castle) wall = wall | (BOARD.m_orthogonalBits[cell] - castle);
    }
};
Fortress const FORTRESSES[2] = {Fortress(CENTRES[STONE_X]), Fortress(CENTRES[STONE_O])};

} // namespace

Cells const& castleOf(STONE side) { return FORTRESSES[side].castle; }
Cells const& wallOf(STONE side) { return FORTRESSES[side].wall; }

// Where a piece goes and what it takes, whatever becomes of its king.
Cells Pieces::reach(STONE side, int from) const {
    if (kings.has(from))
        return ((BOARD.m_kingBits[from] | BOARD.m_knightBits[from]) & castleOf(side)) - all[side];

    STONE const enemy = otherSide(side);
    Cells const occupied = all[side] | all[enemy];
    Cells seen = BOARD.rookMove(occupied, from);
    if (queens.has(from)) seen = seen | BOARD.bishopMove(occupied, from);
    Cells const takesOn = wallOf(enemy).has(from)    ? castleOf(enemy)
                          : castleOf(side).has(from) ? wallOf(side)
                                                     : Cells{};
    return (seen - occupied) | (seen & takesOn & (all[enemy] - kings));
}

int Pieces::movesTo(Cells const& targets, STONE side, XMove* list) const {
    int const king = (kings & all[side]).first();
    Cells const occupied = all[STONE_X] | all[STONE_O];
    // Only these may leave the king in check.
    Cells const doubtful = isInCheck(side)
                               ? all[side]
                               : kings | BOARD.rookMove(occupied, king) | BOARD.bishopMove(occupied, king);
    int count = 0;
    for (int const from : all[side])
        for (int const to : reach(side, from) & targets)
            if (!doubtful.has(from) || !after(side, {from, to}).isInCheck(side)) list[count++] = {from, to};
    return count;
}

bool Pieces::isInCheck(STONE side) const {
    int const king = (kings & all[side]).first();
    Cells const occupied = all[STONE_X] | all[STONE_O], enemies = all[otherSide(side)] - kings;
    if (!(BOARD.rookMove(occupied, king) & enemies).empty()) return true;
    return !(enemies & queens).empty() && !(BOARD.bishopMove(occupied, king) & enemies & queens).empty();
}

Pieces Pieces::after(STONE side, XMove move) const {
    Pieces next = *this;
    next.all[side].move(move.from, move.to);
    next.all[otherSide(side)].remove(move.to);
    next.queens.remove(move.to);
    if (kings.has(move.from))
        next.kings.move(move.from, move.to);
    else if (queens.has(move.from) || castleOf(otherSide(side)).has(move.to))
        next.queens.move(move.from, move.to);
    return next;
}

uint64_t Pieces::placement() const { return keyOfSets(0, all[STONE_X], all[STONE_O], queens, kings); }

} // namespace chad

using namespace chad;

ChadPosition ChadPosition::start() {
    ChadPosition position;
    for (STONE const side : {STONE_X, STONE_O}) {
        position.all[side] = castleOf(side);
        position.kings.add(CENTRES[side]);
    }
    position.recent.add(position.placement());
    return position;
}

uint64_t ChadPosition::barred() const {
    uint64_t const key = recent.ago(CIRCLE - 1);
    for (int times = 2; times <= MOST_TIMES; ++times)
        if (recent.ago(times * CIRCLE - 1) != key) return 0;
    return key;
}

int ChadPosition::moves(STONE side, XMove* list) const {
    int const count = movesTo(BOARD.m_all, side, list);
    uint64_t const key = barred();
    if (!key) return count;
    auto const repeats = [&](XMove const& move) { return after(side, move).placement() == key; };
    return int(std::remove_if(list, list + count, repeats) - list);
}

MoveCode ChadPosition::play(STONE side, XMove move) {
    static_cast<Pieces&>(*this) = after(side, move);
    recent.add(placement());
    if (!isInCheck(otherSide(side))) return move_OK;
    XMove answers[MOST_ANSWERS];
    return moves(otherSide(side), answers) ? move_OK : move_WIN;
}

bool ChadPosition::read(BaseBoard const& board) {
    *this = {};
    bool known = true;
    for (CELL const& cell : board.cells()) {
        if (cell.isFree()) continue;
        known = known && isSide(cell.m_stone) && cell.m_type >= type_ROOK && cell.m_type <= type_CHESS_KING;
        if (!known) break;
        all[cell.m_stone].add(cell.m_index);
        if (cell.m_type == type_QUEEN) queens.add(cell.m_index);
        if (cell.m_type == type_CHESS_KING) kings.add(cell.m_index);
    }
    recent.add(placement());
    return known;
}

STONE ChadPosition::stone(int cell) const { return stoneAt(all, cell); }

STONE_TYPE ChadPosition::type(int cell) const {
    if (stone(cell) == STONE_FREE) return type_STONE;
    return kings.has(cell) ? type_CHESS_KING : queens.has(cell) ? type_QUEEN : type_ROOK;
}
