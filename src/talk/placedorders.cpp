#include "talk/carryingout.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/setupboard.h"

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr int MANY = 12; // pieces

struct Placement {
    CELL* cell;
    STONE side;
    STONE_TYPE kind;
};

bool hasOnlyMen() {
    return game().m_minStoneType == game().m_maxStoneType || game().m_maxStoneType == type_KING ||
           game().m_gameGroup == group_TAFL;
}

bool isKing(NamedPieces const& pieces) { return pieces.kind && isOnlyKing(*pieces.kind); }

// "Two kings" may be those of both sides.
bool areTooManyKings(NamedPieces const& pieces) {
    return isKing(pieces) && pieces.count > (pieces.side == STONE_FREE ? 2 : 1);
}

// The side is named, or there already; but kings of chess stand on either side: "kings on e1 and e8".
STONE sideFor(NamedPieces const& pieces, CELL const& cell) {
    if (pieces.side != STONE_FREE) return pieces.side;
    if (isSide(cell.m_stone)) return cell.m_stone;
    return isKing(pieces) && 2 * cell.m_row >= board().rowCount() ? STONE_O : STONE_X;
}

// "On a1 and b1" is each of them, "on the top row" may be one.
std::vector<CELL*> cellsFor(NamedPieces const& pieces, std::vector<Placement> const& taken) {
    STONE const side = pieces.side == STONE_FREE ? STONE_X : pieces.side;
    int const count = std::max(pieces.count, 1);
    if (pieces.cells.empty()) {
        std::vector<CELL*> free;
        for (CELL& cell : board().cells())
            if (cell.isFree() && std::ranges::count(taken, &cell, &Placement::cell) == 0)
                free.push_back(&cell);
        std::vector<CELL*> const stars =
            game().m_gameCode == game_GO ? cellsNamedIn(L"on the star points") : std::vector<CELL*>();
        if (std::ssize(stars) >= count) free = stars; // of a handicap
        return choose(free, count, side, *pieces.kind);
    }
    std::vector<CELL*> cells = pieces.cells;
    int const home = side == STONE_X ? 0 : board().rowCount() - 1;
    int const last = board().rowCount() - 1;
    bool const isBackRow =
        pieces.side != STONE_FREE && int(cells.size()) >= board().m_cols &&
        cells.front()->m_row != cells.back()->m_row &&
        std::ranges::all_of(cells, [&](CELL const* cell) { return cell->m_row % last == 0; });
    std::erase_if(cells, [&](CELL const* cell) {
        return !takesPiece(*cell) || (isBackRow && cell->m_row != home); // "white rooks on the back row"
    });
    if (!pieces.areCalled)
        std::erase_if(cells,
                      [&](CELL* cell) { return std::ranges::count(taken, cell, &Placement::cell) > 0; });
    bool const isColumn = // "our b pawns"
        pieces.kind == type_PAWN && !cells.empty() &&
        std::ranges::all_of(cells, [&](CELL const* cell) { return cell->m_col == cells[0]->m_col; });
    if (isColumn && !pieces.areCalled) return choose(cells, count, side, type_PAWN);
    bool const areAll =
        pieces.areCalled || cells.size() <= 1 || (pieces.count == 0 && (!pieces.isOne || pieces.areAll));
    if (areAll) return cells;
    return choose(cells, count, side, *pieces.kind);
}

// "One rook each", "kings in the corners" are of both sides.
void shareOut(std::vector<NamedPieces>& pieces, bool areOfBoth) {
    for (size_t i = 0, count = pieces.size(); i < count; ++i) {
        bool const areKings = isKing(pieces[i]) && !pieces[i].isOne && !pieces[i].areCalled;
        if (pieces[i].side != STONE_FREE || !(areKings || (areOfBoth && pieces[i].cells.empty()))) continue;
        if (areKings) pieces[i].isOne = true, pieces[i].count = 0;
        pieces[i].side = STONE_X;
        pieces.push_back(pieces[i]);
        pieces.back().side = STONE_O;
    }
}

