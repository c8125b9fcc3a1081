#include "core/kinds/skippinggame.h"

std::wstring nuvik::skippedTurnText(XEngine const& engine) {
    int const played = engine.m_moveNumber;
    if (played == 0 || engine.m_history[played - 1].side != engine.m_sideToMove) return {};
    return mylb::getMessage(engine.isOponentHuman() ? msg_MOVE_AGAIN : msg_YOU_PASS_MOVE);
}

std::wstring nuvik::textForPerson(wchar_t const* key) {
    return XEngine::pMe->isOponentHuman() ? mylb::getText(key) : L"";
}

void nuvik::setStandingPrompt(BaseBoard& board, std::wstring const& text) {
    bool const wasShown = !board.m_defaultPrompt.empty() && board.m_promptText == board.m_defaultPrompt;
    board.m_defaultPrompt = text;
    if (wasShown || !text.empty()) board.setPrompt(msg_NONE, false);
}
