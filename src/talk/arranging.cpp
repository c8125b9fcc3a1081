#include "talk/arranging.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namedpieces.h"
#include "talk/nearpieces.h"
#include "talk/piecenames.h"
#include "talk/plainorder.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>
#include <utility>

using std::wstring;

namespace chat {

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

constexpr int MANY = 12; // pieces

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
    if (!areAll && !isNear && count > int(cells.size()))
        return choose(count, side, kind); // "twelve at the bottom"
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
    static QRegularExpression const except(
        R"(\b(except|but|besides)\b.*$)"), // "on every cell except the corners"
        both(R"(\b(each|both|either side)\b)");
    Nearness const near = nearnessIn(text);
    wstring const told = near.cells.empty() ? QString(typed).remove(except).toStdWString() : near.before;
    std::vector<NamedPieces> pieces = piecesNamedIn(told);
    std::vector<CELL*> const spared = cellsNamedIn(except.match(typed).captured().toStdWString());
    if (near.isSaid && near.cells.empty())
        return L"I don't know which piece you mean there. Name the cell, please.";
    if (!near.cells.empty() && !pieces.empty()) {
        pieces.back().cells = near.cells;
        std::ranges::stable_sort(pieces.back().cells, {}, [](CELL const* cell) { return !cell->isFree(); });
    }
    std::vector<CELL*> const last = placedLast();
    if (!kind && !last.empty()) kind = last.back()->m_type; // "and one on h2"
    bool const areNamed = !cellsCalledIn(text).empty();
    static QRegularExpression const putsOne(R"(\b(put|add|place|stick|pop) (one|some)\b)");
    std::erase_if(pieces, [&](NamedPieces const& piece) { // "the one in the paper has ..."
        return !typed.contains(putsOne) && piece.side == STONE_FREE && !piece.kind &&
               (piece.cells.empty() || !areNamed);
    });
    if (pieces.size() == 1 && !pieces[0].isNamed && typed.contains(putsOne)) pieces[0].isOne = true;
    static QRegularExpression const filling(R"(\b(fill|cover)\b.*\bwith\b)"); // "fill the top row with pawns"
    if (pieces.size() == 2 && !pieces[0].isNamed && pieces[1].cells.empty() && typed.contains(filling)) {
        if (pieces[1].side == STONE_FREE) pieces[1].side = pieces[0].side;
        pieces[1].cells = pieces[0].cells;
        pieces.erase(pieces.begin());
    }
    static QRegularExpression const it(R"(\b(it|them)\b)"); // that has just been taken off
    if (auto const removed = removedLast();
        removed && pieces.size() == 1 && !pieces[0].isNamed && typed.contains(it))
        pieces[0].side = removed->stone, pieces[0].kind = removed->type;
    else if (pieces.size() == 1 && !pieces[0].isNamed && last.empty() && typed.contains(it))
        return unknownPiece();
    // "One rook each", "kings in the corners"
    for (size_t i = 0, count = pieces.size(); i < count; ++i) {
        bool const areKings =
            pieces[i].kind && isOnlyKing(*pieces[i].kind) && !pieces[i].isOne && cellsCalledIn(text).empty();
        if (pieces[i].side != STONE_FREE || !(areKings || (typed.contains(both) && pieces[i].cells.empty())))
            continue;
        if (areKings) pieces[i].isOne = true;
        pieces[i].side = STONE_X;
        pieces.push_back(pieces[i]);
        pieces.back().side = STONE_O;
    }
    bool const arePieces = !pieces.empty();
    std::erase_if(pieces, [](NamedPieces const& piece) { // "a rook on the king's row"
        return piece.cells.empty() && piece.kind && isOnlyKing(*piece.kind) && !standing(piece).empty();
    });
    if (arePieces && pieces.empty()) return L"Each side has its king on the board already.";
    // "The men" alone is no order.
    if (pieces.empty() || std::ranges::any_of(pieces, [](NamedPieces const& piece) {
            return piece.cells.empty() && piece.count == 0 && !piece.isOne;
        }))
        return {};
    std::vector<Placement> placements;
    bool isGuess = false, isChosen = false;
    for (NamedPieces& piece : pieces) {
        static QRegularExpression const place(
            R"(\b(?:on|at|in|onto) (?:the|her|his|my|each|every) (?!board\b|game\b|position\b)\w+)");
        if (piece.cells.empty() && typed.contains(place))
            return L"I don't know which cells you mean. Name them, please.";
        if (!piece.kind && piece.side == STONE_FREE && !last.empty()) piece.side = last.back()->m_stone;
        piece.kind = kind = piece.kind ? piece.kind : kind; // "the white king on g1, the black one on g8"
        if (!piece.kind) return {};
        if (piece.side == STONE_FREE && near.side != STONE_FREE) piece.side = near.side;
        if (isOnlyKing(*kind) && piece.side != STONE_FREE &&
            (piece.count > 1 || (piece.cells.size() > 1 && areNamed && near.cells.empty())))
            return L"Each side has one king, and no game could begin with more.";
        std::vector<CELL*> cells = cellsFor(piece, typed, &piece == &pieces.back() && !near.cells.empty());
        std::erase_if(cells, [&](CELL const* cell) {
            return std::ranges::count(spared, cell) > 0 ||
                   (piece.cells.empty() && std::ranges::count(placements, cell, &Placement::cell) > 0);
        });
        if (cells.empty())
            return piece.cells.empty() ? L"No cell is free for it." : noPieceOn(*piece.cells[0]);
        isChosen |= piece.cells.empty();
        for (CELL* const cell : cells) {
            isGuess |= piece.side == STONE_FREE && !isSide(cell->m_stone);
            placements.push_back({cell, sideFor(piece, *cell), *kind});
        }
    }
    static QRegularExpression const purpose(
        R"(\b(where|so|so that) (s?he|they|i|you|it|we|white|black) (can|could|will|wins?)\b)");
    if (isChosen && typed.contains(purpose)) return L"I can't find such a cell myself. Name it, please.";
    // Who names both kings, and more, names the whole position.
    auto const isKing = [](NamedPieces const& piece) { return piece.kind && isOnlyKing(*piece.kind); };
    static QRegularExpression const nothingElse(R"(\b(nothing (else|more)|only|just)\b)");
    bool const isWhole = !isChosen && std::ranges::count_if(pieces, isKing) == 2 &&
                         (pieces.size() > 2 || typed.contains(nothingElse));
    std::vector<CELL*> cells;
    for (Placement const& placed : placements) cells.push_back(placed.cell);
    auto const putAll = [&] {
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
    };
    changePosition(putAll, cells);
    if (isChosen) letBeMoved();
    wstring const chosen = cells.size() == 1 ? L" To have it elsewhere, name the cell."
                                             : L" To have one elsewhere, say \"move\" and both cells.";
    auto const others =
        std::ranges::count_if(board().cells(), [](CELL const& cell) { return isSide(cell.m_stone); }) -
        std::ssize(cells);
    bool const isProblem =
        !isWhole && cells.size() > 2 && std::ranges::any_of(pieces, isKing) && others > MANY;
    return (isWhole ? L"Done. Only these are on the board: " : L"Done. New on the board: ") +
           (isChosen ? piecesNamedOn(cells) : namesOf(cells)) + L"." + (isChosen ? chosen : L"") +
           (isGuess ? L" I had to guess the colour; \"undo\" takes that back." : L"") +
           (isProblem ? L" The others still stand there; \"clear\" takes all off." : L"");
}

