#include "games/small/neutron.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

int NeutronPosition::moves(STONE side, XMove* list) const {
    uint64_t const open = ~occupied() & (soldierDue ? allowed[side] : grid.all);
    XMove* end = list;
    for (int const from : cellsOf(soldierDue ? men[side] : blocked)) {
        for (CellStep const step : CELL_STEPS) {
            uint64_t const run = grid.slide(from, step, open);
            end = addMoves(end, from, run & ~grid.shift(run, {-step.row, -step.col})); // its last cell
        }
    }
    return int(end - list);
}

MoveCode NeutronPosition::play(STONE side, XMove move) {
    soldierDue = !soldierDue;
    if (!soldierDue) {
        carry(side, move);
        return grid.around(blocked) & ~occupied() ? move_OK : move_WIN;
    }
    blocked = bit(move.to);
    return blocked & goal[side] ? move_WIN : blocked & goal[otherSide(side)] ? move_LOSE : move_AGAIN;
}

StoneSets NeutronPosition::start() const {
    return {{grid.row(0), grid.row(grid.rows - 1)}, bit(grid.rows * grid.cols / 2)};
}

bool NeutronPosition::read(BaseBoard const& board) {
    StoneSets::read(board);
    for (CELL const& cell : board.cells())
        if (!cell.isFree() && cell.m_type == type_NEUTRON) blocked |= bit(cell.m_index);
    for (uint64_t& soldiers : men) soldiers &= ~blocked;
    soldierDue = StoneSets::key() == start().key() && board.sideToMove() == STONE_X;
    return true;
}

Neutron::Neutron()
    : SkippingGame(settings::Neutron) {
    m_availableMarkFlags = show_FREE_TARGETS;
    setBeam({49, 49, 39, 35, 35, 25, 25, 14, 12, 10, 8, 6, 4, 2, 2, 2, 2, 2, 2, 2, 2, 2, 4});
    addWeight(L"Freedom", m_weights.freedom);
    addWeight(L"Neutron moves", m_weights.neutronMoves);
    addWeight(L"Moves to win", m_weights.movesToWin);
    offerRule(
        msg_GOAL, GOAL_AT_HOME,
        {{L"To win move neutron to home row", GOAL_AT_HOME}, {L"To win move neutron to oposite row", 0}});
    offerRule(L"Can move to my home", INTO_OWN_HOME, {{msg_YES, INTO_OWN_HOME}, {msg_NO, 0}});
    offerRule(L"Can move to partner move", INTO_ENEMY_HOME, {{msg_YES, INTO_ENEMY_HOME}, {msg_NO, 0}});
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

void Neutron::onBegin(bool) {
    NeutronPosition position{{}, Grid64(m_rows, m_cols)};
    static_cast<StoneSets&>(position) = position.start();
    for (STONE const side : {STONE_X, STONE_O}) {
        uint64_t const home = position.men[side], far = position.men[otherSide(side)];
        position.goal[side] = m_subCode & GOAL_AT_HOME ? home : far;
        position.allowed[side] =
            ~((m_subCode & INTO_OWN_HOME ? 0 : home) | (m_subCode & INTO_ENEMY_HOME ? 0 : far));
    }
    startFrom(position);
}

std::wstring Neutron::turnText() const {
    return textForPerson(position().soldierDue ? L"neutron_soldier" : L"neutron_due");
}

std::wstring Neutron::whyEnded(MoveCode, STONE) const {
    return mylb::getText(position().hasArrived() ? L"neutron_arrived" : L"neutron_shut_in");
}

wchar_t const* Neutron::stuckText() const {
    return position().soldierDue ? PositionGame::stuckText() : L"neutron_first";
}

double Neutron::judge(STONE side, NeutronPosition const& before, NeutronPosition const& after, XMove) {
    STONE const enemy = otherSide(side);
    uint64_t const free = ~after.occupied(), sight = after.grid.queenMoves(after.neutron(), free);
    int freedom = 0;
    for (CellStep const step : CELL_STEPS)
        freedom += std::popcount(after.grid.shift(after.men[side], step) & free) -
                   std::popcount(after.grid.shift(after.men[enemy], step) & free);
    int const goals = std::popcount(sight & after.goal[side]) - std::popcount(sight & after.goal[enemy]);
    return m_weights.movesToWin * goals + m_weights.freedom * freedom +
           (before.soldierDue ? -1 : 1) * std::popcount(sight);
}

wchar_t const* Neutron::setupFault(NeutronPosition const& position, STONE) const {
    if (!std::has_single_bit(position.blocked)) return L"neutron_one";
    return position.hasArrived() ? L"setup_over" : nullptr;
}
