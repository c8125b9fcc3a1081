#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/arranging.h"
#include "talk/nearpieces.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

wstring strangeColourIn(wstring const& text) {
    static QRegularExpression const colour(R"(\b(white|black|red|yellow|green|blue|brown|gr[ae]y|orange)\b)");
    BaseGame const& game = *XBase::me()->m_pGame;
    QString const typed = QString::fromStdWString(text).toLower();
    for (auto found = colour.globalMatch(typed); found.hasNext();) {
        wstring const name = found.next().captured().toStdWString();
        if (colourCalled(name) == STONE_FREE)
            return L"Nobody is " + name + L" here. The sides are " + game.getStoneName(STONE_X) + L" and " +
                   game.getStoneName(STONE_O) + L".";
    }
    return {};
}

bool asksToRemove(wstring const& text) {
    static QRegularExpression const removing(
        R"(\b(remov\w*|delet\w*|eras\w*|wip(e|ed|ing)|rid of|clear\w*|throw out|vanish|gone|strip|lose|without|minus|empty|fewer|less|odds)\b|)"
        R"(\b(take|takes|taking|took|leave|leaving|get|move)\b.*\b(off|away|out)\b|^\W*(away|off)\b|\b(away|off)\W*$|)"
        R"(\b(has|have|needs?|must|should|can) (to )?go\b|\b(has(n\W?t| no)|have(n\W?t| no)|does(n\W?t| not) have)\b|)"
        R"(\b(do(es)?n\W?t|not) (need|want)\b|\bshould(n\W?t| not) be\b|\bnothing on\b|)"
        R"(\b(no|none of the|none) (?!sorry|wait|i\b|the\b|that\b|it\b|an?\b|on\b|not\b|other\b|one\b|wrong\b|my\b|make\b|move\b|put\b))");
    return QString::fromStdWString(text).toLower().contains(removing);
}

wstring keepPieces(std::vector<NamedPieces> const& kept) {
    std::vector<CELL*> removed;
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (isSide(cell.m_stone) &&
            std::ranges::none_of(kept, [&](auto const& piece) { return piece.means(cell); }))
            removed.push_back(&cell);
    if (removed.empty()) return L"Nothing else stands on the board.";
    changePosition([&] {
        for (CELL* const cell : removed) cell->removePiece();
    });
    return L"Done. Empty now: " + namesOf(removed) + L".";
}

// The farthest from its own end.
static std::vector<CELL*> frontRowOf(STONE side) {
    std::vector<CELL*> row;
    for (CELL& cell : XBase::me()->m_pBoard->cells()) {
        if (cell.m_stone != side) continue;
        if (!row.empty() && cell.m_row != row[0]->m_row && (cell.m_row > row[0]->m_row) == (side == STONE_X))
            row.clear();
        if (row.empty() || cell.m_row == row[0]->m_row) row.push_back(&cell);
    }
    return row;
}

wstring removePieces(wstring const& text) {
    static QRegularExpression const keeping(
        R"(\b(except|(?<!^)but|leave(?!.*\bout\b)|leaving|keep|keeping|besides|apart from)\b|)"
        R"((?<=want |with |play |me |us |[.,:;] )(only|just)\b)"),
        all(R"(\b(all|every|each|both|any|either)\b)"),
        any(R"(\b(an? (?!time)|one (?:of|more|less)\b|one \w+ (?:less|fewer)))");
    QString const typed = QString::fromStdWString(text).toLower();
    if (wstring const strange = strangeColourIn(text); !strange.empty()) return strange;
    int const at = typed.indexOf(keeping);
    std::vector<NamedPieces> gone = piecesNamedIn(typed.left(at).toStdWString()), kept;
    if (at >= 0) kept = piecesNamedIn(typed.mid(at).toStdWString());
    if (Nearness const near = nearnessIn(text); near.isSaid && at < 0) { // "the pawn in front of the king"
        gone = piecesNamedIn(near.before);
        if (near.cells.empty() || gone.size() != 1)
            return near.cells.empty() ? L"I don't know which piece you mean. Name its cell, please." : L"";
        gone[0].cells = near.cells;
        if (gone[0].isOne) gone[0].cells.resize(1);
    }
    static QRegularExpression const it(R"(\b(it|that|this|them|those)\b)"),
        odds(R"(\b(queen|rook|bishop|knight|pawn) odds\b)"), oneOf(R"(\bone of\b)");
    if (gone.empty() && at < 0) { // "clear black", "take it off again"
        static QRegularExpression const side(
            R"(^\W*(?:clear|remove|delete|wipe|erase|lose|get rid of|take off) (?:all )?(\w+)(?: (?:away|off|out))?\W*$)");
        if (STONE const named = colourCalled(side.match(typed).captured(1).toStdWString());
            named != STONE_FREE)
            gone = {{named, {}, true, false, 0, {}}};
        if (gone.empty() && typed.contains(it) && !placedLast().empty())
            gone = {{STONE_FREE, {}, true, false, 0, placedLast()}};
    }
    if (!gone.empty() && typed.contains(odds)) { // those who give them play without
        if (gone[0].side != STONE_FREE) gone[0].side = otherSide(gone[0].side);
        gone[0].count = 1;
    }
    if (!gone.empty() && typed.contains(oneOf)) gone[0].count = 1;
    static QRegularExpression const frontRow(R"(\bfront (row|rank|line)\b)");
    if (gone.size() == 1 && typed.contains(frontRow)) gone[0].cells = frontRowOf(gone[0].side);
    if (at < 0 ? gone.empty() : kept.empty()) return {};
    if (gone.empty()) gone.emplace_back(); // "leave only the kings"

    auto const isMeant = [](std::vector<NamedPieces> const& pieces, CELL const& cell) {
        return std::ranges::any_of(pieces, [&](NamedPieces const& piece) { return piece.means(cell); });
    };
    std::vector<CELL*> removed;
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (isSide(cell.m_stone) && isMeant(gone, cell) && !isMeant(kept, cell)) removed.push_back(&cell);
    if (removed.empty()) return at < 0 ? whyNone(gone[0]) : L"Nothing else stands on the board.";
    bool const isOne = gone.size() == 1 && gone[0].isOne && kept.empty() && !typed.contains(all);
    if (isOne && typed.contains(any))
        gone[0].count = 1;
    else if (isOne && removed.size() > 1) {
        std::vector<CELL*> const one = standing(gone[0]);
        if (one.size() > 1) return whichOf(removed);
        removed = one;
    }
    int const count = kept.empty() ? gone[0].count : int(removed.size()) - kept[0].count;
    bool const areSome =
        (kept.empty() || (kept[0].count > 0 && kept.size() == 1)) && count > 0 && count < int(removed.size());
    if (areSome) removed.resize(count);
    changePosition([&] {
        for (CELL* const cell : removed) cell->removePiece();
    });
    return L"Done. Empty now: " + namesOf(removed) + L"." +
           (areSome ? L" To lose others instead, say \"undo\" and name their cells." : L"");
}

} // namespace chat
