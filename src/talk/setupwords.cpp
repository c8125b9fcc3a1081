#include "talk/setupwords.h"

#include "base/text.h"
#include "core/diagram/sandbox.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/namedcells.h"
#include "talk/namedpieces.h"
#include "talk/piecenames.h"

#include <QRegularExpression>

#include <algorithm>
#include <optional>

using std::wstring;

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
constexpr size_t CELLS_LISTED = 12;

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

bool takesPiece(CELL const& cell) {
    return cell.m_stone != STONE_OFF_BOARD && cell.m_available != available_NEVER;
}

wstring namesOf(std::vector<CELL*> const& cells) {
    std::vector<wstring> names;
    for (CELL const* const cell : cells) names.push_back(cell->toString(game().m_notation));
    return listOf(names, CELLS_LISTED);
}

// ----- changes

wstring position() { return board().saveToString(board().sideToMove()); }

void setPosition(wstring const& position) {
    board().setBoardTo(STONE_FREE);
    board().loadFromString(position);
    board().m_setupSide = position.starts_with(L'x') ? STONE_X : STONE_O;
}

void show() {
    board().refresh();
    if (!MyEnv::pMe) return;
    MyEnv::pMe->refreshControls();
    MyEnv::pMe->repaint();
}

struct {
    BaseGame const* game = nullptr;
    wstring before, after;
} lastChange;

template<class Change>
void change(Change const& make) {
    lastChange = {&game(), position(), {}};
    make();
    lastChange.after = position();
    show();
}

// "The red ones" are nobody's in chess.
wstring strangeColourIn(QString const& typed) {
    static QRegularExpression const colour(R"(\b(white|black|red|yellow|green|blue|brown|gr[ae]y|orange)\b)");
    for (auto found = colour.globalMatch(typed); found.hasNext();) {
        wstring const name = found.next().captured().toStdWString();
        if (mylb::cmpi(game().getStoneName(STONE_X), name) != 0 &&
            mylb::cmpi(game().getStoneName(STONE_O), name) != 0)
            return L"Nobody is " + name + L" here. The sides are " + game().getStoneName(STONE_X) + L" and " +
                   game().getStoneName(STONE_O) + L".";
    }
    return {};
}

wstring putOn(CELL& from, CELL& to) {
    if (&from == &to) return {};
    change([&] {
        to.removePiece();
        to.m_stone = from.m_stone;
        to.m_type = from.m_type;
        from.removePiece();
    });
    return L"Done. It stands on " + namesOf({&to}) + L" now.";
}

// "The rook on a8 should be on d8", "it should be on e1, not d1": from the cell that holds a piece to the
// free one. Empty: it isn't so.
wstring movePiece(CELL& a, CELL& b) {
    if (isSide(a.m_stone) == isSide(b.m_stone)) return {};
    return isSide(a.m_stone) ? putOn(a, b) : putOn(b, a);
}

bool asksForExchange(QString const& typed) {
    static QRegularExpression const exchanging(R"(\b(swap|exchange|switch|wrong way)\b)", ANY_CASE);
    return typed.contains(exchanging);
}

wstring exchangePieces(CELL& a, CELL& b) {
    if (!isSide(a.m_stone) || !isSide(b.m_stone)) return L"No such piece stands there.";
    change([&] {
        std::swap(a.m_stone, b.m_stone);
        std::swap(a.m_type, b.m_type);
    });
    return L"Done. They have changed places.";
}

// "The king and the queen": the cells of both, if each stands once on the board.
std::vector<CELL*> cellsOfBoth(std::vector<NamedPieces> pieces) {
    std::vector<CELL*> found;
    if (pieces.size() != 2) return found;
    if (pieces[1].side == STONE_FREE) pieces[1].side = pieces[0].side;
    for (NamedPieces const& piece : pieces) {
        if (!piece.kind) return {};
        for (CELL& cell : board().cells())
            if (isSide(cell.m_stone) && piece.means(cell)) found.push_back(&cell);
    }
    return found.size() == 2 ? found : std::vector<CELL*>();
}

} // namespace

wstring moveNamed(wstring const& text) {
    QString const typed = QString::fromStdWString(text);
    std::vector<CELL*> cells = cellsNamedIn(text);
    bool const isExchange = asksForExchange(typed);
    if (isExchange && cells.empty()) cells = cellsOfBoth(piecesNamedIn(text));
    if (cells.size() != 2) return {};
    if (isExchange) return exchangePieces(*cells[0], *cells[1]);
    // "From a1 to b1" removes what stands on b1.
    static QRegularExpression const fromTo(R"(\bfrom\b.*\bto\b)", ANY_CASE);
    if (!typed.contains(fromTo)) return movePiece(*cells[0], *cells[1]);
    return isSide(cells[0]->m_stone) ? putOn(*cells[0], *cells[1]) : L"No such piece stands there.";
}

