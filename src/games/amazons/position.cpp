#include "games/amazons/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

AmazonsPosition AmazonsPosition::start() {
    constexpr int WHITE[] = {3, 6, 30, 39}; // d1, g1, a4, j4
    AmazonsPosition position;
    for (int const cell : WHITE) {
        position.amazons[STONE_X].add(cell);
        position.amazons[STONE_O].add(SIZE * SIZE - 1 - cell);
    }
    return position;
}

int AmazonsPosition::moves(STONE side, XMove* list) const {
    return listMoves(list, shooter < 0 ? amazons[side] : Set::of(shooter),
                     [&](int from) { return targets(from); });
}

MoveCode AmazonsPosition::play(STONE side, XMove move) {
    bool const isArrow = shooter >= 0;
    if (isArrow)
        arrows.add(move.to);
    else
        amazons[side].move(move.from, move.to);
    shooter = isArrow ? -1 : move.to;
    if (isShutIn(otherSide(side))) return move_WIN; // it would have to move first
    if (!isArrow) return move_AGAIN;
    return isShutIn(side) ? move_LOSE : move_OK;
}

bool AmazonsPosition::isShutIn(STONE side) const {
    Set const open = free();
    for (int const cell : amazons[side])
        if (!(grid.m_kingBits[cell] & open).empty()) return false;
    return true;
}

uint64_t AmazonsPosition::key() const { return keyOfSets(shooter, amazons[0], amazons[1], arrows); }

bool AmazonsPosition::read(BaseBoard const& board) {
    *this = {};
    for (CELL const& cell : board.cells()) {
        if (isSide(cell.m_stone)) amazons[cell.m_stone].add(cell.m_index);
        if (cell.m_stone == STONE_BLOCKED) arrows.add(cell.m_index);
    }
    return amazons[STONE_X].count() == AMAZONS && amazons[STONE_O].count() == AMAZONS;
}

STONE AmazonsPosition::stone(int cell) const {
    return arrows.has(cell) ? STONE_BLOCKED : stoneAt(amazons, cell);
}
