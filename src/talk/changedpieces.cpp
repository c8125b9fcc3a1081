#include "talk/arranging.h"

#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namedpieces.h"
#include "talk/piecenames.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }

QString lower(wstring const& text) { return QString::fromStdWString(text).toLower(); }

} // namespace

// ----- exchanging

static wstring exchange(CELL& a, CELL& b) {
    changePosition([&] {
        std::swap(a.m_stone, b.m_stone);
        std::swap(a.m_type, b.m_type);
    });
    return L"Done. They have changed places.";
}

wstring exchangePieces(wstring const& text) {
    static QRegularExpression const exchanging(
        R"(\b(swap|exchange|switch|trade|wrong way (a?round)|change (over|round|around|places)|muddled|mixed up)\b|)"
        R"(\bchange\b.*\b(over|round|around)\b)"),
        replacing(R"(\b(for|with|by) an?\b)"); // "swap the queen on d1 for a knight"
    QString const typed = lower(text);
    if (!typed.contains(exchanging) || typed.contains(replacing)) return {};
    std::vector<CELL*> const cells = cellsNamedIn(text);
    if (cells.size() == 2) {
        for (CELL* const cell : cells)
            if (!isSide(cell->m_stone)) return namesOf({cell}) + L" is empty.";
        return exchange(*cells[0], *cells[1]);
    }
    std::vector<NamedPieces> pieces = piecesNamedIn(text);
    if (pieces.size() == 1 && !pieces[0].isOne) // "the kings should swap places"
        if (std::vector<CELL*> const both = standing(pieces[0]); both.size() == 2)
            return exchange(*both[0], *both[1]);
    if (pieces.size() != 2 || !pieces[0].kind || !pieces[1].kind || pieces[0].kind == pieces[1].kind)
        return {};
    if (pieces[1].side == STONE_FREE) pieces[1].side = pieces[0].side;
    if (pieces[0].side == STONE_FREE) pieces[0].side = pieces[1].side;
    for (NamedPieces const& each : pieces)
        if (standing(each).empty()) return whyNone(each);
    std::vector<CELL*> const first = standing(pieces[0]), second = standing(pieces[1]);
    changePosition([&] { // "the king and the queen" may be those of both sides
        for (CELL* const cell : first) cell->m_type = *pieces[1].kind;
        for (CELL* const cell : second) cell->m_type = *pieces[0].kind;
    });
    return L"Done. They have changed places.";
}

// ----- changing

namespace {

// What pieces shall be: "black", "a rook".
struct Wish {
    STONE side = STONE_FREE;
    std::optional<STONE_TYPE> kind;

    bool isNone() const { return side == STONE_FREE && !kind; }
};

Wish wishIn(QString const& typed) {
    static QRegularExpression const word(R"([a-z]+)");
    Wish wish;
    for (NamedPieces const& pieces : piecesNamedIn(typed.toStdWString()))
        if (pieces.kind) wish = {pieces.side, pieces.kind};
    for (auto found = word.globalMatch(typed); found.hasNext();)
        if (wstring const called = found.next().captured().toStdWString();
            colourCalled(called) != STONE_FREE || called == L"mine" || called == L"yours" ||
            called == L"hers")
            wish.side = sideCalled(called, personIn({}));
    return wish;
}

wstring make(std::vector<CELL*> const& cells, Wish const& wish) {
    changePosition(
        [&] {
            for (CELL* const cell : cells) {
                if (wish.side != STONE_FREE) cell->m_stone = wish.side;
                if (wish.kind) cell->m_type = *wish.kind;
            }
        },
        cells);
    return cells.size() == 1
               ? L"Done. On " + namesOf(cells) + L" stands a " + pieceNameOf(*cells[0]) + L" now."
               : L"Done. Changed: " + namesOf(cells) + L".";
}

} // namespace