// What isn't said of a piece is as it was said of the last.
void complete(std::vector<NamedPieces>& pieces, bool areOfBoth) {
    std::vector<CELL*> const last = placedLast();
    std::optional<STONE_TYPE> kind;
    if (hasOnlyMen())
        kind = game().m_minStoneType;
    else if (!last.empty())
        kind = last.back()->m_type; // "and one on h2"
    for (NamedPieces& each : pieces) {
        bool const isOfLast = each.isLast || (!each.kind && each.side == STONE_FREE); // "put one back on b1"
        if (isOfLast && removedLast()) each.side = removedLast()->stone, each.kind = removedLast()->type;
        if (!each.kind && each.side == STONE_FREE && !last.empty() && !areOfBoth)
            each.side = last.back()->m_stone;
        std::vector<CELL*> const kings = isKing(each) ? standing({.kind = each.kind}) : std::vector<CELL*>();
        if (each.isOther && each.side == STONE_FREE && kings.size() == 1)
            each.side = otherSide(kings[0]->m_stone);
        bool const areMen = !each.kind && each.count > 0 && each.cells.empty(); // in chess they are pawns
        if (areMen && (!kind || isOnlyKing(*kind))) kind = game().m_minStoneType;
        each.kind = kind = each.kind ? each.kind : kind;
    }
}

wstring carryOut(Order const& order, std::vector<Placement> const& placements, bool isWhole, bool isChosen,
                 bool isGuess) {
    std::vector<CELL*> cells;
    for (Placement const& placed : placements) cells.push_back(placed.cell);
    auto const putAll = [&] {
        if (isWhole)
            for (CELL& cell : board().cells())
                if (!isOnlyKing(cell.m_type)) cell.removePiece(); // no game without
        for (Placement const& placed : placements) {
            if (isOnlyKing(placed.kind)) // the one that stands elsewhere has moved
                for (CELL& cell : board().cells())
                    if (cell.m_stone == placed.side && cell.m_type == placed.kind) cell.removePiece();
            put(*placed.cell, placed.side, placed.kind);
        }
        if (order.sideToMove != STONE_FREE) board().m_setupSide = order.sideToMove;
    };
    changePosition(putAll, cells);
    if (isChosen) letBeMoved();
    wstring const chosen = cells.size() == 1 ? L" To have it elsewhere, name the cell."
                                             : L" To have one elsewhere, say \"move\" and both cells.";
    bool const hasKing = std::ranges::any_of(placements, isOnlyKing, &Placement::kind);
    auto const others = std::ssize(standing({})) - std::ssize(cells);
    bool const isProblem = !isWhole && cells.size() > 2 && hasKing && others > MANY;
    return (isWhole ? L"Done. Only these are on the board: " : L"Done. New on the board: ") +
           (isChosen ? piecesNamedOn(cells) : namesOf(cells)) + L"." + (isChosen ? chosen : L"") +
           (isGuess ? L" I had to guess the colour; \"undo\" takes that back." : L"") +
           (isProblem ? L" The others still stand there; \"clear\" takes all off." : L"");
}

// "In front of the king"; false: which one isn't clear.
bool setNear(Order const& order, NamedPieces& pieces) {
    pieces.cells = cellsNear(order, pieces.count);
    pieces.areCalled = true;
    if (pieces.cells.empty()) return false;
    std::vector<CELL*> const neighbours = standing(order.named[NEAR][0]);
    if (pieces.side == STONE_FREE && !neighbours.empty()) pieces.side = neighbours[0]->m_stone;
    constexpr size_t BOTH_SIDES = 2;
    size_t const count = order.says(Sense::ALL)            ? BOTH_SIDES
                         : pieces.isOne || !pieces.isNamed ? 1 // "white next to it"
                         : pieces.count > 0                ? pieces.count
                         : order.nearness == Sense::BESIDE ? BOTH_SIDES
                                                           : pieces.cells.size();
    if (count > pieces.cells.size()) return false;
    pieces.cells.resize(count);
    return true;
}

// "The men" alone doesn't say enough, nor does "a rook on the king's row" ask for a king.
bool isVague(NamedPieces const& pieces, Order const& order) {
    bool const areCounted =
        pieces.count > 0 && (pieces.side != STONE_FREE || order.says(Sense::EACH)) &&
        std::ranges::all_of(order.named[MEANT], [](auto const& each) {
            return each.cells.empty(); // "five each", but not "white on g3, then he takes two"
        });
    bool const isClear = pieces.isNamed || pieces.isNew || pieces.isLast || hasOnlyMen() ||
                         order.says(Sense::FILL) || areCounted;
    bool const isOfOthers = // "the middle one" of them
        pieces.isKnown && pieces.isNamed && !pieces.kind && !pieces.areCalled && !pieces.cells.empty();
    if (!isClear || !pieces.cells.empty()) return !isClear || isOfOthers;
    bool const isSaidAgain = std::ranges::any_of(order.named[MEANT], [&](NamedPieces const& each) {
        return isCount(each) || (each.kind == pieces.kind && !each.cells.empty());
    }); // "queen one over", "a bishop ... the bishop on c4"
    bool const isOneMore =
        pieces.isOne && !pieces.isLast && (pieces.isNew || (!pieces.isKnown && !isSaidAgain));
    bool const isCounted = pieces.count > 0 || isOneMore;
    return !isCounted || (isKing(pieces) && !standing(pieces).empty());
}

