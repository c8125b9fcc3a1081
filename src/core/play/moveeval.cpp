#include "core/play/moveeval.h"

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