wstring correctLast(wstring const& text) {
    static QRegularExpression const correcting(
        R"(^\W*(no(?=\W*$|\W*[,.]| (?:sorry|wait|an?|the|it|i|not|on|that|white|black|make|[a-z]\d+|she\W?s|he\W?s)\b)|nope|oops|sorry|wait|wrong|argh|ah|oh|actually|damn)\b|^\W*[a-z]+( ones?)?\W*$|\b(meant?|said|should|instead|rather|wanted|make (it|that|them)|not [a-h]\d)\b)"),
        denied(R"(\bnot (?:(?:an?|the|on|my|at) )*(\w+))"),
        otherColour(R"(\b(wrong|other) (colou?r|side)\b)"),
        ofTurn(R"(\b(moves?|begins?|starts?|first|turn|plays?)\b)");
    QString typed = lower(text);
    std::vector<CELL*> last = placedLast();
    static QRegularExpression const elsewhere(
        R"(\bon \w+ (should|must|is|needs|has)\b)"); // "the man on 14 should be a king"
    if (typed.contains(elsewhere)) return {};
    static QRegularExpression const onlyCell(R"(^\W*(?:(?:on|to|at|maybe|rather) )?[a-z]?\d+\W*$)"),
        toCell(R"(^\W*to )");
    bool const isPlace = typed.contains(onlyCell) && (mayBeMoved() || typed.contains(toCell));
    if (last.empty() || !(isPlace || typed.contains(otherColour) || typed.contains(correcting)) ||
        typed.contains(ofTurn))
        return {};
    // "b6, not b5" moves the one on b5.
    std::vector<CELL*> const wrong = cellsCalledIn(denied.match(typed).captured().toStdWString());
    typed.remove(denied);
    static QRegularExpression const definite(
        R"(\b(?:the|that|this|my|his|her|your|other) (?:white |black |other )?([a-z]+?)s?\b)");
    for (auto found = definite.globalMatch(typed); found.hasNext();) // "the knight" may be another one
        if (auto const kind = pieceCalled(game(), found.next().captured(1).toStdWString()))
            std::erase_if(last, [&](CELL const* cell) { return cell->m_type != *kind; });
    if (last.empty()) return {};
    Wish const wish = wishIn(typed);
    if (typed.contains(otherColour) && wish.isNone()) return make(last, {otherSide(last[0]->m_stone), {}});
    if (wish.kind && !isOnlyKing(*wish.kind) && last.size() > 1) // a king stays what he is
        std::erase_if(last, [](CELL const* cell) { return isOnlyKing(cell->m_type); });
    std::vector<CELL*> const cells = cellsNamedIn(typed.toStdWString());
    static QRegularExpression const oneOf(R"(\b(one of|an? \w+\W*$))");
    if (cells.empty() && !wish.isNone() && last.size() > 1 && typed.contains(oneOf)) return whichOf(last);
    if (cells.empty()) return wish.isNone() ? L"" : make(last, wish);
    bool const areMoved =
        last.size() > 1 && last.size() == cells.size() && // "the rooks should be on d1 and e1"
        std::ranges::none_of(cells, [&](CELL* cell) { return std::ranges::count(last, cell) > 0; });
    if (areMoved) {
        return moveAll(last, cells);
    }
    if (cells.size() == 1 && wrong.size() == 1 && isSide(wrong[0]->m_stone))
        return putOn(*wrong[0], *cells[0]);
    if (last.size() != 1 || cells.size() != 1) return {};
    changePosition([&] {
        if (cells[0] != last[0]) carry(*last[0], *cells[0]);
        if (wish.side != STONE_FREE) cells[0]->m_stone = wish.side;
        if (wish.kind) cells[0]->m_type = *wish.kind;
    });
    return L"Done. The " + pieceNameOf(*cells[0]) + L" stands on " + namesOf(cells) + L" now.";
}

wstring unknownPiece() {
    return L"I don't know which piece you mean, since I see no clicks. Name its cell, as in \"make the one "
           L"on e4 white\" "
           L"or \"move e4 to e5\".";
}

wstring whyNoCorrection(wstring const& text) {
    static QRegularExpression const correcting(R"(^\W*(no|nope|oops|sorry|wrong)\b|\b(meant|said)\b)");
    if (!placedLast().empty() || !lower(text).contains(correcting)) return {};
    if (wishIn(lower(text)).isNone() && cellsNamedIn(text).empty()) return {};
    if (!cellsNamedIn(text).empty() && !piecesNamedIn(text).empty() && piecesNamedIn(text)[0].isNamed)
        return {};
    return unknownPiece();
}

wstring changePieces(wstring const& text) {
    static QRegularExpression const changing(
        R"(\b(make|turn|change|convert|replace|swap|exchange|paint|colou?r|promote|crown)\b|\b(should|must|ought to|has to|have to|meant to|supposed to) be\b|)"
        R"(\b(one|man|piece|king|queen|rook|bishop|knight|pawn)( on \w+)? is (an? |white|black))"),
        becoming(
            R"(\b(?:into|to|for|with|by|should be|must be|ought to be|has to be|have to be|be|is) (?!the\b)(.*)$)"),
        both(R"(\b(vice versa|other way)\b)");
    QString const typed = lower(text);
    if (!typed.contains(changing)) return {};
    auto const found = becoming.match(typed);
    QString before = found.hasMatch() ? typed.left(found.capturedStart()) : typed, after = found.captured(1);
    if (!found.hasMatch()) { // "make the one on c3 a king", "make the black ones white"
        static QRegularExpression const lastWords(R"(\b(?:an? )?(?:(?:white|black|red|yellow) )?[a-z]+\W*$)");
        auto const end = lastWords.match(typed);
        before = typed.left(end.capturedStart());
        after = end.captured();
    }
    Wish const wish = wishIn(after);
    if (wish.isNone() || !cellsNamedIn(after.toStdWString()).empty() || typed.contains(both)) return {};
    static QRegularExpression const it(R"(\b(it|that|this|them|him|her)\b)");
    std::vector<NamedPieces> const pieces = piecesNamedIn(before.toStdWString());
    if (pieces.empty()) return before.contains(it) && !placedLast().empty() ? make(placedLast(), wish) : L"";
    if (pieces.size() > 1) return {};
    std::vector<CELL*> changed = standing(pieces[0]);
    if (changed.empty()) return whyNone(pieces[0]);
    std::erase_if(changed, [&](CELL const* cell) {
        return (wish.side == STONE_FREE || cell->m_stone == wish.side) &&
               (!wish.kind || cell->m_type == *wish.kind);
    });
    if (changed.empty()) return L"That is so already.";
    if (pieces[0].isOne && !pieces[0].kind && pieces[0].cells.empty() && changed.size() > 2)
        return unknownPiece();
    return pieces[0].isOne && changed.size() > 1 ? whichOf(changed) : make(changed, wish);
}

} // namespace chat
