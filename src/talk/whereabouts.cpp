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

namespace {

wstring whereaboutsOf(BaseGame const& game, STONE side, STONE_TYPE type) {
    std::vector<wstring> cells;
    for (CELL const& cell : game.m_pBoard->cells())
        if (cell.m_stone == side && cell.m_type == type) cells.push_back(cell.toString(game.m_notation));
    wstring const kind(nameOf(game, type));
    int const loss = lossOfLast(side, type);
    wstring gone;
    if (loss >= 0)
        gone = L"The last " + kind + L" to go was taken by " +
               game.moveAsShown(XBase::me()->m_engine.m_history[loss]) + L". ";
    else if (cells.size() > 2) // "One of my men has disappeared!"
        gone = L"No " + kind + L" was taken yet. ";
    if (cells.empty()) return gone + sideName(side) + L" has no " + kind + L".";
    return gone + sideName(side) + L" has " + std::to_wstring(cells.size()) + L" x " + kind + L": " +
           listOf(cells, cells.size()) + L".";
}

} // namespace

wstring whereabouts(BaseGame const& game, wstring const& question) {
    std::vector<NamedPieces> const all = piecesNamedIn(question);
    auto const named =
        std::ranges::find_if(all, [](NamedPieces const& pieces) { return pieces.kind.has_value(); });
    if (game.m_isPuzzle || XBase::me()->m_engine.m_busy || named == all.end()) return fact(L"taken pieces");
    STONE const next = game.m_pBoard->sideToMove();
    if (named->side == STONE_FREE && !named->isOne) // "Where are the kings?"
        return whereaboutsOf(game, STONE_X, *named->kind) + L' ' + whereaboutsOf(game, STONE_O, *named->kind);
    STONE const side = named->side != STONE_FREE ? named->side : isPerson(next) ? next : otherSide(next);
    return whereaboutsOf(game, side, *named->kind);
}

} // namespace chat
