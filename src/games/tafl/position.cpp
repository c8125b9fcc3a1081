#include "games/tafl/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

using namespace nuvik;

namespace {

template<class Position>
int unrepeatedMoves(Position const& position, STONE side, XMove* list) {
    int count = 0;
    for (int const from : position.men[side])
        for (int const to : position.targets(from))
            if (!repeats(position, side, {from, to})) list[count++] = {from, to};
    return count;
}

} // namespace

// ----- tafl

TaflPos::Set TaflPos::targets(int cell) const {
    Set const reached =
        field->rules.slidingMoves ? slides(cell) : field->board->m_orthogonalBits[cell] - occupied();
    return reached & (cell == king ? field->kingTargets : field->pieceTargets);
}

int TaflPos::moves(STONE side, XMove* list) const { return unrepeatedMoves(*this, side, list); }

int TaflPos::closedSidesOfKing() const {
    return 4 - (field->board->m_orthogonalBits[king] - men[field->attackers] - field->kingWalls).count();
}

MoveCode TaflPos::play(STONE side, XMove move) {
    carry(side, move);
    bool won = side == field->defenders ? field->escapes.has(king) : closedSidesOfKing() == 4;

    STONE const enemy = otherSide(side);
    Set const armed = field->rules.armedKing ? men[side] : men[side] - Set::of(king);
    if (!armed.has(move.to)) return counted(won ? move_WIN : move_OK);
    for (int const victim : field->board->m_orthogonalBits[move.to] & men[enemy]) {
        int const beyond = 2 * victim - move.to;
        if (beyond < 0 || beyond >= field->rules.size * field->rules.size ||
            !field->board->m_orthogonalBits[victim].has(beyond))
            continue;
        if (victim == king)
            won |= armed.has(beyond) && field->takenByTwo.has(king);
        else if (armed.has(beyond) || (field->hostile - occupied()).has(beyond))
            men[enemy].remove(victim);
    }
    return counted(won ? move_WIN : move_OK);
}

// ----- Breakthru

BreakthruPos::Set BreakthruPos::targets(int cell) const {
    if (pendingCell >= 0) return cell == pendingCell || cell == king ? Set{} : slides(cell);
    return slides(cell) | (field->board->m_diagonalBits[cell] & men[otherSide(stone(cell))]);
}

int BreakthruPos::moves(STONE side, XMove* list) const { return unrepeatedMoves(*this, side, list); }

MoveCode BreakthruPos::play(STONE side, XMove move) {
    bool const takesFlagship = move.to == king;
    bool const endsTurn = pendingCell >= 0 || move.from == king || occupied().has(move.to);
    men[otherSide(side)].remove(move.to);
    carry(side, move);
    pendingCell = endsTurn ? -1 : move.to;
    if (takesFlagship) king = -1;
    if (takesFlagship || field->escapes.has(king)) return counted(move_WIN);
    return counted(endsTurn ? move_OK : move_AGAIN);
}

bool BreakthruPos::read(BaseBoard const& board) {
    pendingCell = -1;
    return TaflPieces::read(board);
}

// ----- both

TaflPieces::TaflPieces(TaflField const* field)
    : field(field) {
    if (!field) return;
    std::ranges::copy(field->start, men);
    king = field->throne;
}

void TaflPieces::carry(STONE side, XMove move) {
    men[side].move(move.from, move.to);
    if (move.from == king) king = move.to;
}

MoveCode TaflPieces::counted(MoveCode code) {
    recent.add(key());
    return ++moveCount >= MOST_MOVES && code != move_WIN ? move_NULL : code;
}

uint64_t TaflPieces::key() const { return keyOfSets(king, men[STONE_X], men[STONE_O]); }

bool TaflPieces::read(BaseBoard const& board) {
    men[0] = men[1] = {};
    king = -1;
    moveCount = 0;
    recent = {};
    bool known = true;
    for (CELL const& cell : board.cells()) {
        if (!isSide(cell.m_stone)) continue;
        men[cell.m_stone].add(cell.m_index);
        if (cell.m_type == type_CHESS_KING && cell.m_stone == field->defenders)
            king = cell.m_index;
        else
            known &= cell.m_type == type_PAWN;
    }
    return known && king >= 0;
}

STONE TaflPieces::stone(int cell) const { return stoneAt(men, cell); }
