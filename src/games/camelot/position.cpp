#include "games/camelot/position.h"

#include "core/board/setkeys.h"
#include "core/board/stonesets.h"

CamelotPos::CamelotPos(CamelotField const* field)
    : field(field) {
    if (!field) return;
    for (STONE const side : {STONE_X, STONE_O}) pieces[side] = field->start[side];
    knights = field->startKnights;
}

// ----- moves

CamelotPos::Set CamelotPos::movers(STONE side) const {
    if (jumper >= 0) return pieces[side] & Set::of(jumper);
    Set const mustLeave = inOwnCastle(side);
    return mustLeave.empty() ? pieces[side] - inEnemyCastle(side) : mustLeave;
}

CamelotPos::Set CamelotPos::jumps(STONE side, int from) const {
    STONE const enemy = otherSide(side);
    return field->castle[enemy].has(from) ? Set{} : field->board.singleHops(from, pieces[enemy], free());
}

bool CamelotPos::mustCapture(STONE side) const {
    for (int const from : movers(side))
        if (!jumps(side, from).empty()) return true;
    return false;
}

HopBoard::Chains CamelotPos::chains(int from) const {
    STONE const side = pieces[STONE_X].has(from) ? STONE_X : STONE_O;
    Set const open = free() - field->castle[side];
    Set const first = field->board.singleHops(from, pieces[side], open);
    HopBoard::Chains canters = field->board.chains(from, first, pieces[side], open);
    canters.ends = canters.ends - jumps(side, from); // where both lead, the piece jumps
    return canters;
}

CamelotPos::Set CamelotPos::quietTargets(STONE side, int from) const {
    return ((field->board.neighbours(from) & free()) - field->castle[side]) | chains(from).ends;
}

CamelotPos::Set CamelotPos::capturingTargets(STONE side, int from) const {
    Set targets = jumps(side, from);
    if (jumper >= 0 || !knights.has(from)) return targets;
    for (int const landing : chains(from).ends)
        if (!jumps(side, landing).empty()) targets.add(landing); // the knight's charge
    return targets;
}

int CamelotPos::moves(STONE side, XMove* list) const {
    bool const captures = mustCapture(side);
    return listMoves(list, movers(side), [&](int from) {
        return captures ? capturingTargets(side, from) : quietTargets(side, from);
    });
}

MoveCode CamelotPos::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    bool const isStep = field->board.neighbours(move.from).has(move.to);
    bool const isJump = !isStep && jumps(side, move.from).has(move.to);
    bool const isKnight = knights.has(move.from);
    pieces[side].move(move.from, move.to);
    if (isKnight) knights.move(move.from, move.to);
    if (isJump) {
        int const taken = (move.from + move.to) / 2;
        pieces[enemy].remove(taken);
        knights.remove(taken);
    }
    jumper = -1;

    if (fillsCastle(side)) return move_WIN;
    if (pieces[enemy].empty())
        return pieces[side].count() < field->castle[enemy].count() ? move_NULL : move_WIN;
    bool const mayJumpOn = isJump || (isKnight && !isStep);
    if (!mayJumpOn || jumps(side, move.to).empty()) return move_OK;
    jumper = move.to;
    return move_AGAIN;
}

// ----- cells

uint64_t CamelotPos::key() const {
    return keyOfSets(uint64_t(jumper), pieces[STONE_X], pieces[STONE_O], knights);
}

bool CamelotPos::read(BaseBoard const& board) {
    pieces[STONE_X] = pieces[STONE_O] = knights = {};
    jumper = -1;
    for (int const index : field->cells) {
        CELL const& cell = board.m_cells[index];
        if (cell.isFree()) continue;
        if (!isSide(cell.m_stone) || (cell.m_type != type_PAWN && cell.m_type != type_KNIGHT)) return false;
        pieces[cell.m_stone].add(index);
        if (cell.m_type == type_KNIGHT) knights.add(index);
    }
    return true;
}

STONE CamelotPos::stone(int cell) const {
    if (!field->cells.has(cell)) return STONE_OFF_BOARD;
    return stoneAt(pieces, cell);
}

STONE_TYPE CamelotPos::type(int cell) const {
    if (!isSide(stone(cell))) return type_STONE;
    return knights.has(cell) ? type_KNIGHT : type_PAWN;
}
