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
        bool const isGo = board.m_pGame->m_gameCode == game_GO; // there opposite corners come first
        int const fromSide = isGo              ? cell->m_row != cell->m_col
                             : side == STONE_X ? cell->m_row
                                               : lastRow - cell->m_row;
        int const fromMiddle = std::abs(2 * cell->m_col - board.m_cols + 1);
        int const inward = isGo ? -fromMiddle - std::abs(2 * cell->m_row - lastRow) : 0;
        return std::tuple(!cell->isFree(), !isHome, inward, fromSide, fromMiddle);
    };
    std::ranges::stable_sort(cells, {}, order);
    if (int(cells.size()) > count) cells.resize(count);
    return cells;
}

std::vector<CELL*> oppositeCells() {
    BaseBoard& board = *XBase::me()->m_pBoard;
    Pieces const start = piecesAtStart();
    auto const turned = [&](bool areColumnsTurned) {
        std::vector<CELL*> cells;
        for (CELL const& cell : board.cells())
            cells.push_back(board.cellAt(board.rowCount() - 1 - cell.m_row,
                                         areColumnsTurned ? board.m_cols - 1 - cell.m_col : cell.m_col));
        return cells;
    };
    auto const fits = [&](std::vector<CELL*> const& cells) {
        for (size_t i = 0; i < start.size(); ++i)
            if (isSide(start[i].stone) &&
                !(cells[i] && start[cells[i]->m_index] == Piece{otherSide(start[i].stone), start[i].type}))
                return false;
        return true;
    };
    std::vector<CELL*> const facing = turned(false), across = turned(true);
    return fits(facing) || !fits(across) ? facing : across;
}

std::vector<CELL*> choose(int count, STONE side, STONE_TYPE kind) {
    std::vector<CELL*> all;
    for (CELL& cell : XBase::me()->m_pBoard->cells()) all.push_back(&cell);
    return choose(std::move(all), count, side, kind);
}

} // namespace chat
