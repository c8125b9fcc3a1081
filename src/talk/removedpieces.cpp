#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/arranging.h"
#include "talk/namednumbers.h"
#include "talk/nearpieces.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>
#include <utility>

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
        R"(\b(remov\w*|delet\w*|eras\w*|wip(e|ed|ing)|rid of|clear\w*|throw out|vanish|gone|strip|lose|ditch|scrap|bin|chuck|dump|without|minus|empty|fewer|less|odds)\b|)"
        R"(\b(take|takes|taking|took|leave|leaving|get|move)\b.*\b(off|away|out)\b|^\W*(away|off)\b|\btake\b(?!.*\b(to|onto|back)\b)|\b(away|off)(\W*$|[,;.])|)"
        R"(\b(has|have|needs?|must|should|can) (to )?go\b|\b(has(n\W?t| no)|have(n\W?t| no)|does(n\W?t| not) have)\b|)"
        R"(\b(do(es)?n\W?t|not) (need|want)\b|\bshould(n\W?t| not) be\b|\bnothing on\b|\bgoes\W*$|)"
        R"(\b(no|none of the|fewer|less) (more )?(white |black |red |my |his |her |of )?(kings?|queens?|rooks?|castles?|bishops?|)"
        R"(knights?|horses?|pawns?|men|man|guys|pieces?|ones?|stones?|discs?|lances?|cannons?|advisors?|elephants?|soldiers?|whites?|blacks?)\b)");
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

namespace {

// The farthest from its own end.
std::vector<CELL*> frontRowOf(STONE side) {
    std::vector<CELL*> row;
    for (CELL& cell : XBase::me()->m_pBoard->cells()) {
        if (cell.m_stone != side) continue;
        if (!row.empty() && cell.m_row != row[0]->m_row && (cell.m_row > row[0]->m_row) == (side == STONE_X))
            row.clear();
        if (row.empty() || cell.m_row == row[0]->m_row) row.push_back(&cell);
    }
    return row;
}

// Pieces that aren't named as such: "clear black", "take it off again", "five of each".
std::vector<NamedPieces> impliedIn(QString const& typed) {
    static QRegularExpression const it(R"(\b(it|that|this|him|her|them|those)\b)"),
        each(R"(\b(\w+) (?:of|from|for) (?:each|both)\b)"),
        ofSide(
            R"(^\W*(?:clear|remove|delete|wipe|erase|lose|get rid of|take off) (?:all )?(\w+)(?: (?:away|off|out))?\W*$)");
    if (STONE const side = colourCalled(ofSide.match(typed).captured(1).toStdWString()); side != STONE_FREE)
        return {{side, {}, true, false, 0, {}}};
    if (int const count = numberCalled(each.match(typed).captured(1)); count > 0)
        return {{STONE_X, {}, true, false, count, {}}, {STONE_O, {}, true, false, count, {}}};
    if (typed.contains(it) && !placedLast().empty()) return {{STONE_FREE, {}, true, false, 0, placedLast()}};
    return {};
}

std::vector<NamedPieces> goneIn(QString const& typed) {
    static QRegularExpression const odds(R"(\b(queen|rook|bishop|knight|pawn) odds\b)"),
        some(R"(\b(an? (?!time)|one (?:of|more|less)\b|one \w+ (?:less|fewer)))"),
        front(R"(\bfront (row|rank|line|ones?|men|pieces)\b)");
    std::vector<NamedPieces> gone = piecesNamedIn(typed.toStdWString());
    if (gone.empty()) gone = impliedIn(typed);
    if (gone.empty()) return gone;
    if (typed.contains(odds)) { // those who give them play without
        if (gone[0].side != STONE_FREE) gone[0].side = otherSide(gone[0].side);
        gone[0].count = 1;
    }
    if (gone.size() == 1 && gone[0].count == 0 && typed.contains(some)) gone[0].count = 1;
    static QRegularExpression const ofBoth(R"(\b(each|both) sides?\b)");
    if (gone.size() == 1 && gone[0].count > 0 && typed.contains(ofBoth)) { // "a knight from each side"
        gone.push_back(gone[0]);
        gone[0].side = STONE_X, gone[1].side = STONE_O;
    }
    if (gone.size() == 1 && typed.contains(front)) {
        gone[0].cells = frontRowOf(gone[0].side == STONE_FREE ? STONE_X : gone[0].side);
        if (gone[0].side == STONE_FREE)
            for (CELL* const cell : frontRowOf(STONE_O)) gone[0].cells.push_back(cell);
    }
    return gone;
}

// "All my pawns except the middle two" are those of the middle columns.
void widenToColumns(NamedPieces& kept) {
    std::vector<CELL*> const named = std::exchange(kept.cells, {});
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (std::ranges::any_of(named, [&](CELL const* each) { return each->m_col == cell.m_col; }))
            kept.cells.push_back(&cell);
}

} // namespace

