#include "talk/setupwords.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/diagram/sandbox.h"
#include "core/game/withcheck.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t PIECES_LISTED = 12;

// Are there men on the board that go from their side's end to the other? Those that stand where the other
// side begins were only given the wrong colour.
bool goForward() {
    Pieces const start = piecesAtStart();
    int const middle = board().rowCount() / 2;
    int atHome = 0;
    bool hasMen = false, hasEnds = false;
    for (CELL const& cell : board().cells()) {
        STONE const owner = start[cell.m_index].stone;
        if (isSide(owner) && (owner == STONE_X) != (cell.m_row < middle)) return false;
        hasEnds |= isSide(owner);
        hasMen |= isSide(cell.m_stone) && cell.m_type == game().m_minStoneType;
        if (isSide(owner) && isSide(cell.m_stone)) atHome += owner == cell.m_stone ? 1 : -1;
    }
    return hasMen && hasEnds && atHome >= 0;
}

bool hasKinds() { return game().m_minStoneType != game().m_maxStoneType; }

} // namespace

wstring swapPieces() {
    bool const areTurned = goForward();
    Pieces const before = piecesOf(board());
    std::vector<CELL*> const opposite = areTurned ? oppositeCells() : std::vector<CELL*>();
    STONE const next = otherSide(board().sideToMove());
    changePosition([&] {
        if (areTurned) board().setBoardTo(STONE_FREE);
        for (CELL& cell : board().cells()) {
            Piece const& piece = before[cell.m_index];
            CELL* const to = areTurned ? opposite[cell.m_index] : &cell;
            if (isSide(piece.stone) && to) put(*to, otherSide(piece.stone), piece.type);
        }
        board().m_setupSide = next;
    });
    return (areTurned ? L"Done. Each side has what the other had, at its own end of the board, and "
                      : L"Done. The pieces have changed their colours, and ") +
           game().getStoneName(next) + L" moves first now.";
}

// "The same for black": as White's pieces stand, seen from the other end. Otherwise left becomes right.
wstring mirrorPosition(wstring const& text) {
    static QRegularExpression const same(
        R"(\b(same(?! (side|way|direction))|copy|gets?|what (white|black) has)\b)");
    Pieces const before = piecesOf(board());
    QString const typed = QString::fromStdWString(text).toLower();
    bool const isForOther = typed.contains(same);
    std::vector<CELL*> const opposite = oppositeCells();
    bool const isLost = !isForOther && std::ranges::any_of(board().cells(), [](CELL const& cell) {
        CELL const* const other = board().cellAt(cell.m_row, board().m_cols - 1 - cell.m_col);
        return isSide(cell.m_stone) && !(other && takesPiece(*other));
    });
    if (isLost) return L"Left and right can't be exchanged here: pieces would stand where none can.";
    STONE to = STONE_O;
    if (typed.contains(QRegularExpression(R"(\b(for|give) white\b)"))) to = STONE_X;
    changePosition([&] {
        if (!isForOther) board().setBoardTo(STONE_FREE);
        for (CELL& cell : board().cells())
            if (isForOther && cell.m_stone == to) cell.removePiece();
        for (CELL const& cell : board().cells()) {
            Piece const& piece = before[cell.m_index];
            if (!isSide(piece.stone) || (isForOther && piece.stone == to)) continue;
            CELL* const other = isForOther ? opposite[cell.m_index]
                                           : board().cellAt(cell.m_row, board().m_cols - 1 - cell.m_col);
            if (other && takesPiece(*other)) put(*other, isForOther ? to : piece.stone, piece.type);
        }
    });
    return isForOther ? L"Done. " + game().getStoneName(to) + L" has the same pieces now."
                      : L"Done. Left and right are exchanged.";
}

wstring clearBoard() {
    changePosition([] { board().setBoardTo(STONE_FREE); });
    return L"OK: clear.";
}

wstring examplePiece() {
    auto const cells = board().cells();
    auto const cell = std::find_if(cells.begin() + std::ssize(cells) / 2, cells.end(), takesPiece);
    if (cell == cells.end()) return {};
    return mylb::lowerCase(game().getStoneName(STONE_X)) + L" " +
           wstring(nameOf(game(), game().m_minStoneType)) + L" on " + cell->toString(game().m_notation);
}

