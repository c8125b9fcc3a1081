#include "games/bluegray/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

using namespace nuvik;

constexpr CellDirection JUMPS[] = {to_N, to_S, to_W, to_E};

GrayBluePosition GrayBluePosition::start(bool leadWins) {
    auto const& rows = grid.m_rowMask;
    GrayBluePosition position{leadWins, {rows[0] | rows[1], rows[SIZE - 2] | rows[SIZE - 1]}};
    for (STONE const side : {STONE_X, STONE_O}) position.guards[side].remove(position.captain(side));
    return position;
}

GrayBluePosition::Set GrayBluePosition::landings(STONE side, int direction) const {
    Set const jumpers = jumper < 0 ? guards[side] : Set::of(jumper);
    return grid.shift(grid.shift(jumpers, direction) & guards[otherSide(side)], direction) & openToGuards();
}

bool GrayBluePosition::mustJump(STONE side) const {
    return std::ranges::any_of(JUMPS, [&](int direction) { return !landings(side, direction).empty(); });
}

bool GrayBluePosition::captainCanGo(STONE side) const {
    return !hasArrived(side) && !occupied().has(pathCell(side, steps[side] + 1));
}

bool GrayBluePosition::canMove(STONE side) const {
    Set const open = openToGuards();
    for (int const guard : guards[side])
        if (!(grid.m_kingBits[guard] & open).empty()) return true;
    return captainCanGo(side) || mustJump(side);
}

int GrayBluePosition::moves(STONE side, XMove* list) const {
    int count = 0;
    for (int const direction : JUMPS)
        for (int const to : landings(side, direction))
            list[count++] = {to - 2 * (CELL_STEPS[direction].row * SIZE + CELL_STEPS[direction].col), to};
    if (count) return count;

    if (captainCanGo(side)) list[count++] = {captain(side), pathCell(side, steps[side] + 1)};
    Set const open = openToGuards();
    return count +
           listMoves(list + count, guards[side], [&](int from) { return grid.m_kingBits[from] & open; });
}

MoveCode GrayBluePosition::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    if (move.from == captain(side)) {
        ++steps[side];
        if (hasArrived(side) || winsByLead(side)) return move_WIN;
    } else {
        guards[side].move(move.from, move.to);
    }
    if (!grid.m_kingBits[move.from].has(move.to)) {
        guards[enemy].remove((move.from + move.to) / 2);
        jumper = move.to;
        if (mustJump(side)) return move_AGAIN;
        jumper = -1;
    }
    return canMove(enemy) ? move_OK : move_WIN;
}

uint64_t GrayBluePosition::key() const {
    return keyOfSets((jumper + 1) << 16 | steps[0] << 8 | steps[1], guards[0], guards[1]);
}

bool GrayBluePosition::read(BaseBoard const& board) {
    *this = {leadWins, {}};
    Set captains[2];
    for (CELL const& cell : board.cells())
        if (isSide(cell.m_stone))
            (cell.m_type == type_QUEEN ? captains : guards)[cell.m_stone].add(cell.m_index);
    for (STONE const side : {STONE_X, STONE_O}) {
        while (steps[side] < LAST_STEP && !captains[side].has(captain(side))) ++steps[side];
        if (captains[side] != Set::of(captain(side))) return false;
    }
    return true;
}

STONE GrayBluePosition::stone(int cell) const {
    Set const both[] = {pieces(STONE_X), pieces(STONE_O)};
    return stoneAt(both, cell);
}

STONE_TYPE GrayBluePosition::type(int cell) const {
    if (cell == captain(STONE_X) || cell == captain(STONE_O)) return type_QUEEN;
    return occupied().has(cell) ? type_PAWN : type_STONE;
}
