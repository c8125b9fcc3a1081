#include "talk/checkersfacts.h"

#include "base/numbers.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/onboard.h"
#include "talk/typedmove.h"

#include <algorithm>

using mylb::intToText;
using std::wstring;

namespace chat {

wstring wayToKing(BaseGame const& game) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    STONE const next = XBase::me()->m_engine.m_sideToMove, side = isPerson(next) ? next : otherSide(next);
    auto const steps = [&](CELL const& cell) {
        return side == STONE_X ? game.m_rows - 1 - cell.m_row : cell.m_row;
    };
    std::vector<wstring> goals, kings;
    CELL const* foremost = nullptr;
    for (CELL const& cell : board().cells()) {
        wstring const name = cell.toString(game.m_notation);
        if (steps(cell) == 0 && cell.m_available != available_NEVER) goals.push_back(name);
        if (cell.m_stone != side) continue;
        if (cell.m_type == type_KING)
            kings.push_back(name);
        else if (!foremost || steps(cell) < steps(*foremost))
            foremost = &cell;
    }
    wstring text = L"A man of " + sideName(side) + L" becomes a king by himself, but only on the far row: " +
                   listOf(goals, goals.size()) + L".";
    if (foremost)
        text += L" The foremost, on " + foremost->toString(game.m_notation) + L", has " +
                intToText(steps(*foremost)) + (steps(*foremost) == 1 ? L" step to go." : L" steps to go.");
    return kings.empty() ? text : text + L" Kings already: " + listOf(kings, kings.size()) + L".";
}

wstring dueCaptures(BaseGame const& game) {
    if (game.m_flipsStones || !mustTake()) return {};
    std::vector<wstring> moves;
    for (Capture const& capture : capturesNow())
        if (wstring const name = nameOf(board(), capture.move); std::ranges::count(moves, name) == 0)
            moves.push_back(name);
    return sideName(XBase::me()->m_engine.m_sideToMove) + L" has to take now: " +
           listOf(moves, moves.size()) + L".";
}

} // namespace chat
