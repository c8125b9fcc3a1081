#include "talk/arranging.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namedpieces.h"
#include "talk/nearpieces.h"
#include "talk/piecenames.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

using std::wstring;

namespace chat {

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

struct Placement {
    CELL* cell;
    STONE side;
    STONE_TYPE kind;
};

// The side is named, or there already; but kings of chess stand on either side: "kings on e1 and e8".
STONE sideFor(NamedPieces const& piece, CELL const& cell) {
    if (piece.side != STONE_FREE) return piece.side;
    if (isSide(cell.m_stone)) return cell.m_stone;
    return isOnlyKing(*piece.kind) && 2 * cell.m_row >= board().rowCount() ? STONE_O : STONE_X;
}

// What the words say of where the pieces go: "on a1 and b1" is each of them, "on the top row" may be one.
std::vector<CELL*> cellsFor(NamedPieces const& piece, QString const& typed, bool isNear) {
    static QRegularExpression const each(R"(\b(all|every|each|whole|along|fill|full|cover|everywhere)\b)"),
        ownRow(R"(\b(back|home|last) (row|rank|line)\b)");
    STONE const side = piece.side == STONE_FREE ? STONE_X : piece.side;
    STONE_TYPE const kind = *piece.kind;
    int const count = piece.count > 0 ? piece.count : 1;
    if (piece.cells.empty()) {
        std::vector<CELL*> free = choose(count, side, kind);
        std::erase_if(free, [](CELL const* cell) { return !cell->isFree(); });
        return free;
    }
    std::vector<CELL*> cells = piece.cells;
    if (typed.contains(ownRow) && piece.side != STONE_FREE) {
        int const home = side == STONE_X ? 0 : board().rowCount() - 1;
        std::erase_if(cells, [&](CELL const* cell) { return cell->m_row != home; });
    }
    std::erase_if(cells, [](CELL const* cell) { return !takesPiece(*cell); });
    bool const areNamed = cells.size() <= 1 || !cellsCalledIn(typed.toStdWString()).empty();
    bool const areAll = (areNamed && !isNear) || (piece.count == 0 && (!piece.isOne || typed.contains(each)));
    if (!areAll && isNear && int(cells.size()) > count) cells.resize(count);
    return areAll || isNear ? cells : choose(cells, count, side, kind);
}

} // namespace

