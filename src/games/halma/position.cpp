#include "games/halma/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

HalmaPos::HalmaPos(HalmaField const* field)
    : field(field) {
    if (!field) return;
    for (STONE const side : {STONE_X, STONE_O})
        for (int const cell : field->home[side]) put(side, cell);
}

void HalmaPos::put(STONE side, int cell) {
    pieces[side].add(cell);
    distance[side] += field->distance[side][cell];
    lag[side] += field->lag[side][cell];
}

// ----- moves

// Those of the targets that are nearer to the goal.
HalmaPos::Set HalmaPos::forward(STONE side, int from, Set targets) const {
    for (int const to : Set(targets))
        if (field->distance[side][to] >= field->distance[side][from]) targets.remove(to);
    return targets;
}

HalmaPos::Set HalmaPos::forcedJumps(STONE side, int from) const {
    return forward(side, from, field->board.singleHops(from, pieces[otherSide(side)], free()));
}

bool HalmaPos::mustExit(STONE side) const {
    return field->has(HalmaField::MUST_EXIT) && atHome(otherSide(side)).empty() && !atHome(side).empty();
}

bool HalmaPos::mustJump(STONE side) const {
    if (!field->has(HalmaField::MUST_JUMP)) return false;
    for (int const from : movers(side))
        if (!forcedJumps(side, from).empty()) return true;
    return false;
}

HopBoard::Chains HalmaPos::freeChains(int from) const {
    return field->board.chains(from, field->board.singleHops(from, occupied(), free()), occupied(), free());
}

HopBoard::Chains HalmaPos::forcedChains(STONE side, int from) const {
    HopBoard::Chains jumps = field->board.chains(from, forcedJumps(side, from), occupied(), free());
    jumps.ends = forward(side, from, jumps.ends);
    return jumps;
}

HopBoard::Chains HalmaPos::chains(int from) const {
    STONE const side = pieces[STONE_X].has(from) ? STONE_X : STONE_O;
    return mustJump(side) ? forcedChains(side, from) : freeChains(from);
}

int HalmaPos::moves(STONE side, XMove* list) const {
    bool const jumps = mustJump(side), exits = mustExit(side);
    return listMoves(list, movers(side), [&](int from) {
        Set const targets = jumps ? forcedChains(side, from).ends
                                  : freeChains(from).ends | (field->board.neighbours(from) & free());
        return exits ? (targets - field->home[side]) | forward(side, from, targets) : targets;
    });
}

bool HalmaPos::hasWon(STONE side) const {
    Set const arrived = inGoal(side);
    if (arrived.empty()) return false;
    bool const isFull = (field->goal(side) - occupied()).empty();
    return arrived == pieces[side] || (field->has(HalmaField::FULL_CAMP_WINS) && isFull);
}

bool HalmaPos::isClockRunning() const {
    return field->deadline && !(atHome(STONE_X) | atHome(STONE_O)).empty();
}

MoveCode HalmaPos::play(STONE side, XMove move) {
    pieces[side].remove(move.from);
    distance[side] -= field->distance[side][move.from];
    lag[side] -= field->lag[side][move.from];
    put(side, move.to);
    bool const isLastChance = movesToDeadline() <= 1;
    ++halfMoves;

    if (field->deadline && !atHome(side).empty()) return isLastChance ? move_LOSE : move_OK;
    return hasWon(side) ? move_WIN : move_OK;
}

// ----- cells

uint64_t HalmaPos::key() const {
    return keyOfSets(isClockRunning() ? halfMoves : 0, pieces[STONE_X], pieces[STONE_O]);
}

bool HalmaPos::read(BaseBoard const& board) {
    HalmaPos found;
    found.field = field;
    for (CELL const& cell : board.cells()) {
        if (isSide(cell.m_stone))
            found.put(cell.m_stone, cell.m_index);
        else if (!cell.isFree())
            return false;
    }
    *this = found;
    return true;
}

STONE HalmaPos::stone(int cell) const { return stoneAt(pieces, cell); }
