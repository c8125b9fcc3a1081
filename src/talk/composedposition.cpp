#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/arranging.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

bool hasOnlyMen() {
    return game().m_minStoneType == game().m_maxStoneType || game().m_maxStoneType == type_KING;
}

void putAtStart() {
    Pieces const start = piecesAtStart();
    board().setBoardTo(STONE_FREE);
    for (CELL& cell : board().cells())
        if (Piece const& piece = start[cell.m_index]; isSide(piece.stone)) put(cell, piece.stone, piece.type);
}

// The pieces that a part of the text counts; "three" alone are men.
std::vector<NamedPieces> countedIn(QString const& part) {
    std::vector<NamedPieces> pieces = piecesNamedIn(part.toStdWString());
    std::erase_if(pieces,
                  [](NamedPieces const& each) { return !each.kind && each.count == 0 && !each.isNamed; });
    if (std::ranges::any_of(pieces, [](NamedPieces const& each) { return each.kind.has_value(); }))
        std::erase_if(pieces,
                      [](NamedPieces const& each) { return !each.kind && each.count == 0 && !each.isOne; });
    if (pieces.empty())
        if (int const count = numberNamedIn(part.toStdWString()); count > 0)
            pieces.push_back({STONE_FREE, {}, false, count == 1, count, {}});
    return pieces;
}

// Empties the board for these. Those of no side are White's, or of both.
wstring putOnly(std::vector<NamedPieces> pieces, bool areOfBoth) {
    if (areOfBoth)
        for (NamedPieces& each : pieces) each.side = STONE_FREE; // "I want three each"
    for (STONE const side : {STONE_X, STONE_O})                  // nobody plays chess without
        if (game().m_gameCode == game_CHESS && std::ranges::none_of(pieces, [&](NamedPieces const& each) {
                return each.kind == type_CHESS_KING && (each.side == side || each.side == STONE_FREE);
            }))
            pieces.push_back({side, type_CHESS_KING, true, true, 1, {}});
    for (size_t i = 1; i < pieces.size(); ++i) // "three kings for me and one for you"
        if (!pieces[i].kind && pieces[i].isOne) pieces[i].kind = pieces[i - 1].kind;
    bool const areKings = hasOnlyMen() && std::ranges::none_of(board().cells(), [](CELL const& cell) {
                              return isSide(cell.m_stone) && cell.m_type != type_KING;
                          });
    STONE_TYPE const usual =
        areKings && !standing({}).empty() ? type_KING : game().m_minStoneType; // "two each"
    Pieces const start = piecesAtStart();
    std::vector<CELL*> placed;
    changePosition([&] {
        board().setBoardTo(STONE_FREE);
        for (NamedPieces const& each : pieces)
            for (STONE const side : {STONE_X, STONE_O}) {
                STONE_TYPE const kind = each.kind.value_or(usual);
                bool const isOfBoth = areOfBoth || each.count == 0 || isOnlyKing(kind);
                bool const isOf =
                    each.side == side || (each.side == STONE_FREE && (isOfBoth || side == STONE_X));
                if (!isOf) continue;
                int const atStart = int(std::ranges::count_if(
                    start, [&](Piece const& piece) { return piece.stone == side && piece.type == kind; }));
                int const count = isOnlyKing(kind) ? 1
                                  : each.count > 0 ? each.count
                                  : each.isOne     ? 1
                                                   : atStart;
                for (CELL* const cell : choose(count, side, kind))
                    if (cell->isFree()) {
                        put(*cell, side, kind);
                        placed.push_back(cell);
                    }
            }
    });
    return L"Done. Only these are on the board: " + piecesNamedOn(placed) +
           L". To have one elsewhere, say \"move\" and both cells.";
}

} // namespace

