#include "paint/pages/rulepage.h"

#include "base/messages.h"
#include "core/game/basegame.h"
#include "core/game/sidenames.h"

std::wstring nuvik::pageText(BaseGame const& game, std::wstring const& key) {
    std::wstring text = mylb::getText(key);
    if (key != game.m_goalKey && key != game.m_rulesKey && key != game.m_historyKey) return text;
    std::wstring const nameAgain = L"(h1)" + game.m_displayName + L"(/h1)(p)";
    if (text.starts_with(nameAgain)) text.erase(0, nameAgain.size());
    return mylb::getText(L"page_heading") + inSeenColours(game, text);
}
