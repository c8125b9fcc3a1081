#include "games/chess/chesssearch.h"

#include <algorithm>
#include <cstring>

namespace {
constexpr int NULL_REDUCTION = 4;
constexpr uint64_t CLOCK_NODES = 2048; // the clock and the stop request are looked at after so many
constexpr double LAST_START = 0.6;     // of the time; a depth that is begun later wouldn't be finished

// Where a move comes in the order; the history of the quiet ones stays below all three.
constexpr int EXPECTED_MOVE = 1 << 30, CAPTURE = 1 << 28, KILLER = 1 << 27;
constexpr int GAIN_WEIGHT = 16;
} // namespace

ChessResult ChessSearch::think(ChessBoard const& board, nuvik::SearchTask const& task) {
    ChessResult result;
    ChessMove* const moves = m_plies[0].moves;
    auto const count = board.legalMoves(moves) - moves;
    if (board.isEndOfgame() != ChessEnd::none) return result;
    result.line = {moves[0]};
    if (count == 1) return result;

    m_clock = nuvik::SearchClock(task);
    m_past = task.past;
    m_nodes = 0;
    m_best.clear();
    std::memset(m_history, 0, sizeof m_history);
    for (int ply = 0; ply <= MAX_PLY; ply++) m_plies[ply].killers[0] = m_plies[ply].killers[1] = NOMOVE;

    for (int d = 1; d <= std::min(task.depth, MAX_PLY / 2); d++) {
        m_followBest = true;
        int const score = alphabetapvs(board, 0, d, -MATE, MATE);
        // A search that was cut short has looked at the best move first: what it found since is better.
        if (!m_best.empty()) result.line = m_best;
        if (m_clock.wasOver()) break;
        result.score = score;
        result.depth = d;
        bool const mate = std::abs(score) > MATE - 1 - d;
        if (mate || (task.seconds > 0 && m_clock.seconds() > task.seconds * LAST_START)) break;
    }
    result.nodes = m_nodes;
    return result;
}

int ChessSearch::alphabetapvs(ChessBoard const& board, int ply, int depth, int alpha, int beta,
                              bool nullAllowed) {
    Ply& here = m_plies[ply];
    here.lineLength = 0;
    here.key = board.hashKey;
    if (ply > 0 && isRepeated(board, ply)) return 0;
    if (depth <= 0) {
        m_followBest = false;
        return qsearch(board, ply, alpha, beta);
    }
    if (ply >= MAX_PLY) return board.eval();

    bool const inCheck = board.isOwnKingAttacked();
    int const side = board.sideToMove;
    // Then it may have to move what it would rather not.
    bool const onlyPawns =
        board.piecesOf(side) == (board.piecesOf(side, chess_PAWN) | board.piecesOf(side, chess_KING));
    // The first answer always counts: many a mate in two leaves the other side nothing but bad moves.
    if (nullAllowed && ply > 1 && !m_followBest && !inCheck && !onlyPawns) {
        if (isOver()) return 0;
        ChessBoard after = board;
        after.passMove();
        // One ply still shows a threatened mate, which captures alone don't.
        int const left = depth > 2 ? std::max(depth - NULL_REDUCTION, 1) : 0;
        int const value = -alphabetapvs(after, ply + 1, left, -beta, -beta + 1, false);
        if (m_clock.wasOver()) return 0;
        if (value >= beta) return value;
    }

    ChessMove const* const end = board.movegen(here.moves);
    int const count = int(end - here.moves);
    orderMoves(board, ply, end);
    int found = 0;
    bool raised = false;
    for (int i = 0; i < count; i++) {
        ChessMove const move = selectmove(ply, i, count);
        ChessBoard after = board;
        after.makeMove(move);
        if (after.isOtherKingAttacked()) continue;
        if (board.fiftyMoveCount >= FIFTY_MOVES) return 0; // no mate, so the game has ended
        if (isOver()) return 0;
        found++;
        // Once there is a best move, a later one only has to show that it is no better.
        int value = alpha + 1;
        if (raised) value = -alphabetapvs(after, ply + 1, depth - 1, -alpha - 1, -alpha);
        if (value > alpha && (!raised || value < beta))
            value = -alphabetapvs(after, ply + 1, depth - 1, -beta, -alpha);
        if (m_clock.wasOver()) return 0;
        if (value >= beta) {
            rewardMove(move, side, ply, depth);
            return beta;
        }
        if (value > alpha) {
            alpha = value;
            raised = true;
            remember(ply, move);
        }
    }
    if (!found) return inCheck ? ply - MATE : 0;
    if (raised) rewardMove(here.line[0], side, ply, depth);
    return alpha;
}