wstring choosingAPiece() {
    bool const hasWindow = game().m_sideNaming == pieces_TOWERS || game().m_gameCode == game_CHESS ||
                           game().m_gameCode == game_SHOGI || game().m_gameCode == game_XIANGQI;
    if (hasWindow) return L"Click the cell, and choose the piece and its colour in the window that opens.";
    std::vector<wstring> pieces;
    STONE stone = game().nextStoneInSetupMode(STONE_FREE);
    for (STONE_TYPE kind = game().m_minStoneType; stone != STONE_FREE && pieces.size() < PIECES_LISTED;) {
        bool const isLast = !isSide(stone) || kind == game().getSwitchTypeSetupMode(stone);
        pieces.push_back(isSide(stone) ? mylb::lowerCase(game().getStoneName(stone)) + L" " +
                                             wstring(nameOf(game(), kind))
                                       : L"closed cell");
        stone = isLast ? game().nextStoneInSetupMode(stone) : stone;
        kind = isLast ? game().m_minStoneType : game().nextTypeInSetupMode(stone, kind);
    }
    pieces.push_back(L"nothing");
    return L"Each click on a cell brings the next of these: " + listOf(pieces, pieces.size()) + L".";
}

wstring missingInOrder(wstring const& text) {
    bool hasSide = false, hasKind = !hasKinds(), hasCell = !cellsNamedIn(text).empty();
    for (NamedPieces const& pieces : piecesNamedIn(text)) {
        hasSide |= pieces.side != STONE_FREE;
        hasKind |= pieces.kind.has_value();
    }
    wstring missing;
    if (!hasSide) append(missing, L" and ", L"the colour");
    if (!hasKind) append(missing, L" and ", L"the piece");
    if (!hasCell) append(missing, L" and ", L"the cell");
    return L"I still need " + (missing.empty() ? L"it in simpler words" : missing) + L", as in \"" +
           examplePiece() + L"\". Several pieces go in one line, and \"clear\" empties the board before.";
}

wstring whatStandsOn(wstring const& question) {
    std::vector<CELL*> cells = cellsNamedIn(question);
    wstring list;
    if (cells.size() > board().cells().size() / 2) cells.clear();
    for (CELL const* const cell : cells)
        append(list, L"; ", cell->toString(game().m_notation) + L": " + pieceNameOf(*cell));
    if (!cells.empty()) return list + L".";
    static QRegularExpression const gone(R"(\b(delete|remove|took|taken|take|gone|vanished)\w*\b)");
    if (QString::fromStdWString(question).toLower().contains(gone))
        return removedLast()
                   ? L"Last I took off a " + nameOf(removedLast()->stone, removedLast()->type) + L"."
                   : L"I know only of what I was told, and that took no piece off last.";
    static QRegularExpression const it(R"(\b(it|him|her|them|they)\b)");
    if (std::vector<CELL*> const last = placedLast();
        !last.empty() && QString::fromStdWString(question).contains(it))
        return L"Last I put these there: " + piecesNamedOn(last) + L".";
    if (std::vector<NamedPieces> const pieces = piecesNamedIn(question);
        pieces.size() == 1 && pieces[0].kind) {
        std::vector<CELL*> const found = standing(pieces[0]); // "where is the white queen"
        return found.empty() ? whyNone(pieces[0])
                             : mylb::upperCase(piecesNamedOn(found).substr(0, 1)) +
                                   piecesNamedOn(found).substr(1) + L".";
    }
    static QRegularExpression const ownOnly(R"(\b(my|mine|our|ours)\b)");
    bool const isOwnAsked = isAgainstComputer() && QString::fromStdWString(question).contains(ownOnly);
    for (STONE const side : {STONE_X, STONE_O}) {
        if (isOwnAsked && !isPerson(side)) continue;
        std::vector<wstring> pieces;
        for (CELL const& cell : board().cells())
            if (cell.m_stone == side)
                pieces.push_back((hasKinds() ? wstring(nameOf(game(), cell.m_type)) + L" " : L"") +
                                 cell.toString(game().m_notation));
        append(list, L" ",
               game().getStoneName(side) + L": " +
                   (pieces.empty() ? L"nothing" : listOf(pieces, pieces.size())) + L".");
    }
    return list;
}

