#include "core/kinds/skippinggame.h"

#include "base/messages.h"

static bool movesAgain(XEngine const& engine) {
    XMoveH const* const last = engine.m_pBoard->lastMove();
    return last && last->side == engine.m_sideToMove;
}

std::wstring nuvik::skippedTurnText(XEngine const& engine) {
    if (!movesAgain(engine)) return {};
    return mylb::getMessage(engine.isOponentHuman() ? msg_MOVE_AGAIN : msg_YOU_PASS_MOVE);
}

std::wstring nuvik::nextStepText(BaseGame const& game) {
    if (!movesAgain(*XEngine::pMe)) return {};
    return textForPerson(game.pieceToGoOn() >= 0 ? L"piece_goes_on" : L"msg_move_again");
}

std::wstring nuvik::textForPerson(wchar_t const* key) {
    return XEngine::pMe->isOponentHuman() ? mylb::getText(key) : L"";
}