wstring removePieces(wstring const& text) {
    static QRegularExpression const keeping(
        R"(\b(except|(?<!^)but|leave(?!.*\bout\b)|leaving|keep|keeping|besides|apart from)\b|)"
        R"((?<=want |with |play |me |us |[.,:;] )(only|just)\b)"),
        all(R"(\b(all|every|each|both|any|either)\b)");
    QString const typed = QString::fromStdWString(text).toLower();
    if (wstring const strange = strangeColourIn(text); !strange.empty()) return strange;
    int const at = typed.indexOf(keeping);
    std::vector<NamedPieces> gone = goneIn(typed.left(at)), kept;
    if (at >= 0) kept = piecesNamedIn(typed.mid(at).toStdWString());
    if (Nearness const near = nearnessIn(text); near.isSaid && at < 0) { // "the pawn in front of the king"
        gone = piecesNamedIn(near.before);
        if (gone.size() != 1 || near.cells.empty()) return gone.size() == 1 ? unknownPiece() : L"";
        gone[0].cells = near.cells;
        if (gone[0].isOne) gone[0].cells.resize(1);
    }
    if (int const count = at < 0 || !kept.empty() ? 0 : numberNamedIn(typed.mid(at).toStdWString());
        count > 0)
        kept = {{STONE_FREE, {}, false, false, count, {}}}; // "all of his except two"
    if (at < 0 ? gone.empty() : kept.empty()) return {};
    if (gone.empty()) gone.emplace_back(); // "leave only the kings"
    auto const isGone = [&](CELL const* cell) {
        return std::ranges::any_of(gone, [&](NamedPieces const& each) { return each.means(*cell); });
    };
    if (kept.size() == 1 && !kept[0].cells.empty() && std::ranges::none_of(kept[0].cells, isGone))
        widenToColumns(kept[0]);

    std::vector<CELL*> spared;
    for (NamedPieces const& pieces : kept) {
        std::vector<CELL*> own;
        for (CELL& cell : XBase::me()->m_pBoard->cells())
            if (isSide(cell.m_stone) && isGone(&cell) && pieces.means(cell)) own.push_back(&cell);
        if (pieces.count > 0 && pieces.count < int(own.size())) own.resize(pieces.count);
        spared.insert(spared.end(), own.begin(), own.end());
    }
    static QRegularExpression const half(R"(\bhalf (of )?(the|my|his|her|your|all)\b)");
    std::vector<CELL*> removed;
    bool areSome = false;
    for (NamedPieces const& pieces : gone) {
        std::vector<CELL*> own;
        for (CELL& cell : XBase::me()->m_pBoard->cells())
            if (isSide(cell.m_stone) && pieces.means(cell) && std::ranges::count(removed, &cell) == 0 &&
                std::ranges::count(spared, &cell) == 0)
                own.push_back(&cell);
        bool const isOne = gone.size() == 1 && pieces.isOne && kept.empty() && !typed.contains(all);
        if (isOne && pieces.count == 0 && own.size() > 1) own = standing(pieces);
        if (isOne && pieces.count == 0 && own.size() > 1) return whichOf(own);
        int const count = typed.contains(half) ? int(own.size()) / 2 : pieces.count;
        areSome |= count > 0 && count < int(own.size());
        if (count > 0 && count < int(own.size())) own.resize(count);
        removed.insert(removed.end(), own.begin(), own.end());
    }
    if (removed.empty()) return at < 0 ? whyNone(gone[0]) : L"Nothing else stands on the board.";
    changePosition([&] {
        for (CELL* const cell : removed) cell->removePiece();
    });
    return L"Done. Empty now: " + namesOf(removed) + L"." +
           (areSome ? L" To lose others instead, say \"undo\" and name their cells." : L"");
}

} // namespace chat