int ChessSearch::qsearch(ChessBoard const& board, int ply, int alpha, int beta) {
    Ply& here = m_plies[ply];
    here.lineLength = 0;
    if (ply >= MAX_PLY) return board.eval();
    if (board.isOwnKingAttacked()) return alphabetapvs(board, ply, 1, alpha, beta);
    if (board.fiftyMoveCount >= FIFTY_MOVES) return 0;
    int const standing = board.eval();
    if (standing >= beta) return standing;
    alpha = std::max(alpha, standing);

    ChessMove const* const end = board.captgen(here.moves);
    for (ChessMove const* move = here.moves; move < end; move++) {
        ChessBoard after = board;
        after.makeMove(*move);
        if (after.isOtherKingAttacked()) continue;
        if (isOver()) return 0;
        int const value = -qsearch(after, ply + 1, -beta, -alpha);
        if (m_clock.wasOver()) return 0;
        if (value >= beta) return value;
        if (value > alpha) {
            alpha = value;
            remember(ply, *move);
        }
    }
    return alpha;
}

// The line found before goes first, then captures, the biggest piece by the smallest, then moves that were
// good before.
void ChessSearch::orderMoves(ChessBoard const& board, int ply, ChessMove const* end) {
    Ply& here = m_plies[ply];
    ChessMove const expected = m_followBest && ply < int(m_best.size()) ? m_best[ply] : NOMOVE;
    auto const worth = [](int piece) { return PIECEVALUES[kindOf(piece)]; };
    int* order = here.order;
    for (ChessMove const* move = here.moves; move < end; move++, order++) {
        if (*move == expected)
            *order = EXPECTED_MOVE;
        else if (move->captured() || move->promotion())
            *order = CAPTURE + (worth(move->captured()) + worth(move->promotion())) * GAIN_WEIGHT -
                     worth(move->piece()) / worth(chess_PAWN);
        else if (*move == here.killers[0] || *move == here.killers[1])
            *order = KILLER;
        else
            *order = m_history[board.sideToMove][move->from()][move->to()];
    }
}

// Brings the most promising of the moves not yet searched to place i.
ChessMove ChessSearch::selectmove(int ply, int i, int count) {
    Ply& here = m_plies[ply];
    int const best = int(std::max_element(here.order + i, here.order + count) - here.order);
    std::swap(here.order[i], here.order[best]);
    std::swap(here.moves[i], here.moves[best]);
    return here.moves[i];
}

void ChessSearch::remember(int ply, ChessMove move) {
    Ply& here = m_plies[ply];
    Ply const& next = m_plies[ply + 1];
    here.line[0] = move;
    here.lineLength = std::min(next.lineLength + 1, MAX_PLY);
    std::copy_n(next.line, here.lineLength - 1, here.line + 1);
    if (ply == 0) m_best.assign(here.line, here.line + here.lineLength);
}

void ChessSearch::rewardMove(ChessMove move, int side, int ply, int depth) {
    int& history = m_history[side][move.from()][move.to()];
    history = std::min(history + depth * depth, KILLER - 1);
    Ply& here = m_plies[ply];
    if (move.captured() || move.promotion() || move == here.killers[0]) return;
    here.killers[1] = here.killers[0];
    here.killers[0] = move;
}

// What has come a second time can be brought about again and again.
bool ChessSearch::isRepeated(ChessBoard const& board, int ply) const {
    for (int back = 2; back <= std::min(ply, board.fiftyMoveCount); back += 2)
        if (m_plies[ply - back].key == board.hashKey) return true;
    return board.fiftyMoveCount >= ply && std::ranges::count(m_past, board.hashKey, &PastPosition::key);
}

bool ChessSearch::isOver() {
    if (++m_nodes % CLOCK_NODES == 0) m_clock.isOver(int64_t(m_nodes));
    return m_clock.wasOver();
}
