#include "talk/ways.h"

#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"

#include <QRegularExpression>

namespace chat {

namespace {

int ahead() { return goesUp(board(), XBase::me()->m_engine.m_sideToMove) ? 1 : -1; }

} // namespace

Way placeOf(CELL const& cell) {
    return {isMirrored(board()) ? -cell.m_col : cell.m_col, board().rowsFromTop() ? -cell.m_row : cell.m_row};
}

Way wayOf(XMove const& move) {
    if (move.from < 0) return {};
    Way const from = placeOf(board().m_cells[move.from]), to = placeOf(board().m_cells[move.to]);
    return {to.right - from.right, to.up - from.up};
}

Way wayCalled(QString const& text) {
    static QRegularExpression const words(
        R"(\b(?:(left)|(right)(?! (?:now|away|here|there|move))|(up(?:wards?)?)|(down(?:wards?)?)|)"
        R"((forwards?|ahead|straight)|(back(?:wards?)?))\b)");
    Way way;
    for (auto found = words.globalMatch(text); found.hasNext();) {
        int const kind = found.next().lastCapturedIndex();
        if (kind <= 2)
            way.right = way.right ? way.right : kind == 1 ? -1 : 1;
        else if (way.up == 0)
            way.up = kind == 3 ? 1 : kind == 4 ? -1 : kind == 5 ? ahead() : -ahead();
    }
    return way;
}

} // namespace chat