static wstring arrangeOne(wstring const& text) {
    static QRegularExpression const moving(
        R"(\b(move|shift|slide|push|drag|relocate|from|belongs|should (be|go|stand)|ought|goes|takes|too far|over to|across to|isn\W?t|wrong (square|spot|place|cell))\b|)"
        R"([a-z]\d+ (\w+ )?to [a-z]\d|\bto the (left|right)\b|\b(one|two|three|squares?|rows?) (up|down|higher|lower|further|forwards?|ahead|back)|(up|down|forwards?|back) (one|two|three|a)\b)"),
        definite(R"(\b(?:the|my|your|his|her) (?:white |black |red |yellow )?([a-z]+)\b)");
    QString const typed = QString::fromStdWString(text).toLower();
    static QRegularExpression const all(
        R"(^\W*(clear|empty|wipe)( (it|all|this|these|them|everything|the|whole|board|off|first|for me|for us))*\W*$)");
    if (typed.contains(all)) return clearBoard();
    static QRegularExpression const cell(R"(\b[a-z]\d{1,2}\b)");
    if (auto const named = cell.match(typed); named.hasMatch() && cellsCalledIn(text).empty())
        return L"This board has no cell " + named.captured().toStdWString() + L".";
    static QRegularExpression const unclear(
        R"(\beach other\b|\b(oops|sorry|no|meant)\b.*\bthe other (one|king|queen|rook|bishop|knight|pawn|man)\b)");
    if (typed.contains(unclear) && cellsCalledIn(text).empty())
        return L"Name the cells, please, as in \"move e4 to e5\".";
    if (wstring const strange = strangeColourIn(text); !strange.empty() && !piecesNamedIn(text).empty())
        return strange;
    static QRegularExpression const bothWays(
        R"(\b(\w+)( \w+)? (?:to|into) (\w+)\b.* \3( \w+)? (?:to|into) \1\b)"); // "white to black and black to
                                                                               // white"
    if (auto const found = bothWays.match(typed);
        colourCalled(found.captured(1).toStdWString()) != STONE_FREE)
        return swapPieces();
    for (auto const order : {exchangePieces, composePosition, correctLast, changePieces})
        if (wstring const answer = order(text); !answer.empty()) return answer;
    if (asksToRemove(text)) return removePieces(text);
    static QRegularExpression const thatOne(
        R"(^\W*(?:(?:and )?(?:put|stick|place|drop|pop|get) )?(it|him|her|them)\b)");
    if (typed.contains(moving) || typed.contains(thatOne)) {
        // "The king on e1 should be on g1 and the rook on f1"
        wstring answers;
        for (QString const& part : piecesNamedIn(text).size() > 1 ? typed.split(" and ") : QStringList{typed})
            append(answers, L" ", movePieces(part.toStdWString()));
        if (!answers.empty()) return answers;
    }
    // "Put the queen on d4" moves her, if there is just one, and "mine on 5 and 6" those two that I have.
    std::vector<NamedPieces> pieces = piecesNamedIn(text);
    static QRegularExpression const owned(
        R"(\b(mine|his|hers|yours|theirs) (go |are |should be )?(on|to|at)\b)");
    if (pieces.size() == 1 && typed.contains(owned) && pieces[0].cells.size() > 1) {
        std::vector<CELL*> const cells = std::exchange(pieces[0].cells, {});
        if (std::vector<CELL*> const own = standing(pieces[0]); own.size() == cells.size())
            return moveAll(own, cells);
        pieces[0].cells = cells;
    }
    if (pieces.size() == 1 && pieces[0].isOne && pieces[0].kind && pieces[0].cells.size() == 1 &&
        pieceCalled(game(), definite.match(typed).captured(1).toStdWString())) {
        pieces[0].cells.clear();
        if (standing(pieces[0]).size() == 1) return movePieces(text);
    }
    if (wstring const answer = whyNoCorrection(text); !answer.empty()) return answer;
    return putPieces(text);
}