// The pieces with all that the order says of them elsewhere.
std::vector<NamedPieces> piecesToPut(Order const& order) {
    std::vector<NamedPieces> pieces = order.named[MEANT];
    if (order.says(Sense::FILL) && !pieces.empty() && pieces[0].areAll &&
        pieces[0].cells.empty()) // "the board"
        for (CELL& cell : board().cells()) pieces[0].cells.push_back(&cell);
    if (order.says(Sense::REST) && pieces.size() == 1 && pieces[0].cells.empty()) // "black on the rest"
        for (CELL& cell : board().cells())
            if (cell.isFree()) pieces[0].cells.push_back(&cell);
    if (order.says(Sense::FILL) && pieces.size() == 2 && !pieces[0].kind && pieces[1].cells.empty()) {
        pieces[1].cells = pieces[0].cells; // "fill the top row with pawns"
        pieces.erase(pieces.begin());
    }
    for (NamedPieces& each : pieces)
        if (each.isNew && !each.isOne && each.count == 0 && each.cells.empty())
            each.count = 2;          // "more queens"
    for (NamedPieces& each : pieces) // "put it on e4", "a rook to e8"
        if (each.cells.empty() && !order.named[BECOMES].empty()) {
            each.cells = order.named[BECOMES][0].cells;
            each.areCalled = order.named[BECOMES][0].areCalled;
        }
    return pieces;
}

} // namespace

wstring putPieces(Order const& order) {
    std::vector<NamedPieces> pieces = piecesToPut(order);
    bool const isNear = order.nearness != Sense::UNKNOWN && !pieces.empty() && !pieces.back().areCalled;
    if (isNear && !setNear(order, pieces.back()))
        return L"I don't know which piece you mean there. Name the cell, please.";
    for (NamedPieces const& each : pieces) // "give me one more king"
        if (isKing(each) && each.cells.empty() && (pieces.size() == 1 || !each.isKnown) &&
            (areTooManyKings(each) || !standing(each).empty()))
            return whyOneKing(each.side);
    std::erase_if(pieces, [&](NamedPieces const& each) { return isVague(each, order); });
    complete(pieces, order.says(Sense::EACH));
    shareOut(pieces, order.says(Sense::EACH));
    if (pieces.empty() || std::ranges::any_of(pieces, [](auto const& each) { return !each.kind; })) return {};

    std::vector<Placement> placements;
    std::ranges::stable_partition(pieces, &NamedPieces::areCalled); // the others find a cell beside these
    bool isGuess = false, isChosen = false;
    for (NamedPieces const& each : pieces) {
        if (isKing(each) && each.side != STONE_FREE &&
            (each.count > 1 || (each.cells.size() > 1 && each.areCalled)))
            return whyOneKing(each.side);
        std::vector<CELL*> cells = cellsFor(each, placements);
        std::erase_if(cells, [&](CELL const* cell) {
            return std::ranges::any_of(order.named[SPARED], [&](auto const& spared) {
                return std::ranges::count(spared.cells, cell) > 0;
            });
        });
        if (cells.empty()) return each.cells.empty() ? L"No cell is free for it." : noPieceOn(*each.cells[0]);
        if (!each.areCalled && std::ssize(cells) < each.count) return L"There is no room for so many there.";
        isChosen |= each.cells.empty();
        for (CELL* const cell : cells) {
            isGuess |= each.side == STONE_FREE && !isSide(cell->m_stone);
            placements.push_back({cell, sideFor(each, *cell), *each.kind});
        }
    }
    if (isChosen && order.says(Sense::PURPOSE)) return L"I don't know which cell you mean. Name it, please.";
    // Who names both kings, and more, names the whole position.
    bool const areBothKings = std::ranges::count_if(pieces, isKing) == 2;
    bool const isWhole = !isChosen && (order.says(Sense::ALONE) ||
                                       (areBothKings && (pieces.size() > 2 || order.says(Sense::ONLY))));
    return carryOut(order, placements, isWhole, isChosen, isGuess);
}

