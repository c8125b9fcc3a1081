#include "core/play/moveworth.h"

#include "core/play/engine.h"

double nuvik::worthOfMove(XEngine const& engine, int index) {
    BaseGame const& game = *engine.m_pGame;
    XMoveH const& move = engine.m_history[index];
    if (!game.m_isEnded || index != engine.m_moveNumber - 1 || game.m_result == result_NONE)
        return move.gameValue;
    if (game.m_result == result_DRAW) return 0;
    return (game.m_result == result_X_WON) == (move.side == STONE_X) ? WIN_VALUE : -WIN_VALUE;
}
