#include "games/small/barrier.h"

#include "base/random.h"
#include "core/board/setkeys.h"
#include "games/settings.h"

using namespace nuvik;

BarrierPosition::Reach BarrierPosition::reach(STONE side, int lengthBefore) const {
    Set const other = Set::of(piece[otherSide(side)]);
    Set const passable = (jumpsBlocks ? board->m_all - other : free) | (jumpsStones ? other : Set{});
    Reach reach;
    for (int const direction : {to_N, to_S, to_W, to_E}) {
        if (lengthBefore && firstAlongRow == (direction >= to_W)) continue;
        Set const next = board->shift(Set::of(piece[side]), direction);
        if (lengthBefore != 1) reach.near = reach.near | (next & free);
        if (lengthBefore != 2) reach.far = reach.far | (board->shift(next & passable, direction) & free);
    }
    return reach;
}

int BarrierPosition::moves(STONE side, XMove* list) const {
    Set targets = free;
    if (piece[side] >= 0) {
        if (piece[otherSide(side)] < 0) return 0;
        Reach const halves = reach(side, firstLength);
        targets = halves.near | halves.far;
    }
    return int(addMoves(list, piece[side], targets) - list);
}

MoveCode BarrierPosition::play(STONE side, XMove move) {
    free.remove(move.to);
    piece[side] = move.to;
    if (move.from < 0) return move_OK;

    int const length = board->m_orthogonalBits[move.from].has(move.to) ? 1 : 2;
    if (length == 2) free.remove((move.from + move.to) / 2);
    firstLength = firstLength ? 0 : length;
    firstAlongRow = firstLength && move.from / board->m_cols == move.to / board->m_cols;
    if (reach(side, firstLength).empty()) return move_LOSE;
    if (reach(otherSide(side), 0).empty()) return move_WIN;
    return firstLength ? move_AGAIN : move_OK;
}

uint64_t BarrierPosition::key() const {
    uint64_t const state =
        uint64_t((piece[0] + 1) << 16 | (piece[1] + 1) << 8 | firstLength << 1 | firstAlongRow);
    return keyOfSets(state, free);
}

bool BarrierPosition::read(BaseBoard const& cells) {
    *this = {board, jumpsBlocks, jumpsStones};
    for (CELL const& cell : cells.cells()) {
        if (cell.isFree()) free.add(cell.m_index);
        if (isSide(cell.m_stone)) piece[cell.m_stone] = cell.m_index;
    }
    return true;
}

STONE BarrierPosition::stone(int cell) const {
    if (free.has(cell)) return STONE_FREE;
    return cell == piece[STONE_X] ? STONE_X : cell == piece[STONE_O] ? STONE_O : STONE_BLOCKED;
}

Barrier::Barrier()
    : SkippingGame(settings::Barrier) {
    m_availableMarkFlags = show_FREE_TARGETS;
    offerRule(msg_JUMP_OVER_BLOCK, NOT_OVER_BLOCKS, {{msg_YES, 0}, {msg_NO, NOT_OVER_BLOCKS}});
    offerRule(msg_JUMP_OVER_STONE, NOT_OVER_STONES, {{msg_YES, 0}, {msg_NO, NOT_OVER_STONES}});
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

void Barrier::onBegin(bool) {
    Board128 const& board = Board128::of(m_rows, m_cols);
    startFrom({&board, !(m_subCode & NOT_OVER_BLOCKS), !(m_subCode & NOT_OVER_STONES), board.m_all});
}

std::wstring Barrier::turnText() const {
    if (position().piece[XEngine::pMe->m_sideToMove] < 0) return textForPerson(L"barrier_drop");
    if (!position().firstLength) return {};
    return textForPerson(position().firstLength == 1 ? L"barrier_two" : L"barrier_one");
}

// The computer drops its stone at random.
int Barrier::getListMoves(GAMEMOVE* list, STONE side) {
    std::span<XMove const> moves(s_moves, position().moves(side, s_moves));
    if (position().piece[side] < 0 && !moves.empty())
        moves = moves.subspan(mylb::getMyRandValue(int(moves.size())), 1);
    return admit(list, moves);
}

double Barrier::judge(STONE side, BarrierPosition const&, BarrierPosition const& after, XMove move) {
    constexpr int HALF_MOVE = 20, FREE_NEIGHBOUR = 10;
    if (move.from < 0) return 0;
    auto const share = [&](STONE who, int lengthBefore) {
        auto const [near, far] = after.reach(who, lengthBefore);
        return HALF_MOVE * (near | far).count() +
               FREE_NEIGHBOUR * (after.board->m_kingBits[after.piece[who]] & after.free).count();
    };
    return share(side, after.firstLength) - share(otherSide(side), 0);
}

// One stone a side, but for those that are still to be dropped.
wchar_t const* Barrier::setupFault(BarrierPosition const&, STONE side) const {
    m_pBoard->calculateTotals();
    int const own = m_pBoard->m_totals[side], enemy = m_pBoard->m_totals[otherSide(side)];
    return own <= enemy && enemy <= 1 ? nullptr : L"setup_one_piece";
}
