#include "paint/pages/rulepage.h"

#include "base/messages.h"
#include "base/text.h"
#include "core/game/basegame.h"

std::wstring nuvik::coloursText(BaseGame const& game) {
    if (!game.hasOtherColours()) return {};
    STONE const white = game.isWhite(STONE_X) ? STONE_X : STONE_O;
    return mylb::fillParts(
        mylb::getText(L"page_colours"),
        {mylb::lowerCase(game.getStoneName(otherSide(white))), mylb::lowerCase(game.getStoneName(white))});
}

std::wstring nuvik::pageText(BaseGame const& game, std::wstring const& key) {
    std::wstring text = mylb::getText(key);
    if (key != game.m_goalKey && key != game.m_rulesKey && key != game.m_historyKey) return text;
    std::wstring const nameAgain = L"(h1)" + game.m_displayName + L"(/h1)(p)";
    if (text.starts_with(nameAgain)) text.erase(0, nameAgain.size());
    if (std::wstring const colours = coloursText(game); !colours.empty()) text = colours + L"(p)" + text;
    return mylb::getText(L"page_heading") + text;
}
