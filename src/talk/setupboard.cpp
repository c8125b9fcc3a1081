#include "talk/setupboard.h"

#include "base/text.h"
#include "talk/answer.h"
#include "talk/homecells.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"

#include <algorithm>
#include <utility>

using std::wstring;

namespace chat {

namespace {

constexpr size_t CELLS_LISTED = 12;

wstring position() { return board().saveToString(board().sideToMove()); }

void show() {
    board().refresh();
    if (!MyEnv::pMe) return;
    MyEnv::pMe->refreshControls();
    MyEnv::pMe->repaint();
}

struct {
    BaseGame const* game = nullptr;
    wstring before, after;
    std::vector<CELL*> placed;
    Pieces removed;
    bool isOpen = false; // where the piece shall stand
} lastChange;

// Whose move it is may have been changed since.
bool isLastChangeSeen() {
    return lastChange.game == &game() && lastChange.after.substr(1) == position().substr(1);
}

} // namespace

bool takesPiece(CELL const& cell) {
    return cell.m_stone != STONE_OFF_BOARD && cell.m_available != available_NEVER;
}

wstring namesOf(std::vector<CELL*> const& cells) {
    std::vector<wstring> names;
    for (CELL const* const cell : cells) names.push_back(cell->toString(game().m_notation));
    return listOf(names, CELLS_LISTED);
}

wstring nameOf(STONE side, std::optional<STONE_TYPE> kind) {
    wstring const name = kind ? wstring(nameOf(game(), *kind)) : L"piece";
    return isSide(side) ? mylb::lowerCase(game().getStoneName(side)) + L' ' + name : name;
}

wstring pieceNameOf(CELL const& cell) {
    return isSide(cell.m_stone) ? nameOf(cell.m_stone, cell.m_type) : L"nothing";
}

wstring piecesNamedOn(std::vector<CELL*> const& cells) {
    std::vector<std::pair<wstring, std::vector<CELL*>>> kinds;
    for (CELL* const cell : cells) {
        wstring const name = pieceNameOf(*cell);
        if (kinds.empty() || kinds.back().first != name) kinds.push_back({name, {}});
        kinds.back().second.push_back(cell);
    }
    wstring list;
    for (auto const& [name, own] : kinds) append(list, L"; ", name + L' ' + namesOf(own));
    return list;
}

void put(CELL& cell, STONE side, STONE_TYPE kind) {
    cell.removePiece();
    cell.m_stone = side;
    cell.m_type = kind;
}

void changePosition(std::function<void()> const& change, std::vector<CELL*> const& cells) {
    Pieces const before = piecesOf(board());
    wstring const old = position();
    change();
    if (position() == old && !cells.empty()) lastChange = {&game(), old, old, cells, {}, false};
    if (position() == old) return;
    lastChange = {&game(), old, position(), {}, {}, false};
    for (CELL& cell : board().cells()) {
        Piece const& old = before[cell.m_index];
        if (isSide(cell.m_stone) && (old.stone != cell.m_stone || old.type != cell.m_type))
            lastChange.placed.push_back(&cell);
        if (isSide(old.stone) && cell.isFree()) lastChange.removed.push_back(old);
    }
    show();
}

wstring positionInSetup() { return position(); }

void joinChanges(wstring const& before) {
    if (isLastChangeSeen()) lastChange.before = before;
}

void restorePosition(wstring const& before) {
    setPosition(before);
    lastChange = {};
    show();
}

void letBeMoved() { lastChange.isOpen = true; }
bool mayBeMoved() { return isLastChangeSeen() && lastChange.isOpen && lastChange.placed.size() == 1; }

std::optional<Piece> removedLast() {
    bool const areOnly = isLastChangeSeen() && lastChange.placed.empty() && !lastChange.removed.empty();
    return areOnly ? std::optional(lastChange.removed[0]) : std::nullopt;
}

std::vector<CELL*> placedLast() { return isLastChangeSeen() ? lastChange.placed : std::vector<CELL*>(); }

void setPosition(wstring const& position) {
    board().setBoardTo(STONE_FREE);
    board().loadFromString(position);
    board().m_setupSide = position.starts_with(L'x') ? STONE_X : STONE_O;
}

wstring undoInSetup() {
    if (!isLastChangeSeen())
        return L"Here I can take back only what you have just told me, no clicks. Click the cell again until "
               L"it is right, or type \"cancel\" to have your game back.";
    STONE const side = board().sideToMove();
    bool const isSideOfChange = lastChange.after[0] == position()[0];
    setPosition(std::exchange(lastChange, {}).before);
    if (!isSideOfChange) board().m_setupSide = side;
    show();
    return L"Done. The position is as it was before.";
}

wstring whyUnknown() {
    return L"I don't know which piece you mean, since I see no clicks. Name its cell, as in \"make the one "
           L"on e4 white\" or \"move e4 to e5\".";
}

// "The other one" is like the last; where only one stands, the other has still to come.
static std::vector<CELL*> othersThan(std::vector<CELL*> const& last, std::vector<CELL*> found,
                                     bool areAlike) {
    if (found.size() < 2 && !removedLast()) return {};
    std::erase_if(found, [&](CELL const* cell) {
        return std::ranges::count(last, cell) > 0 ||
               (areAlike && !last.empty() && cell->m_type != last.back()->m_type);
    });
    auto const isOfSide = [&](CELL const* cell) { return cell->m_stone == last.back()->m_stone; };
    if (areAlike && !last.empty() && std::ranges::any_of(found, isOfSide))
        std::erase_if(found, std::not_fn(isOfSide));
    return found;
}

// Those that are meant; of several rooks "the rook" is the one that was put there last.
std::vector<CELL*> standing(NamedPieces const& pieces) {
    std::vector<CELL*> last = placedLast();
    if (pieces.isLast && pieces.cells.empty()) return last;
    std::vector<CELL*> found;
    for (CELL& cell : board().cells())
        if (isSide(cell.m_stone) && pieces.means(cell)) found.push_back(&cell);
    if (pieces.isOther && pieces.cells.empty()) return othersThan(last, found, !pieces.kind);
    if (!pieces.isOne || found.size() < 2) return found;
    std::erase_if(last, [&](CELL const* cell) { return std::ranges::count(found, cell) == 0; });
    return last.size() == 1 ? last : found;
}

wstring whichOf(std::vector<CELL*> const& cells) {
    return L"Which of them? They stand on " + namesOf(cells) + L".";
}

wstring whyNone(NamedPieces const& pieces) {
    if (pieces.cells.size() != 1)
        return L"There is no " + nameOf(pieces.side, pieces.kind) +
               (pieces.cells.empty() ? L" on the board." : L" there.");
    CELL const& cell = *pieces.cells[0];
    wstring const name = namesOf({pieces.cells[0]});
    return isSide(cell.m_stone) ? L"On " + name + L" stands a " + pieceNameOf(cell) + L"."
                                : name + L" is empty.";
}

wstring whyOneKing(STONE side) {
    std::vector<CELL*> kings = standing({.side = side});
    std::erase_if(kings, [](CELL const* cell) { return !isOnlyKing(cell->m_type); });
    return (game().m_gameGroup == group_TAFL
                ? wstring(L"Only the defenders have a king, and just one.")
                : wstring(L"Each side has one king, and no game could begin with more.")) +
           (kings.empty() ? L"" : L" On the board: " + piecesNamedOn(kings) + L".");
}

void carry(CELL& from, CELL& to) {
    put(to, from.m_stone, from.m_type);
    from.removePiece();
}

wstring noPieceOn(CELL const& cell) {
    auto const distance = [&](CELL const* other) {
        return std::abs(other->m_row - cell.m_row) + std::abs(other->m_col - cell.m_col);
    };
    CELL* nearest = nullptr;
    for (CELL& other : board().cells())
        if (takesPiece(other) && (!nearest || distance(&other) < distance(nearest))) nearest = &other;
    return L"No piece can stand there; the nearest cell for one is " + namesOf({nearest}) + L".";
}

wstring putOn(CELL& from, CELL& to) {
    wstring const name = pieceNameOf(from), taken = isSide(to.m_stone) ? pieceNameOf(to) : L"";
    if (&from == &to) return L"The " + name + L" stands on " + namesOf({&to}) + L" already.";
    if (!takesPiece(to)) return noPieceOn(to);
    changePosition([&] { carry(from, to); });
    return L"Done. The " + name + L" stands on " + namesOf({&to}) + L" now" +
           (taken.empty() ? L"." : L", in place of the " + taken + L".");
}

wstring moveAll(std::vector<CELL*> const& from, std::vector<CELL*> const& to) {
    Pieces const before = piecesOf(board());
    changePosition([&] {
        for (CELL* const cell : from) cell->removePiece();
        for (size_t i = 0; i < from.size(); ++i)
            put(*to[i], before[from[i]->m_index].stone, before[from[i]->m_index].type);
    });
    return L"Done. They stand on " + namesOf(to) + L" now.";
}

Pieces piecesAtStart() {
    Sandbox sandbox(game());
    sandbox.base().m_engine.startNewGame();
    return piecesOf(*sandbox.base().m_pBoard);
}

} // namespace chat
