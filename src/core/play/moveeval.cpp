#include "core/play/moveeval.h"

#include "base/logger.h"
#include "core/game/basegame.h"
#include "core/play/store.h"

void MoveEval::copy(MoveEval const& other) {
    int const id = moveId;
    *this = other;
    moveId = id;
}

int MoveEval::compare(MoveEval const& other, int column, bool ascending) const {
    auto const order = [](auto const& a, auto const& b) { return a < b ? -1 : b < a ? 1 : 0; };
    int result = 0;
    switch (column) {
    case COL_MOVE: result = order(move, other.move); break;
    case COL_xWIN: result = order(xWin, other.xWin); break;
    case COL_oWIN: result = order(oWin, other.oWin); break;
    case COL_NULLS: result = order(nullGames, other.nullGames); break;
    case COL_RATE: result = order(rate, other.rate); break;
    }
    return ascending ? result : -result;
}

bool nuvik::doMoveEv(BaseBoard const* board, BaseGame const* game, MoveEval& node) {
    node.move.clear();
    if (board->m_pSelectedTo)
        board->toString(node.move, game->getMoveNotation(), board->m_pSelectedFrom, board->m_pSelectedTo);
    mylb::Logger::me().println(L"doMoveEv>", node.move);
    return GameStore::me().moveEval(node);
}