namespace {

// The position with the side to move, tried beside the board, since a game that accepts it takes it over.
class Trial {
public:
    explicit Trial(STONE sideToMove)
        : m_position(board().saveToString(sideToMove))
        , m_sandbox(*XBase::me()->m_pGame) {
        XBase& copy = m_sandbox.base();
        copy.m_engine.startNewGame();
        copy.m_pBoard->loadFromString(m_position);
        copy.m_pBoard->m_setupState = setup_EDITING;
        copy.m_pBoard->m_setupSide = sideToMove;
        isPlayable = copy.m_pGame->isSetupModeDone();
        reason = isPlayable ? wstring() : copy.m_pBoard->m_promptText;
    }

    BaseGame const& game() { return *m_sandbox.base().m_pGame; }

    bool isPlayable = false;
    wstring reason; // why not

private:
    wstring const m_position;
    Sandbox m_sandbox;
};

wstring reasonOf(Trial const& trial) {
    if (trial.isPlayable) return {};
    return L"No game can begin from this position yet" +
           (trial.reason.empty() ? L"." : L": " + trial.reason + L".");
}

// Men of one side are added until the game refuses them; 0: it takes any number.
int mostPieces() {
    Sandbox sandbox(game());
    XBase& copy = sandbox.base();
    copy.m_engine.startNewGame();
    copy.m_pBoard->setBoardTo(STONE_FREE);
    copy.m_pBoard->m_setupState = setup_EDITING;
    int count = 0;
    for (CELL& cell : copy.m_pBoard->cells()) {
        if (!takesPiece(cell)) continue;
        put(cell, STONE_X, copy.m_pGame->m_minStoneType);
        if (!copy.m_pGame->isSetupModeDone() &&
            copy.m_pBoard->m_promptText == mylb::getText(L"setup_too_many"))
            return count;
        ++count;
    }
    return 0;
}

} // namespace

wstring whyNotPlayable() { return reasonOf(Trial(board().sideToMove())); }

wstring whetherPlayable() {
    wstring const reason = whyNotPlayable();
    return reason.empty() ? L"A game can begin from this position: press Done, or type \"done\"." : reason;
}

wstring fenInSetup() {
    Trial trial(board().sideToMove());
    return trial.isPlayable ? trial.game().toFEN() : reasonOf(trial);
}

// With either side to move, as nobody may leave a check.
bool isInCheckInSetup(STONE side) {
    if (Trial(otherSide(side)).reason == mylb::getText(L"setup_in_check")) return true;
    Trial trial(side);
    auto const* const kings = dynamic_cast<WithCheck const*>(&trial.game());
    return trial.isPlayable && kings && kings->isInCheck(side);
}

wstring checksInSetup() {
    if (!dynamic_cast<WithCheck const*>(&game()))
        return L"There is no check in " + game().m_displayName + L".";
    wstring text;
    for (STONE const side : {STONE_X, STONE_O})
        if (isInCheckInSetup(side)) append(text, L" ", game().getStoneName(side) + L" is in check.");
    return text.empty() ? L"Nobody is in check." : text;
}

wstring limitOfPieces() {
    if (game().m_gameGroup == group_TAFL)
        return L"Put as many men as you like. Only the defenders have a king, and just one.";
    if (game().m_maxStoneType >= type_PAWN)
        return L"Put as many as you like, but each side has exactly one king: the game is about catching "
               L"him.";
    int const most = mostPieces();
    if (most == 0) return L"Put as many as you like: there is no limit.";
    wstring standing;
    for (STONE const side : {STONE_X, STONE_O})
        append(standing, L", ",
               game().getStoneName(side) + L" " +
                   mylb::intToText(int(std::ranges::count(board().cells(), side, &CELL::m_stone))));
    return L"Each side can have up to " + mylb::intToText(most) + L" pieces" +
           (hasKinds() ? L", men or kings" : L"") + L". On the board now: " + standing + L".";
}

wstring readFenInSetup(wstring const& text) {
    wstring position;
    {
        Sandbox sandbox(game());
        BaseGame& copy = *sandbox.base().m_pGame;
        sandbox.base().m_engine.startNewGame();
        if (copy.fromFEN(text)) position = copy.m_pBoard->saveToString(sandbox.base().m_engine.m_sideToMove);
    }
    if (position.empty()) return L"That is no position of " + game().m_displayName + L". Nothing is changed.";
    changePosition([&] { setPosition(position); });
    return L"Done. The position is set up; \"done\" begins the game.";
}

} // namespace chat