wstring placeNamed(wstring const& text) {
    QString const typed = QString::fromStdWString(text).toLower();
    bool const isKindClear =
        game().m_minStoneType == game().m_maxStoneType || game().m_maxStoneType == type_KING;
    std::optional<STONE_TYPE> kind;
    if (isKindClear) kind = game().m_minStoneType;
    std::vector<NamedPieces> pieces = piecesNamedIn(text);
    std::erase_if(pieces, [](NamedPieces const& piece) { // "the one in the paper has ..."
        return piece.side == STONE_FREE && !piece.kind && piece.cells.empty();
    });
    if (pieces.size() == 2 && pieces[0].cells.size() == 1 && pieces[1].cells.size() == 1 &&
        asksForExchange(typed))
        return exchangePieces(*pieces[0].cells[0], *pieces[1].cells[0]);
    // "Make the one on c3 a king", "swap the queen on d1 for a knight"
    static QRegularExpression const each(R"(\b(all|every|each|corners|whole|and|rows?|fill)\b)"),
        correcting(R"(\b(should|belongs|not|move|meant|instead)\b)"),
        changing(R"(\b(make|turn|change|swap|replace|exchange)\b)");
    if (pieces.size() == 2 && pieces[1].cells.empty() && typed.contains(changing)) {
        if (pieces[0].cells.size() == 1 && !isSide(pieces[0].cells[0]->m_stone))
            return L"No such piece stands there.";
        pieces[0].kind = pieces[1].kind;
        pieces.pop_back();
    }
    for (NamedPieces& piece : pieces) {
        piece.kind = kind = piece.kind ? piece.kind : kind; // "the white king on g1, the black one on g8"
        std::erase_if(piece.cells, [](CELL const* cell) { return !takesPiece(*cell); });
        if (piece.isOne && piece.cells.size() > 1 && !typed.contains(each)) {
            bool const isMove = pieces.size() == 1 && piece.cells.size() == 2 && typed.contains(correcting);
            if (wstring const answer = isMove ? movePiece(*piece.cells[0], *piece.cells[1]) : L"";
                !answer.empty())
                return answer;
            piece.cells.resize(1);
        }
        if (!piece.kind || piece.cells.empty()) return {};
    }
    if (pieces.empty()) return {};
    // The side is named, or there already; but kings of chess stand on either side: "kings on e1 and e8".
    auto const sideOf = [](NamedPieces const& piece, CELL const& cell) {
        bool const isFar = *piece.kind == type_CHESS_KING && 2 * cell.m_row >= board().rowCount();
        return piece.side != STONE_FREE ? piece.side
               : isSide(cell.m_stone)   ? cell.m_stone
               : isFar                  ? STONE_O
                                        : STONE_X;
    };
    // Who names both kings, and more, names the whole position.
    auto const isKing = [](NamedPieces const& piece) { return piece.kind == type_CHESS_KING; };
    bool const isWhole = std::ranges::count_if(pieces, isKing) == 2 && pieces.size() > 2;
    std::vector<CELL*> placed;
    bool isGuess = false;
    change([&] {
        if (isWhole) board().setBoardTo(STONE_FREE);
        for (NamedPieces const& piece : pieces)
            for (CELL* const cell : piece.cells) {
                STONE const side = sideOf(piece, *cell);
                isGuess |= piece.side == STONE_FREE && !isSide(cell->m_stone);
                cell->removePiece();
                cell->m_stone = side;
                cell->m_type = *piece.kind;
                placed.push_back(cell);
            }
        for (STONE const side : {STONE_X, STONE_O})
            if (typed.contains(QRegularExpression("\\b" + QString::fromStdWString(game().getStoneName(side)) +
                                                      " (to (move|play)|moves|begins|starts)",
                                                  ANY_CASE)))
                board().m_setupSide = side;
    });
    return (isWhole ? L"Done. Only these are on the board: " : L"Done. New on the board: ") +
           namesOf(placed) + L"." +
           (isGuess ? L" I had to guess the colour; \"undo\" takes that back." : L"");
}

