// Looks for the best move: deeper and deeper, with a principal variation search that leaves a side a second
// move to see whether it stands that well, and goes on with captures until the position is quiet.
#pragma once

#include "core/search/task.h"
#include "games/chess/chessboard.h"

#include <memory>
#include <vector>

struct ChessResult {
    // The move to play and what is expected to follow; empty when the game is over.
    std::vector<ChessMove> line;
    int score = 0; // hundredths of a pawn for the side to move; a mate after n half-moves is 10000 - n
    int depth = 0;
    uint64_t nodes = 0;
};

class ChessSearch {
public:
    static constexpr int MATE = 10000, MAX_PLY = 64;

    // Of the game's past only what lies behind the last capture or pawn move counts. An early end leaves the
    // best move so far.
    ChessResult think(ChessBoard const& board, nuvik::SearchTask const& task);

private:
    struct Ply {
        ChessMove moves[MAX_CHESS_MOVES];
        int order[MAX_CHESS_MOVES];
        ChessMove line[MAX_PLY]; // best moves from here on
        int lineLength;
        ChessMove killers[2]; // quiet moves that were too good at this ply
        uint64_t key;
    };

    int alphabetapvs(ChessBoard const& board, int ply, int depth, int alpha, int beta,
                     bool nullAllowed = true);
    int qsearch(ChessBoard const& board, int ply, int alpha, int beta);
    void orderMoves(ChessBoard const& board, int ply, ChessMove const* end);
    ChessMove selectmove(int ply, int i, int count);
    void remember(int ply, ChessMove move);
    void rewardMove(ChessMove move, int side, int ply, int depth);
    bool isRepeated(ChessBoard const& board, int ply) const;
    bool isOver(); // counts a node

    std::unique_ptr<Ply[]> m_plies = std::make_unique<Ply[]>(MAX_PLY + 1);
    int m_history[2][64][64]{};
    std::vector<ChessMove> m_best; // line of the last search, looked at first in the next
    std::span<PastPosition const> m_past;
    bool m_followBest = false;
    uint64_t m_nodes = 0;
    nuvik::SearchClock m_clock{{}};
};