// ----- whole positions

// Empties the board for these. Those of no side are White's, or of both.
static wstring putOnly(std::vector<NamedPieces> pieces, bool areOfBoth) {
    std::optional<STONE_TYPE> latest;
    for (NamedPieces const& each : pieces) { // "two kings against one", "kings, three against one"
        latest = each.kind ? each.kind : latest;
        if (areTooManyKings({.side = each.side, .kind = latest, .count = each.count}))
            return whyOneKing(each.side);
    }
    if (areOfBoth)
        for (NamedPieces& each : pieces) each.side = STONE_FREE; // "I want three each"
    for (STONE const side : {STONE_X, STONE_O})                  // nobody plays chess without
        if (game().m_gameCode == game_CHESS && std::ranges::none_of(pieces, [&](NamedPieces const& each) {
                return isKing(each) && (each.side == side || each.side == STONE_FREE);
            }))
            pieces.push_back({.side = side, .kind = type_CHESS_KING, .isNamed = true, .isOne = true});
    bool const areKings =
        hasOnlyMen() && !standing({}).empty() &&
        std::ranges::all_of(standing({}), [](CELL const* cell) { return cell->m_type == type_KING; });
    std::optional<STONE_TYPE> kind = areKings ? type_KING : game().m_minStoneType; // "two each"
    auto const named = std::ranges::find_if(pieces, [](auto const& each) { return each.kind.has_value(); });
    if (named != pieces.end() && hasOnlyMen()) kind = named->kind; // "twelve against twelve kings"
    Pieces const start = piecesAtStart();
    std::vector<Placement> placements;
    board().setBoardTo(STONE_FREE);
    for (NamedPieces const& each : pieces)
        for (STONE const side : {STONE_X, STONE_O}) {
            if (each.kind) kind = each.kind; // "three kings against one"
            bool const isOfBoth = areOfBoth || (each.count == 0 && !each.isNew) || isOnlyKing(*kind);
            if (each.side != side && (each.side != STONE_FREE || !(isOfBoth || side == STONE_X))) continue;
            int const atStart = int(std::ranges::count_if(
                start, [&](Piece const& piece) { return piece.stone == side && piece.type == *kind; }));
            int const count = isOnlyKing(*kind) || (each.count == 0 && each.isOne) ? 1
                              : each.count > 0                                     ? each.count
                                                                                   : atStart;
            std::vector<CELL*> const cells =
                cellsFor({.side = side, .kind = kind, .count = count, .cells = each.cells}, placements);
            if (std::ssize(cells) < count) return {}; // "two men each in the corners"
            for (CELL* const cell : cells) placements.push_back({cell, side, *kind});
        }
    return carryOut({}, placements, true, true, false);
}

// "Black only gets two rooks" says nothing of White's.
static wstring leaveTo(STONE owner, std::vector<NamedPieces> pieces) {
    bool const areThere = std::ranges::all_of(pieces, [](NamedPieces const& each) {
        return std::ssize(standing(each)) >= std::max(each.count, 1);
    });
    if (areThere) return keepPieces(pieces, owner);
    changePosition([&] {
        for (CELL* const cell : standing({.side = owner})) cell->removePiece();
    });
    for (NamedPieces& each : pieces) each.isKnown = false; // "his king" comes anew
    return putPieces({.named = {pieces}});
}