wstring putPieces(wstring const& text) {
    QString const typed = QString::fromStdWString(text).toLower();
    bool const isKindClear =
        game().m_minStoneType == game().m_maxStoneType || game().m_maxStoneType == type_KING;
    std::optional<STONE_TYPE> kind;
    if (isKindClear) kind = game().m_minStoneType;
    Nearness const near = nearnessIn(text);
    std::vector<NamedPieces> pieces = piecesNamedIn(near.cells.empty() ? text : near.before);
    if (near.isSaid && near.cells.empty())
        return L"I don't know which piece you mean there. Name the cell, please.";
    if (!near.cells.empty() && !pieces.empty()) {
        pieces.back().cells = near.cells;
        std::ranges::stable_sort(pieces.back().cells, {}, [](CELL const* cell) { return !cell->isFree(); });
    }
    std::vector<CELL*> const last = placedLast();
    if (!kind && !last.empty()) kind = last.back()->m_type; // "and one on h2"
    bool const areNamed = !cellsCalledIn(text).empty();
    std::erase_if(pieces, [&](NamedPieces const& piece) { // "the one in the paper has ..."
        return piece.side == STONE_FREE && !piece.kind && (piece.cells.empty() || !areNamed);
    });
    static QRegularExpression const filling(R"(\b(fill|cover)\b.*\bwith\b)"); // "fill the top row with pawns"
    if (pieces.size() == 2 && !pieces[0].isNamed && pieces[1].cells.empty() && typed.contains(filling)) {
        if (pieces[1].side == STONE_FREE) pieces[1].side = pieces[0].side;
        pieces[1].cells = pieces[0].cells;
        pieces.erase(pieces.begin());
    }
    if (pieces.size() > 1) // "a rook on the king's row"
        std::erase_if(pieces, [](NamedPieces const& piece) {
            return piece.cells.empty() && piece.kind && isOnlyKing(*piece.kind) && !standing(piece).empty();
        });
    static QRegularExpression const it(R"(\bit\b)"); // that has just been taken off
    if (auto const removed = removedLast();
        removed && pieces.size() == 1 && !pieces[0].isNamed && typed.contains(it))
        pieces[0].side = removed->stone, pieces[0].kind = removed->type;
    else if (pieces.size() == 1 && !pieces[0].isNamed && last.empty() && typed.contains(it))
        return unknownPiece();
    // "The men" alone is no order.
    if (pieces.empty() || std::ranges::any_of(pieces, [](NamedPieces const& piece) {
            return piece.cells.empty() && piece.count == 0 && !piece.isOne;
        }))
        return {};
    std::vector<Placement> placements;
    bool isGuess = false, isChosen = false;
    for (NamedPieces& piece : pieces) {
        if (!piece.kind && piece.side == STONE_FREE && !last.empty()) piece.side = last.back()->m_stone;
        piece.kind = kind = piece.kind ? piece.kind : kind; // "the white king on g1, the black one on g8"
        if (!piece.kind) return {};
        if (isOnlyKing(*kind) && piece.side != STONE_FREE && piece.count > 1)
            return L"Each side has one king, and no game could begin with more.";
        std::vector<CELL*> const cells =
            cellsFor(piece, typed, &piece == &pieces.back() && !near.cells.empty());
        if (cells.empty())
            return piece.cells.empty() ? L"No cell is free for it." : noPieceOn(*piece.cells[0]);
        isChosen |= piece.cells.empty();
        for (CELL* const cell : cells) {
            isGuess |= piece.side == STONE_FREE && !isSide(cell->m_stone);
            placements.push_back({cell, sideFor(piece, *cell), *kind});
        }
    }
    // Who names both kings, and more, names the whole position.
    auto const isKing = [](NamedPieces const& piece) { return piece.kind && isOnlyKing(*piece.kind); };
    bool const isWhole = !isChosen && std::ranges::count_if(pieces, isKing) == 2 && pieces.size() > 2;
    changePosition([&] {
        if (isWhole) board().setBoardTo(STONE_FREE);
        for (Placement const& placed : placements) {
            if (isOnlyKing(placed.kind)) // the one that stands elsewhere has moved
                for (CELL& cell : board().cells())
                    if (cell.m_stone == placed.side && cell.m_type == placed.kind) cell.removePiece();
            put(*placed.cell, placed.side, placed.kind);
        }
        for (STONE const side : {STONE_X, STONE_O})
            if (typed.contains(
                    QRegularExpression("\\b" + QString::fromStdWString(game().getStoneName(side)).toLower() +
                                       " (to (move|play)|moves|begins|starts)")))
                board().m_setupSide = side;
    });
    std::vector<CELL*> cells;
    for (Placement const& placed : placements) cells.push_back(placed.cell);
    wstring const chosen = cells.size() == 1 ? L" To have it elsewhere, name the cell."
                                             : L" To have one elsewhere, say \"move\" and both cells.";
    return (isWhole ? L"Done. Only these are on the board: " : L"Done. New on the board: ") +
           (isChosen ? piecesNamedOn(cells) : namesOf(cells)) + L"." + (isChosen ? chosen : L"") +
           (isGuess ? L" I had to guess the colour; \"undo\" takes that back." : L"");
}

// "QB3" was the third cell before the queen's bishop.
static wstring withCellsOfToday(wstring const& text) {
    static QRegularExpression const old(R"(\b([KQ])([RNB])([1-8])\b)"),
        black("\\bblack\\b", QRegularExpression::CaseInsensitiveOption);
    QString line = QString::fromStdWString(text);
    for (auto found = old.match(line); game().m_gameCode == game_CHESS && found.hasMatch();
         found = old.match(line)) {
        int const fromEdge = found.captured(2) == "R"   ? 0
                             : found.captured(2) == "N" ? 1
                                                        : 2,
                  row = found.captured(3).toInt();
        QChar const column(found.captured(1) == "Q" ? 'a' + fromEdge : 'h' - fromEdge);
        line.replace(found.capturedStart(), 3,
                     column + QString::number(line.contains(black) ? 9 - row : row));
    }
    return line.toStdWString();
}

