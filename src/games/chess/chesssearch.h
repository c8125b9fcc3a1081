// Looks for the best move: deeper and deeper, with a principal variation search that leaves a side a second
// move to see whether it stands that well, and goes on with captures until the position is quiet.
#pragma once

#include "games/chess/chessboard.h"

#include <atomic>
#include <chrono>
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

    // Ends at the depth, after the time (0: no limit) or soon after the stop request, with the best move so
    // far. past: the keys of the game's earlier positions since the last capture or pawn move.
    ChessResult think(ChessBoard const& board, int depth, double seconds, std::atomic<bool> const& stop,
                      std::vector<uint64_t> past = {});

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
    std::vector<uint64_t> m_past;
    bool m_followBest = false;
    uint64_t m_nodes = 0;
    std::atomic<bool> const* m_stop = nullptr;
    std::chrono::steady_clock::time_point m_end;
    bool m_timed = false, m_over = false;
};
