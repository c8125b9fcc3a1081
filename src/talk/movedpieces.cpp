#include "talk/arranging.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedpieces.h"
#include "talk/nearpieces.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

BaseBoard& board() { return *XBase::me()->m_pBoard; }

QString lower(wstring const& text) { return QString::fromStdWString(text).toLower(); }

// ----- steps, as the person sees the board

struct Step {
    int rows = 0, columns = 0;
};

// Forward is away from the side's own end.
Step stepNamedIn(QString const& typed, STONE side) {
    static QRegularExpression const way(
        R"(\b(?:(left)(?! (?:corner|side|edge|hand))|(right)(?! (?:corner|side|edge|hand))|(up|higher)|(down|lower)|(forwards?|ahead|further(?! (?:left|right|up|down|back)))|(backwards?|back(?= (?:one|two|three|a|\d))))\b)"),
        steps(
            R"(\b(\w+) (?:more )?(?:squares?|steps?|spaces?|fields?|cells?|places?|rows?|columns?|files?|further|)"
            R"(to the|up|down|left|right|forwards?|back|higher|lower)\b)"),
        behind(R"(\b(?:up|down|left|right|forwards?|back)(?: by)? (\w+))");
    Step step;
    auto const found = way.match(typed);
    if (!found.hasMatch()) return step;
    int const kind = found.lastCapturedIndex();
    int const count = std::max(
        {1, numberCalled(steps.match(typed).captured(1)), numberCalled(behind.match(typed).captured(1))});
    static QRegularExpression const tooFar(R"(\btoo (far|high|low|much|many)\b)"); // "one too far left"
    bool const isBack = typed.contains(tooFar);
    if (kind <= 2)
        step.columns = (kind == 2) == !isMirrored(board()) ? count : -count;
    else if (kind <= 4)
        step.rows = (kind == 3) == !board().rowsFromTop() ? count : -count;
    else
        step.rows = (kind == 5) == (side != STONE_O) ? count : -count;
    return isBack ? Step{-step.rows, -step.columns} : step;
}

wstring shift(std::vector<CELL*> const& cells, Step step) {
    std::vector<CELL*> targets;
    for (CELL const* const cell : cells) {
        CELL* const to = board().cellAt(cell->m_row + step.rows, cell->m_col + step.columns);
        if (!to || !takesPiece(*to)) return L"No piece can stand there, so nothing has moved.";
        targets.push_back(to);
    }
    return cells.size() == 1 ? putOn(*cells[0], *targets[0]) : moveAll(cells, targets);
}

} // namespace

// ----- moving

wstring movePieces(wstring const& text) {
    static QRegularExpression const denied(R"((?:\bnot|n\W?t) (?:(?:on|at|the) )*[a-h]\d\b)"),
        everything(R"(\b(everything|all( of it| the pieces)?|them all|whole)\b)");
    QString const typed = lower(text);
    if (Nearness const near = nearnessIn(text); !near.cells.empty()) { // "the queen next to the king"
        std::vector<NamedPieces> const moved = piecesNamedIn(near.before);
        std::vector<CELL*> const from = moved.size() == 1 ? standing(moved[0]) : placedLast();
        auto const free = std::ranges::find_if(near.cells, [](CELL const* cell) { return cell->isFree(); });
        if (from.size() == 1) return putOn(*from[0], free == near.cells.end() ? *near.cells[0] : **free);
        return from.empty() ? L"" : whichOf(from);
    }
    std::vector<CELL*> const cells = cellsNamedIn(text);
    std::vector<NamedPieces> pieces = piecesNamedIn(text);
    std::erase_if(pieces, [](NamedPieces const& each) { return !each.isNamed; });
    if (pieces.size() > 1) return {};
    bool const areNamed = !cellsCalledIn(text).empty();
    if (areNamed && cells.size() == 2) { // "on e1, not d1" names the new one first
        std::vector<CELL*> const wrong = cellsCalledIn(denied.match(typed).captured().toStdWString());
        bool const isTurned = !wrong.empty() && wrong[0] == cells[1];
        CELL &from = *cells[isTurned], &to = *cells[!isTurned];
        NamedPieces piece = pieces.empty() ? NamedPieces() : pieces[0];
        piece.cells = {&from};
        return isSide(from.m_stone) && piece.means(from) ? putOn(from, to) : whyNone(piece);
    }
    if (areNamed && cells.size() != 1) return {};
    std::vector<CELL*> const last = placedLast();
    STONE const side = !pieces.empty() ? pieces[0].side : last.empty() ? STONE_FREE : last[0]->m_stone;
    Step const step = areNamed ? Step() : stepNamedIn(typed, side);
    bool const isStep = step.rows || step.columns;
    if (isStep && typed.contains(everything)) return shift(standing({}), step);
    if (pieces.empty() && isStep && last.size() > 1) return shift(last, step);
    if (pieces.empty() && last.size() == 1)
        return isStep ? shift(last, step) : cells.size() == 1 ? putOn(*last[0], *cells[0]) : L"";
    if (pieces.empty()) return {};
    if (!isStep && cells.empty()) return {};
    if (!isStep) pieces[0].cells.clear(); // where it shall go
    std::vector<CELL*> const from = standing(pieces[0]);
    if (from.empty()) return whyNone(pieces[0]);
    if (isStep && !pieces[0].isOne) return shift(from, step);
    static QRegularExpression const any(R"(\b(one of|any)\b)");
    if (from.size() > 1 && !typed.contains(any)) return whichOf(from);
    if (isStep) return shift(from, step);
    std::vector<CELL*> const to = choose(cells, 1, from[0]->m_stone, from[0]->m_type);
    return to.empty() ? L"No piece can stand there." : putOn(*from[0], *to[0]);
}

} // namespace chat
