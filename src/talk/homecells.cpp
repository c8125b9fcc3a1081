#include "talk/homecells.h"

#include "talk/setupboard.h"

#include <algorithm>
#include <tuple>

namespace chat {

bool isOnlyKing(STONE_TYPE kind) {
    return kind == type_CHESS_KING || kind == type_SHOGI_KING || kind == type_XQ_KING;
}

std::vector<CELL*> choose(std::vector<CELL*> cells, int count, STONE side, STONE_TYPE kind) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    Pieces const start = piecesAtStart();
    int const lastRow = board.rowCount() - 1;
    std::erase_if(cells, [&](CELL const* cell) {
        bool const isEnd = cell->m_row == 0 || cell->m_row == lastRow;
        return !takesPiece(*cell) || (kind == type_PAWN && isEnd);
    });
    auto const order = [&](CELL const* cell) {
        Piece const& first = start[cell->m_index];
        bool const isHome = first.stone == side && first.type == kind;
        int const fromSide = side == STONE_X ? cell->m_row : lastRow - cell->m_row;
        return std::tuple(!cell->isFree(), !isHome, fromSide, std::abs(2 * cell->m_col - board.m_cols + 1));
    };
    std::ranges::stable_sort(cells, {}, order);
    if (int(cells.size()) > count) cells.resize(count);
    return cells;
}

std::vector<CELL*> choose(int count, STONE side, STONE_TYPE kind) {
    std::vector<CELL*> all;
    for (CELL& cell : XBase::me()->m_pBoard->cells()) all.push_back(&cell);
    return choose(std::move(all), count, side, kind);
}

} // namespace chat
