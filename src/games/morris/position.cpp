#include "games/morris/position.h"

#include <algorithm>
#include <utility>

using namespace nuvik;

namespace {

constexpr MorrisBoard::Line line(int first, int last) {
    uint64_t const middle = bit((first + last) / 2);
    return {bit(first) | middle | bit(last), middle};
}

constexpr MorrisBoard::Line MILLS[] = {
    line(0, 6),   line(6, 48),  line(42, 48), line(0, 42),  // the outer square
    line(8, 12),  line(12, 40), line(36, 40), line(8, 36),  // the middle one
    line(16, 18), line(18, 32), line(30, 32), line(16, 30), // the inner one
    line(3, 17),  line(31, 45), line(21, 23), line(25, 27), // across them
    line(0, 16),  line(6, 18),  line(30, 42), line(32, 48), // with twelve men: through their corners
};

constexpr MorrisBoard boardOf(size_t lines, int men) {
    MorrisBoard board{std::span(MILLS).first(lines), men};
    for (auto const& [all, middle] : board.lines) {
        board.points |= all;
        board.neighbours[std::countr_zero(middle)] |= all & ~middle;
        for (int const end : cellsOf(all & ~middle)) board.neighbours[end] |= middle;
    }
    return board;
}

} // namespace

constinit MorrisBoard const MorrisBoard::NINE = boardOf(16, 9), MorrisBoard::TWELVE = boardOf(20, 12);

uint64_t MorrisPosition::inMills(STONE side) const {
    uint64_t mills = 0;
    for (MorrisBoard::Line const& line : board->lines)
        if ((men[side] & line.all) == line.all) mills |= line.all;
    return mills;
}

// A mill protects its men, unless there are no others.
uint64_t MorrisPosition::removable(STONE owner) const {
    uint64_t const loose = men[owner] & ~inMills(owner);
    return loose ? loose : men[owner];
}

uint64_t MorrisPosition::targets(STONE side, int from) const {
    return flies(side) ? free() : free() & board->neighbours[from];
}

bool MorrisPosition::canMove(STONE side) const {
    for (int const from : cellsOf(men[side]))
        if (targets(side, from)) return true;
    return inHand[side] > 0;
}

int MorrisPosition::moves(STONE side, XMove* list) const {
    if (removalDue) return listDrops(list, removable(otherSide(side)));
    if (inHand[side]) return listDrops(list, free());
    return listMoves(list, men[side], [&](int from) { return targets(side, from); });
}

MoveCode MorrisPosition::play(STONE side, XMove move) {
    STONE const enemy = otherSide(side);
    if (removalDue) {
        men[enemy] &= ~bit(move.to);
    } else if (inHand[side]) {
        men[side] |= bit(move.to);
        --inHand[side];
    } else {
        carry(side, move);
    }
    removalDue = inMills(side) & bit(move.to);
    if (removalDue) return move_AGAIN;
    return menLeft(enemy) < MILL || !canMove(enemy) ? move_WIN : move_OK;
}

bool MorrisPosition::read(BaseBoard const& cells) {
    bool const isRead = StoneSets::read(cells) && !blocked;
    for (STONE const side : {STONE_X, STONE_O})
        inHand[side] = std::clamp(board->men - std::popcount(men[side]), 0, std::exchange(toPlace[side], 0));
    removalDue = false;
    return isRead;
}