wstring composePosition(Order const& order) {
    std::vector<NamedPieces> pieces = order.named[MEANT], others = order.named[OPPONENTS];
    if (pieces.size() == 2 && !others.empty() && others[0].isLast) { // "a king, and three men against it"
        others = {pieces[0]};
        pieces.erase(pieces.begin());
    }
    pieces.insert(pieces.end(), order.named[BECOMES].begin(),
                  order.named[BECOMES].end()); // "make it 5 against 5"
    for (std::vector<NamedPieces>* const named : {&pieces, &others})
        std::erase_if(*named, [](NamedPieces const& each) { return each.isSide() || each.isLast; });
    auto const isPlace = [](NamedPieces const& each) {
        return !each.isNamed && !each.kind && each.count == 0;
    };
    if (pieces.empty() || (pieces.size() > 1 && std::ranges::any_of(pieces, isPlace))) return {};
    bool const isOfMen = pieces[0].kind == type_KING && order.says(Sense::ONLY) && !order.says(Sense::KEEP) &&
                         pieces[0].count == 0;
    if (isOfMen && standing({.kind = type_KING}).empty()) // they have to become kings
        return changePieces({.named = {{{{.side = pieces[0].side, .areAll = true}}, pieces}}});
    if (!others.empty()) {
        STONE const side = pieces[0].side == STONE_FREE ? STONE_X : pieces[0].side;
        for (NamedPieces& each : pieces) each.side = side;
        for (NamedPieces& each : others) each.side = otherSide(side);
        pieces.insert(pieces.end(), others.begin(), others.end());
        return putOnly(pieces, false);
    }
    bool const areOwned = std::ranges::all_of(
        pieces, [&](NamedPieces const& each) { return each.isOwned && each.side == pieces[0].side; });
    bool const isKept = // "leave only two of the black ones"
        order.says(Sense::KEEP) && pieces.size() == 1 && !pieces[0].kind && pieces[0].side != STONE_FREE;
    if (areOwned || isKept) return leaveTo(pieces[0].side, pieces);
    bool const areCounted = std::ranges::any_of(pieces, [](auto const& each) { return each.count > 0; });
    bool const areThere =
        !areCounted && std::ranges::all_of(pieces, [](auto const& each) { return !standing(each).empty(); });
    if (!areThere && !areCounted && order.says(Sense::KEEP) && pieces[0].isKnown) return whyNone(pieces[0]);
    return areThere ? keepPieces(pieces) : putOnly(pieces, order.says(Sense::EACH));
}

// Where these begin. "One rook" may be any that is gone from there.
static std::vector<CELL*> homesOf(NamedPieces const& pieces, Pieces const& start) {
    std::vector<CELL*> homes;
    for (CELL& cell : board().cells()) {
        Piece const& piece = start[cell.m_index];
        bool const isThere = cell.m_stone == piece.stone && cell.m_type == piece.type;
        bool const isMeant = (!pieces.kind || *pieces.kind == piece.type) &&
                             (pieces.side == STONE_FREE || pieces.side == piece.stone);
        if (isSide(piece.stone) && isMeant && !(pieces.count > 0 && isThere)) homes.push_back(&cell);
    }
    if (pieces.count > 0 && pieces.count < std::ssize(homes)) homes.resize(pieces.count);
    return homes;
}

wstring placeStart(Order const& order) {
    std::vector<NamedPieces> some = order.named[MEANT]; // "the pawns back home"
    bool const areKindsUnclear = std::ranges::any_of(some, [](NamedPieces const& each) {
        return each.count > 0 && (!each.kind || hasOnlyMen()); // "give him one back"
    });
    if (areKindsUnclear) return {};
    std::erase_if(some, [](NamedPieces const& each) {
        return (!each.kind || hasOnlyMen()) && each.side == STONE_FREE;
    });
    bool const areAll = some.empty();
    if (areAll) some.emplace_back();
    Pieces const start = piecesAtStart();
    auto const king = std::ranges::find_if(start, isOnlyKing, &Piece::type);
    if (order.says(Sense::ONLY) && king != start.end())
        some.push_back({.kind = king->type}); // no game without
    std::vector<CELL*> placed, removed;
    changePosition([&] {
        if (areAll || order.says(Sense::ONLY)) board().setBoardTo(STONE_FREE);
        for (NamedPieces const& each : some)
            for (CELL* const cell : homesOf(each, start)) {
                put(*cell, start[cell->m_index].stone, start[cell->m_index].type);
                placed.push_back(cell);
            }
        for (Role const role : {GONE, SPARED})
            for (NamedPieces const& each : order.named[role])
                if (each.kind)
                    for (CELL* const cell : standing(each)) removed.push_back(cell);
        for (CELL* const cell : removed) cell->removePiece();
        if (areAll) board().m_setupSide = STONE_X; // as it begins
        if (order.sideToMove != STONE_FREE) board().m_setupSide = order.sideToMove;
    });
    if (!areAll && placed.empty()) return {}; // no king of checkers does
    std::ranges::sort(placed);
    placed.erase(std::ranges::unique(placed).begin(), placed.end());
    if (!areAll) return L"Done. They stand where they begin: " + namesOf(placed) + L".";
    return L"Done. The pieces stand as a game begins" +
           (removed.empty() ? L"." : L", without those on " + namesOf(removed) + L".") +
           (order.sideToMove == STONE_FREE ? L""
                                           : L" " + game().getStoneName(order.sideToMove) + L" moves first.");
}

} // namespace chat
