#include "talk/nearpieces.h"

#include "core/play/xbase.h"
#include "talk/namedpieces.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

// The piece that "the king", "his" or "him" is; null: it isn't clear.
CELL const* anchorIn(QString const& text, std::vector<NamedPieces> const& before) {
    static QRegularExpression const pronoun(
        R"(^ *(him|her|it|that|them)\b(?! \w*(king|queen|rook|bishop|knight|pawn)))"),
        sameKind(R"(^ *(his|hers|yours|mine|the other( one)?)\W*($|[,.]))");
    std::vector<CELL*> last = placedLast();
    if (text.contains(pronoun)) {
        for (NamedPieces const& piece : before)
            if (piece.cells.size() == 1) return piece.cells[0]; // "a king on g1 and pawns in front of him"
        return last.size() == 1 ? last[0] : nullptr;
    }
    std::vector<NamedPieces> named = piecesNamedIn(text.toStdWString());
    if (!before.empty() && text.contains(sameKind))
        named = {{otherSide(before[0].side), before[0].kind, true, true, 0, {}}};
    if (named.empty()) return nullptr;
    NamedPieces own = named[0]; // "white pawns in front of the king" stand before their own
    if (own.side == STONE_FREE)
        own.side = before.empty() || before.back().side == STONE_FREE ? STONE_X : before.back().side;
    std::vector<CELL*> found = standing(own);
    if (found.empty()) found = standing(named[0]);
    return found.size() == 1 ? found[0] : nullptr;
}

} // namespace

Nearness nearnessIn(std::wstring const& text) {
    enum Relation { BESIDE = 1, AHEAD, BEHIND, THERE, AROUND, REST };
    static QRegularExpression const near(
        R"(\b(?:right |just |directly |all )?(?:(next to|beside|alongside|near(?= (?:him|her|it|the|my|his) ?(?:king|$)))|)"
        R"((in front of|ahead of)|(behind)|(where(?=.* (?:is|was|stands)\b))|(a?round(?= (?:him|her|it|the|my|his)\b)))\b(.*)$)"),
        named(R"(^ (?:it|him|her) (?:on|at) )"); // "next to him on e8" names the cell
    QString const typed = QString::fromStdWString(text).toLower();
    auto const found = near.match(typed);
    if (!found.hasMatch() || found.captured(REST).contains(named)) return {};
    Nearness result{typed.left(found.capturedStart()).toStdWString(), {}, STONE_FREE, true};
    std::vector<NamedPieces> const before = piecesNamedIn(result.before);
    CELL const* const anchor = anchorIn(found.captured(REST), before);
    if (!anchor) return result;
    result.side = anchor->m_stone;

    STONE const side = isSide(anchor->m_stone) ? anchor->m_stone : before.empty() ? STONE_X : before[0].side;
    int const ahead = side == STONE_O ? -1 : 1;
    auto const is = [&](Relation relation) { return !found.captured(relation).isEmpty(); };
    int const row = is(BEHIND) ? -ahead : ahead;
    std::vector<std::pair<int, int>> steps{{row, 0}, {row, -1}, {row, 1}}; // ahead or behind
    if (is(THERE)) steps = {{0, 0}};
    if (is(BESIDE)) steps = {{0, 1}, {0, -1}, {ahead, 1}, {ahead, -1}};
    if (is(AROUND)) steps = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    BaseBoard& board = *XBase::me()->m_pBoard;
    for (auto const& [rows, columns] : steps)
        if (CELL* const cell = board.cellAt(anchor->m_row + rows, anchor->m_col + columns);
            cell && takesPiece(*cell))
            result.cells.push_back(cell);
    if (is(BESIDE) && result.cells.size() > 2) result.cells.resize(2);
    return result;
}

} // namespace chat
