#include "talk/morrisfacts.h"

#include "games/morris/morris.h"
#include "games/settings.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"

using std::wstring;

namespace chat {

namespace {

wstring millsOf(BaseGame const& game, MorrisPosition const& position, STONE side) {
    wstring mills;
    for (MorrisBoard::Line const& line : position.board->lines) {
        if (line.all & ~position.men[side]) continue;
        std::vector<wstring> points;
        for (int const point : nuvik::cellsOf(line.all))
            points.push_back(game.m_pBoard->m_cells[point].toString(game.m_notation));
        append(mills, L" and ", listOf(points, points.size()));
    }
    return mills.empty() ? mills : sideName(side) + L" has a mill: " + mills + L'.';
}

} // namespace

wstring mills(BaseGame const& game) {
    if (!dynamic_cast<NineMenMorris const*>(&game) || !whyNoPosition().empty()) return {};
    MorrisPosition position;
    if (game.m_gameCode == settings::TwleveMenMorris.code) position.board = &MorrisBoard::TWELVE;
    if (!position.read(*game.m_pBoard)) return {};
    wstring text;
    for (STONE const side : {STONE_X, STONE_O}) append(text, L" ", millsOf(game, position, side));
    return text.empty() ? L"There is no mill on the board now." : text;
}

} // namespace chat