namespace {

// "Without a queen", "but white has no rooks"
std::vector<NamedPieces> missingIn(QString const& typed) {
    static QRegularExpression const lacking(
        R"(\b(without|no|minus|except|hasn\W?t|haven\W?t|doesn\W?t|missing|leave (\w+ )*out|take off|lacks?)\b)");
    static QRegularExpression const owner(
        R"(\b(\w+) (?:has|hasn|haven|have|doesn|lacks|gets)\b)"); // "white hasn't got a queen"
    std::vector<NamedPieces> missing;
    if (auto const found = lacking.match(typed); found.hasMatch())
        missing = piecesNamedIn(
            (owner.match(typed).captured(1) + ' ' + typed.mid(found.capturedStart())).toStdWString());
    std::erase_if(missing, [](NamedPieces const& each) { return !each.kind && each.cells.empty(); });
    return missing;
}

} // namespace

wstring placeStart(wstring const& text) {
    std::vector<NamedPieces> const missing = missingIn(QString::fromStdWString(text).toLower());
    std::vector<CELL*> removed;
    changePosition([&] {
        putAtStart();
        for (NamedPieces const& each : missing) {
            std::vector<CELL*> const own = standing(each);
            removed.insert(removed.end(), own.begin(),
                           each.isOne && each.side != STONE_FREE && !own.empty() ? own.begin() + 1
                                                                                 : own.end());
        }
        for (CELL* const cell : removed) cell->removePiece();
    });
    return L"Done. The pieces stand as a game begins" +
           (removed.empty() ? L"." : L", without those on " + namesOf(removed) + L".");
}

// Where they stand as a game begins.
static wstring putHome(std::vector<NamedPieces> const& pieces) {
    Pieces const start = piecesAtStart();
    std::vector<CELL*> homes;
    changePosition([&] {
        for (NamedPieces const& each : pieces)
            for (CELL& cell : board().cells()) {
                Piece const& piece = start[cell.m_index];
                bool const isMeant = isSide(piece.stone) && piece.type == *each.kind &&
                                     (each.side == STONE_FREE || each.side == piece.stone);
                if (!isMeant && isSide(cell.m_stone) && isOnlyKing(*each.kind) && each.means(cell))
                    cell.removePiece();
                if (!isMeant) continue;
                put(cell, piece.stone, piece.type);
                homes.push_back(&cell);
            }
    });
    return L"Done. They stand where they begin: " + namesOf(homes) + L".";
}

// "White should only have kings"
static wstring ownerOf(wstring const& text) {
    std::vector<NamedPieces> const pieces = piecesNamedIn(text);
    bool const isNamed = !pieces.empty() && pieces[0].side != STONE_FREE;
    return isNamed ? mylb::lowerCase(game().getStoneName(pieces[0].side)) : wstring();
}

