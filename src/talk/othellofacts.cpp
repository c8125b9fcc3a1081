#include "talk/othellofacts.h"

#include "base/numbers.h"
#include "core/notation/movetext.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamecopy.h"
#include "talk/onboard.h"

#include <algorithm>

using mylb::intToText;
using std::wstring;

namespace chat {

wstring corners(BaseGame const& game) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    auto const isCorner = [&](CELL const& cell) {
        return (cell.m_col == 0 || cell.m_col == game.m_cols - 1) &&
               (cell.m_row == 0 || cell.m_row == game.m_rows - 1);
    };
    wstring held;
    for (STONE const side : {STONE_X, STONE_O}) {
        auto const count = std::ranges::count_if(
            board().cells(), [&](CELL const& cell) { return cell.m_stone == side && isCorner(cell); });
        if (count > 0) append(held, L", ", sideName(side) + L' ' + intToText(int(count)));
    }
    std::vector<wstring> open;
    for (XMove const& move : movetext::legalMoves(board()))
        if (CELL const& cell = board().m_cells[move.to]; isCorner(cell))
            open.push_back(cell.toString(game.m_notation));
    return (held.empty() ? L"" : L"Corners so far: " + held + L". ") +
           sideName(XBase::me()->m_engine.m_sideToMove) +
           (open.empty() ? L" can't go to any corner now."
                         : L" can take a corner now: " + listOf(open, open.size()) + L".");
}

wstring movesOfBoth(BaseGame const&) {
    if (!whyNoPosition().empty()) return {};
    GameCopy copy;
    auto const count = [&](STONE side) {
        return sideName(side) + L' ' + intToText(int(copy.game().legalMoveList(side).size()));
    };
    return L"Possible moves just now: " + count(STONE_X) + L", " + count(STONE_O) + L".";
}

} // namespace chat
