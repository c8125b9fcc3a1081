#include "talk/whereabouts.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/facts.h"
#include "talk/namedpieces.h"
#include "talk/piecenames.h"

#include <algorithm>

using std::wstring;

namespace chat {

wstring whereabouts(BaseGame const& game, wstring const& question) {
    std::vector<NamedPieces> const all = piecesNamedIn(question);
    auto const named =
        std::ranges::find_if(all, [](NamedPieces const& pieces) { return pieces.kind.has_value(); });
    if (game.m_isPuzzle || XBase::me()->m_engine.m_busy || named == all.end()) return fact(L"taken pieces");
    STONE const next = game.m_pBoard->sideToMove();
    STONE const side = named->side != STONE_FREE ? named->side : isPerson(next) ? next : otherSide(next);
    std::vector<wstring> cells;
    for (CELL const& cell : game.m_pBoard->cells())
        if (cell.m_stone == side && cell.m_type == *named->kind)
            cells.push_back(cell.toString(game.m_notation));
    wstring const kind(nameOf(game, *named->kind));
    int const loss = lossOfLast(side, *named->kind);
    wstring const taker = loss < 0 ? L"" : game.moveAsShown(XBase::me()->m_engine.m_history[loss]);
    wstring const standing = cells.empty() ? L" has no " + kind + L"."
                                           : L" has " + std::to_wstring(cells.size()) + L" x " + kind +
                                                 L": " + listOf(cells, cells.size()) + L".";
    return sideName(side) + standing +
           (taker.empty() ? L"" : L" The last one to go was taken by " + taker + L".");
}

} // namespace chat
