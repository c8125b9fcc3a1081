// The number of ways to make so many moves on the chess board of the search.
#pragma once

#include "games/chess/chessboard.h"

inline uint64_t countMoves(ChessBoard const& board, int depth) {
    ChessMove list[MAX_CHESS_MOVES];
    ChessMove* const end = board.legalMoves(list);
    if (depth == 1) return uint64_t(end - list);
    uint64_t count = 0;
    for (ChessMove* move = list; move < end; move++) {
        ChessBoard after = board;
        after.makeMove(*move);
        count += countMoves(after, depth - 1);
    }
    return count;
}