wstring removeTyped(wstring const& text) {
    static QRegularExpression const keeping(
        R"(\b(except|but|leave(?!.*\bout\b)|leaving|keep|keeping|besides|apart from)\b|)"
        R"((?<=want |with |[.,:;] )(only|just)\b)"),
        some(R"(\b(two|three|four|five|six|seven|eight|some|half|less|fewer|many)\b)"),
        all(R"(\b(all|every|each)\b)");
    QString const typed = QString::fromStdWString(text).toLower();
    if (wstring const strange = strangeColourIn(typed); !strange.empty()) return strange;
    int const at = typed.indexOf(keeping);
    std::vector<NamedPieces> gone = piecesNamedIn(typed.left(at).toStdWString()), kept;
    if (at >= 0) kept = piecesNamedIn(typed.mid(at).toStdWString());
    if (at < 0 ? gone.empty() : kept.empty()) return {};
    if (gone.empty()) gone.emplace_back(); // "leave only the kings"

    auto const isMeant = [](std::vector<NamedPieces> const& pieces, CELL const& cell) {
        return std::ranges::any_of(pieces, [&](NamedPieces const& piece) { return piece.means(cell); });
    };
    std::vector<CELL*> removed;
    for (CELL& cell : board().cells())
        if (isSide(cell.m_stone) && isMeant(gone, cell) && !isMeant(kept, cell)) removed.push_back(&cell);
    if (removed.empty())
        return at < 0 ? L"No such piece stands there." : L"Nothing else stands on the board.";
    bool const isOneOfThem = std::ranges::any_of(
        gone, [](NamedPieces const& piece) { return piece.isOne && piece.cells.empty(); });
    bool const isUncertain = (isOneOfThem && !typed.contains(all)) || typed.contains(some);
    if (isUncertain && removed.size() > 1) return L"Which of them? They stand on " + namesOf(removed) + L".";
    change([&] {
        for (CELL* const cell : removed) cell->removePiece();
    });
    return L"Done. Empty now: " + namesOf(removed) + L".";
}

wstring placeStart() {
    wstring start;
    {
        Sandbox sandbox(game());
        sandbox.base().m_engine.startNewGame();
        start = sandbox.base().m_pBoard->saveToString(STONE_X);
    }
    change([&] { setPosition(start); });
    return L"Done. The pieces stand as a game begins.";
}

wstring swapPieces() {
    change([] {
        for (CELL& cell : board().cells())
            if (isSide(cell.m_stone)) cell.m_stone = otherSide(cell.m_stone);
    });
    return L"Done. The pieces have changed sides.";
}

wstring clearBoard() {
    change([] { board().setBoardTo(STONE_FREE); });
    return L"OK: clear.";
}

wstring undoInSetup() {
    if (lastChange.game != &game() || lastChange.after != position())
        return L"Here I can take back only what you have just told me, no clicks. Click the cell again until "
               L"it is "
               L"right, or type \"cancel\" to have your game back.";
    setPosition(std::exchange(lastChange, {}).before);
    show();
    return L"Done. The position is as it was before.";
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
    for (STONE_TYPE kind = game().m_minStoneType; stone != STONE_FREE && pieces.size() < CELLS_LISTED;) {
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

wstring whatStandsOn(wstring const& question) {
    wstring list;
    for (CELL const* const cell : cellsNamedIn(question)) {
        wstring const piece = isSide(cell->m_stone) ? mylb::lowerCase(game().getStoneName(cell->m_stone)) +
                                                          L" " + wstring(nameOf(game(), cell->m_type))
                                                    : L"nothing";
        append(list, L"; ", cell->toString(game().m_notation) + L": " + piece);
    }
    return list.empty() ? L"Name the cell, please." : list + L".";
}

// Tried beside the board, since a game that accepts the position takes it over.
template<class Tell>
static wstring ofPlayable(Tell const& tell) {
    wstring const position = board().saveToString(board().sideToMove());
    Sandbox sandbox(game());
    XBase& copy = sandbox.base();
    copy.m_engine.startNewGame();
    copy.m_pBoard->loadFromString(position);
    copy.m_pBoard->m_setupState = setup_EDITING;
    copy.m_pBoard->m_setupSide = position.starts_with(L'x') ? STONE_X : STONE_O;
    if (copy.m_pGame->isSetupModeDone()) return tell(*copy.m_pGame);
    wstring const& reason = copy.m_pBoard->m_promptText;
    return L"No game can begin from this position yet" + (reason.empty() ? L"." : L": " + reason + L".");
}

wstring whetherPlayable() {
    return ofPlayable([](BaseGame const&) {
        return wstring(L"A game can begin from this position: press Done, or type \"done\".");
    });
}

wstring fenInSetup() {
    return ofPlayable([](BaseGame const& game) { return game.toFEN(); });
}

} // namespace chat