wstring arrange(wstring const& line) {
    wstring const before = positionInSetup();
    wstring answers;
    for (wstring const& order : plainOrders(line)) append(answers, L" ", arrangeOne(order));
    joinChanges(before);
    return answers;
}

static wstring removeTold(wstring const& line) {
    wstring answers;
    std::vector<wstring> const orders = plainOrders(line);
    for (wstring const& order : orders) {
        std::vector<CELL*> const cells = cellsCalledIn(order);
        bool const arePut =
            !cells.empty() && std::ranges::all_of(cells, [](CELL const* cell) { return cell->isFree(); });
        bool const isClear = arePut || orders.size() > 1 || asksToRemove(order);
        wstring answer = isClear ? arrangeOne(order) : composePosition(order); // "only the kings"
        append(answers, L" ", answer.empty() ? changePieces(order) : answer);
    }
    return answers;
}

wstring placeAsTold(wstring const& pieces) {
    if (board().m_setupState != setup_EDITING)
        return L"\"place\" works only while a position is being set up.";
    if (pieces.starts_with(L"mirrored ")) return mirrorPosition(pieces);
    if (pieces.starts_with(L"start ")) return placeStart(pieces);
    if (pieces.starts_with(L"cleared ")) { // of all, or of what is named
        wstring const text = pieces.substr(8);
        bool const isPart = !cellsNamedIn(text).empty() || !piecesNamedIn(text).empty();
        wstring const answer = isPart ? arrange(text) : L"";
        return answer.empty() ? clearBoard() : answer;
    }
    return pieces.empty() ? placeStart() : pieces == L"swapped" ? swapPieces() : arrange(pieces);
}

wstring removeAsTold(wstring const& pieces) {
    if (board().m_setupState != setup_EDITING) return {};
    return pieces.starts_with(L". ") ? removeTold(pieces.substr(2)) : removePieces(pieces);
}

bool isArranging(wstring const& question) {
    static std::set<wstring> const all{L"Put these pieces there!", L"Put these pieces somewhere!",
                                       L"Remove those pieces!",    L"Swap the pieces!",
                                       L"Empty that cell!",        L"How do I move a piece in set-up?",
                                       L"Clear the set-up!",       L"How do I put a piece there?",
                                       L"How do I remove a piece?"};
    return all.contains(question);
}

} // namespace chat
