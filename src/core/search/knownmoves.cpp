// The statistics of earlier games as a source of moves.
#include "core/play/engine.h"
#include "core/play/moveeval.h"

#include <algorithm>
#include <ranges>

// The statistics count from the usual start. Without an answer they rest until the computer's next move.
std::vector<MoveEval> XEngine::knownMoves() {
    if (!m_pGame->m_statisticsNow || !m_pStatistics || m_moveNumber == 0 ||
        m_pBoard->m_setupState != setup_OFF)
        return {};
    std::vector<MoveEval> moves = m_pStatistics->nextMoves();
    m_pGame->m_statisticsNow = !moves.empty();
    return moves;
}

bool XEngine::findMoveFromMoveEvaluaion(GAMEMOVE& found) {
    std::vector<MoveEval> const moves = knownMoves();
    if (moves.empty()) return false;
    MoveEval const best = std::ranges::max(moves | std::views::reverse, {}, &MoveEval::rate);
    m_pGame->m_statisticsNow = best.rate > 0;
    XMove move;
    if (best.rate <= 0 || !m_pBoard->fromString(best.move, m_pGame->getMoveNotation(), move)) return false;

    // All variants of a game share their statistics.
    int const count = std::max(m_pGame->legalMoves(m_steps.data(), m_sideToMove), 0);
    auto const isSame = [&](XMove const& legal) { return legal.to == move.to && legal.from == move.from; };
    if (std::none_of(m_steps.begin(), m_steps.begin() + count, isSame)) return false;
    found = {move.to, move.from, 0, move.type, 0};
    return true;
}