static wstring arrangeOne(wstring const& text) {
    static QRegularExpression const moving(
        R"(\b(move|shift|slide|push|drag|relocate|from|belongs|should (be|go|stand)|ought|goes|wrong (square|spot|place|cell))\b|)"
        R"(^\W*[a-h]\d \w+ to\b|\bto the (left|right)\b|\b(one|two|three|squares?) (up|down|higher|lower|forwards?|ahead|back)|(up|down|forwards?|back) (one|two|three|a)\b)"),
        definite(R"(\b(?:the|my|your|his|her) (?:white |black |red |yellow )?([a-z]+)\b)");
    QString const typed = QString::fromStdWString(text).toLower();
    static QRegularExpression const all(
        R"(^\W*(clear|empty|wipe)( (it|all|everything|the|whole|board|off|first))*\W*$)");
    if (typed.contains(all)) return clearBoard();
    static QRegularExpression const cell(R"(\b[a-z]\d{1,2}\b)");
    if (auto const named = cell.match(typed); named.hasMatch() && cellsCalledIn(text).empty())
        return L"This board has no cell " + named.captured().toStdWString() + L".";
    if (wstring const strange = strangeColourIn(text); !strange.empty() && !piecesNamedIn(text).empty())
        return strange;
    for (auto const order : {exchangePieces, composePosition, correctLast, changePieces})
        if (wstring const answer = order(text); !answer.empty()) return answer;
    if (asksToRemove(text)) return removePieces(text);
    if (typed.contains(moving)) {
        // "The king on e1 should be on g1 and the rook on f1"
        wstring answers;
        for (QString const& part : piecesNamedIn(text).size() > 1 ? typed.split(" and ") : QStringList{typed})
            append(answers, L" ", movePieces(part.toStdWString()));
        if (!answers.empty()) return answers;
    }
    // "Put the queen on d4" moves her, if there is just one.
    std::vector<NamedPieces> pieces = piecesNamedIn(text);
    if (pieces.size() == 1 && pieces[0].isOne && pieces[0].kind && pieces[0].cells.size() == 1 &&
        pieceCalled(game(), definite.match(typed).captured(1).toStdWString())) {
        pieces[0].cells.clear();
        if (standing(pieces[0]).size() == 1) return movePieces(text);
    }
    if (wstring const answer = whyNoCorrection(text); !answer.empty()) return answer;
    return putPieces(text);
}

wstring arrange(wstring const& line) {
    // "Take the rook off a1 and put it on d1" is two orders, "take off the rooks and the queens" is one.
    static QRegularExpression const next(
        R"((?:[,;.:]|\band\b|\bthen\b|\bbut\b)[\s,]*(?:(?:and|then|now|but|also|please) )*(?=(?:put|take|move|remove|add|make|turn|)"
        R"(swap|place|clear|delete|wipe|change|set|get rid|lose|give)\b))",
        QRegularExpression::CaseInsensitiveOption),
        courtesies(
            R"(\b(please|pls|plz|too|as well|again|thanks|lol|haha|ok|okay|right|now)\b(?! (to|of|side|corner|edge|row|hand|one|next)))",
            QRegularExpression::CaseInsensitiveOption);
    wstring const before = positionInSetup();
    wstring answers;
    QString const text = QString::fromStdWString(withCellsOfToday(line)).remove(courtesies).simplified();
    for (QString const& order : text.split(next, Qt::SkipEmptyParts))
        append(answers, L" ", arrangeOne(order.trimmed().toStdWString()));
    joinChanges(before);
    return answers;
}

bool isArranging(wstring const& question) {
    static std::set<wstring> const all{
        L"Put these pieces there!", L"Put these pieces somewhere!",      L"Remove those pieces!",
        L"Empty that cell!",        L"How do I move a piece in set-up?", L"Clear the set-up!"};
    return all.contains(question);
}

} // namespace chat
