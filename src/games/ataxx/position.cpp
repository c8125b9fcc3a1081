#include "games/ataxx/position.h"

#include "core/kinds/skippinggame.h"

#include <bit>
#include <span>

using namespace nuvik;

AtaxxRules::AtaxxRules(BaseBoard const& board, int subCode, bool dropsAndSlides)
    : reverse(!(subCode & ataxx_MOST_WIN))
    , dropsAndSlides(dropsAndSlides) {
    constexpr int STRAIGHT_DIRECTIONS = 4;
    int const directions = subCode & ataxx_NO_DIAGONALS ? STRAIGHT_DIRECTIONS : board.m_dimension;
    bool const jumps = !(subCode & ataxx_NO_JUMPS);
    bool const knightJumps = (jumps || dropsAndSlides) && !(subCode & ataxx_NO_KNIGHT_JUMPS);
    auto const bitOf = [](CELL const* cell) { return cell ? bit(cell->m_index) : 0; };

    for (CELL const& cell : board.cells()) {
        all |= bit(cell.m_index);
        Reach& reach = from[cell.m_index];
        reach.next.fill(-1);
        reach.around = setOfLinks(cell.m_neighbours);
        for (int direction = 0; direction < directions; ++direction) {
            CELL const* const next = cell.m_neighbours[direction];
            if (!next) continue;
            reach.next[direction] = next->m_index;
            reach.clones |= bitOf(next);
            if (jumps) reach.jumps |= bitOf(next->m_neighbours[direction]);
        }
        if (knightJumps) reach.jumps |= setOfLinks(cell.m_knightCells);
    }
}

uint64_t AtaxxPosition::targets(int cell) const {
    uint64_t const open = free();
    uint64_t reached = rules->from[cell].clones | rules->from[cell].jumps;
    for (int direction = 0; rules->dropsAndSlides && direction < 8; ++direction) {
        auto const step = [&](int from) { return rules->from[from].next[direction]; };
        for (int next = step(cell); next >= 0 && open & bit(next); next = step(next)) reached |= bit(next);
    }
    return reached & open;
}

int AtaxxPosition::moves(STONE side, XMove* list) const {
    int const count = listMoves(list, men[side], [&](int from) { return targets(from); });
    return count + listDrops(list + count, drops());
}

int AtaxxPosition::distinctMoves(STONE side, XMove* list) const {
    uint64_t cloned = 0;
    int count = 0;
    for (XMove const move : std::span(list, moves(side, list))) {
        uint64_t const clone = isClone(move) ? bit(move.to) : 0;
        if (!(cloned & clone)) list[count++] = move;
        cloned |= clone;
    }
    return count;
}

bool AtaxxPosition::canMove(STONE side) const {
    if (drops()) return true;
    for (int const cell : cellsOf(men[side]))
        if (targets(cell)) return true;
    return false;
}

int AtaxxPosition::lead(STONE side) const {
    return std::popcount(men[side]) - std::popcount(men[otherSide(side)]);
}

MoveCode AtaxxPosition::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    men[side] |= bit(move.to);
    if (move.from >= 0) {
        if (!isClone(move)) men[side] &= ~bit(move.from);
        uint64_t const turned = rules->from[move.to].around & men[enemy];
        men[side] |= turned;
        men[enemy] &= ~turned;
    }
    MoveCode const result = resultOfLead(rules->reverse ? -lead(side) : lead(side));
    return men[enemy] ? nextTurn(*this, side, result) : result;
}
