#include "games/small/isola.h"

#include "base/messages.h"
#include "core/board/hashkeys.h"
#include "games/settings.h"

#include <bit>

using namespace nuvik;

IsolaPosition IsolaPosition::start(int rows, int cols) {
    Grid64 const grid(rows, cols);
    int const x = cols / 2, o = rows * cols - 1 - x;
    return {grid, {x, o}, grid.all & ~bit(x) & ~bit(o)};
}

int IsolaPosition::moves(STONE side, XMove* list) const {
    return int((removalDue ? addMoves(list, -1, free) : addMoves(list, piece[side], steps(side))) - list);
}

MoveCode IsolaPosition::play(STONE side, XMove move) {
    free &= ~bit(move.to);
    removalDue = !removalDue;
    if (!removalDue) return steps(otherSide(side)) ? move_OK : move_WIN;
    free |= bit(move.from);
    piece[side] = move.to;
    return move_AGAIN;
}

uint64_t IsolaPosition::key() const {
    return mixBits(free) ^ mixBits(~uint64_t(piece[0] << 8 | piece[1] << 1 | removalDue));
}

bool IsolaPosition::read(BaseBoard const& board) {
    int pieces[2] = {};
    free = 0;
    removalDue = false;
    for (CELL const& cell : board.cells()) {
        if (cell.isFree()) free |= bit(cell.m_index);
        if (!isSide(cell.m_stone)) continue;
        piece[cell.m_stone] = cell.m_index;
        ++pieces[cell.m_stone];
    }
    return pieces[STONE_X] == 1 && pieces[STONE_O] == 1;
}

STONE IsolaPosition::stone(int cell) const {
    if (free & bit(cell)) return STONE_FREE;
    return cell == piece[STONE_X] ? STONE_X : cell == piece[STONE_O] ? STONE_O : STONE_BLOCKED;
}

// ----- what a position is worth

namespace {

// Free cells that the side's piece reaches in fewer steps than the enemy's, less those where it is slower.
int ownership(IsolaPosition const& position, STONE side) {
    constexpr int FARTHEST = 5;
    uint64_t own = bit(position.piece[side]), enemy = bit(position.piece[otherSide(side)]);
    int balance = 0;
    for (int distance = 1; distance <= FARTHEST; ++distance) {
        uint64_t const reached = own | enemy;
        own |= position.grid.around(own) & position.free;
        enemy |= position.grid.around(enemy) & position.free;
        balance += std::popcount(own & ~reached) - std::popcount(enemy & ~reached);
    }
    return balance;
}

} // namespace

Isola::Isola()
    : SkippingGame(settings::Isola) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_showStrongerSide = true;
    setBeam({50, 30, 20, 15, 10, 10, 10, 8, 6, 4, 2});
    addWeight(L"Moves", m_weights.moves);
    addWeight(L"Ownership", m_weights.ownership);
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

double Isola::judge(STONE side, IsolaPosition const&, IsolaPosition const& after, XMove) {
    int const own = std::popcount(after.steps(side)), enemy = std::popcount(after.steps(otherSide(side)));
    if (enemy <= after.removalDue) return WIN_VALUE; // the removal takes its last way out
    return m_weights.moves * (own - enemy) + m_weights.ownership * ownership(after, side);
}

std::wstring Isola::turnText() const { return position().removalDue ? textForPerson(L"isola_remove") : L""; }

wchar_t const* Isola::setupFault(IsolaPosition const&, STONE) const {
    m_pBoard->calculateTotals();
    bool const hasOneEach = m_pBoard->m_totals[STONE_X] == 1 && m_pBoard->m_totals[STONE_O] == 1;
    return hasOneEach ? nullptr : L"setup_one_piece";
}
