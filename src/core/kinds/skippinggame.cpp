#include "core/kinds/skippinggame.h"

std::wstring nuvik::skippedTurnText(XEngine const& engine) {
    int const played = engine.m_moveNumber;
    if (played == 0 || engine.m_history[played - 1].side != engine.m_sideToMove) return {};
    return mylb::getMessage(engine.isOponentHuman() ? msg_MOVE_AGAIN : msg_YOU_PASS_MOVE);
}

std::wstring nuvik::nextStepText(BaseGame const& game) {
    XEngine const& engine = *XEngine::pMe;
    int const played = engine.m_moveNumber;
    if (played == 0 || engine.m_history[played - 1].side != engine.m_sideToMove) return {};
    return textForPerson(game.pieceToGoOn() >= 0 ? L"piece_goes_on" : L"msg_move_again");
}

std::wstring nuvik::textForPerson(wchar_t const* key) {
    return XEngine::pMe->isOponentHuman() ? mylb::getText(key) : L"";
}
