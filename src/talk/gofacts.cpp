#include "talk/gofacts.h"

#include "base/numbers.h"
#include "games/go/go.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamecopy.h"
#include "talk/namedcells.h"

using std::wstring;

namespace chat {

wstring scoreOfGo(BaseGame const&) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    GameCopy copy;
    for (int pass = 0; pass < 2; ++pass) copy.game().onMove(mtype_PERMANENT, nullptr, nullptr);
    return L"If both sides passed now, the score would be: " + copy.engine().m_endReason +
           L". Early in a game that says little.";
}

wstring komi(BaseGame const& game) {
    auto const* const go = dynamic_cast<GoBase const*>(&game);
    if (!go) return {};
    if (go->getKomi() == 0) return L"This game has no komi.";
    return L"In this game the komi is " + mylb::doubleToStr(go->getKomi(), 1) + L'.';
}

wstring liberties(BaseGame const& game, wstring const& question) {
    auto const* const go = dynamic_cast<GoBase const*>(&game);
    if (!go || !whyNoPosition().empty()) return {};
    GoPosition position = go->firstPosition();
    position.read(*game.m_pBoard);
    wstring text;
    for (CELL const* const cell : cellsNamedIn(question)) {
        if (!isSide(cell->m_stone)) {
            append(text, L" ", L"There is no stone on " + cell->toString(game.m_notation) + L'.');
            continue;
        }
        std::vector<wstring> free;
        for (int const point : position.liberties(cell->m_index))
            free.push_back(game.m_pBoard->m_cells[point].toString(game.m_notation));
        append(text, L" ",
               L"Liberties of " + cell->toString(game.m_notation) + L": " + std::to_wstring(free.size()) +
                   L" (" + listOf(free, free.size()) + L").");
    }
    return text;
}

} // namespace chat