wstring composePosition(wstring const& text) {
    static QRegularExpression const start(
        R"(\b(normal|usual|ordinary|standard|regular|full|start|starting|opening|beginning|always)\b)"),
        against(R"(\b(?:against|versus|vs|v|can beat|beats?)\b)"),
        both(R"(\b(each|both sides|both|either side)\b)"),
        only(
            R"(\b(only|just|practi[sc]e|practi[sc]ing|ending|endgame|bare|lone|nothing (but|else|more)|none)\b)");
    static QRegularExpression const mine(R"(\bi(\W?ll|\W?ve)?\b)"), theirs(R"(\b(s?he|they)(\W?ll|\W?s)?\b)");
    static QRegularExpression const colour(R"(\b(white|black|red)s?\b)"),
        persons(R"(\b(i|me|him|her|you)\b)");
    QString typed = QString::fromStdWString(text).toLower();
    if (typed.contains(colour)) // "leave me three whites and him two blacks"
        typed.remove(persons);
    else
        typed.replace(mine, "me").replace(theirs, "him");
    if (typed.contains(start) && !missingIn(typed).empty()) return placeStart(text);
    static QRegularExpression const home(R"(\b(back|home|normally|usually)\b)");
    if (std::vector<NamedPieces> const pieces = piecesNamedIn(text); // "put the pawns back"
        typed.contains(home) && !pieces.empty() && std::ranges::all_of(pieces, [](NamedPieces const& each) {
            return each.kind && each.cells.empty() && each.count == 0 && !each.isOne;
        }))
        return putHome(pieces);
    static QRegularExpression const seeing(R"(\b(see|think|know|count|find)\b)"); // "I only see one king"
    if (typed.contains(seeing)) return {};
    static QRegularExpression const fewer(R"(\b(fewer|less) (pieces|men|of them)\b)");
    if (typed.contains(fewer) && numberNamedIn(text) < 2)
        return L"How many for each side? Say it as in \"six each\".";
    if (asksToRemove(text)) return {};
    if (!cellsNamedIn(text).empty()) { // "just the back row of each side"
        std::vector<NamedPieces> const kept = piecesNamedIn(text);
        bool const isKept =
            typed.contains(only) && cellsCalledIn(text).empty() &&
            std::ranges::any_of(kept, [](NamedPieces const& each) { return !standing(each).empty(); });
        return isKept ? keepPieces(kept) : L"";
    }
    if (auto const found = against.match(typed); found.hasMatch()) {
        std::vector<NamedPieces> pieces = countedIn(typed.left(found.capturedStart())),
                                 others = countedIn(typed.mid(found.capturedEnd()));
        if (pieces.empty() || others.empty()) return {};
        STONE const side = pieces[0].side == STONE_FREE ? STONE_X : pieces[0].side;
        if (!others[0].kind) others[0].kind = pieces[0].kind; // "three kings against one"
        for (NamedPieces& each : pieces) each.side = side;
        for (NamedPieces& each : others) each.side = otherSide(side);
        pieces.insert(pieces.end(), others.begin(), others.end());
        return putOnly(pieces, false);
    }
    std::vector<NamedPieces> const pieces = countedIn(typed);
    bool const areCounted =
        std::ranges::any_of(pieces, [](NamedPieces const& each) { return each.count > 0; });
    bool const areOfBoth = typed.contains(both);
    auto const isOf = [&](STONE side) {
        return std::ranges::any_of(
            pieces, [&](NamedPieces const& each) { return each.side == side && each.count > 0; });
    };
    bool const isWhole =
        typed.contains(only) || (hasOnlyMen() && (areOfBoth || (isOf(STONE_X) && isOf(STONE_O))));
    bool const areKindsKnown = hasOnlyMen() || std::ranges::all_of(pieces, [](NamedPieces const& each) {
                                   return each.kind || each.isOne || each.isNamed;
                               });
    if (!isWhole || pieces.empty() || !areKindsKnown || (!hasOnlyMen() && !pieces[0].kind)) return {};
    bool const areMenKings = pieces.size() == 1 && pieces[0].kind == type_KING && !areCounted;
    if (areMenKings && standing(pieces[0]).empty())
        return changePieces(L"make all the " + ownerOf(text) + L" men kings");
    static QRegularExpression const ofOne(R"(\b(with|has|have|gets?) (only|just|nothing but)\b)");
    if (!areCounted && pieces[0].side != STONE_FREE &&
        typed.contains(ofOne)) { // "leave white with just the pawns"
        std::vector<NamedPieces> kept = pieces;
        kept.push_back({otherSide(pieces[0].side), {}, true, false, 0, {}});
        if (game().m_gameCode == game_CHESS)
            kept.push_back({pieces[0].side, type_CHESS_KING, true, true, 0, {}});
        return keepPieces(kept);
    }
    // "Only kings and pawns" are those that stand there, if there are any.
    bool const areThere = !areCounted && std::ranges::all_of(pieces, [](NamedPieces const& each) {
        return !standing(each).empty();
    });
    return areThere ? keepPieces(pieces) : putOnly(pieces, areOfBoth);
}

} // namespace chat
