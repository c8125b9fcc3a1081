#include "core/game/gameengine.h"

#include "core/play/engine.h"

void GameEngine::start() {
    m_nodeCount = m_iterations = 0;
    m_moveType = XEngine::pMe->m_computerMoveType;
    m_startTime = std::chrono::steady_clock::now();
    m_turn = XEngine::pMe->m_turn;
}

void GameEngine::endOfSearch(XMove const& move) { XEngine::pMe->answer(m_turn, move, 0); }
