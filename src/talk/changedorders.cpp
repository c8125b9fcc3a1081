#include "core/play/xbase.h"
#include "talk/carryingout.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

wstring take(std::vector<CELL*> const& cells, wstring const& remark = {}) {
    changePosition([&] {
        for (CELL* const cell : cells) cell->removePiece();
    });
    return L"Done. Empty now: " + namesOf(cells) + L"." + remark;
}

} // namespace

// ----- removing

wstring emptyCells(std::vector<CELL*> const& cells) {
    std::vector<CELL*> taken = cells;
    std::erase_if(taken, [](CELL const* cell) { return !isSide(cell->m_stone); });
    return taken.empty() ? namesOf(cells) + (cells.size() == 1 ? L" is" : L" are") + L" empty." : take(taken);
}

wstring keepPieces(std::vector<NamedPieces> const& kept, STONE side) {
    std::vector<CELL*> removed = standing({.side = side});
    std::erase_if(removed, [](CELL const* cell) { return isOnlyKing(cell->m_type); }); // no game without
    for (NamedPieces const& each : kept) {
        std::vector<CELL*> own = standing(each);
        if (each.count > 0 && each.count < std::ssize(own)) own.resize(each.count);
        std::erase_if(removed, [&](CELL const* cell) { return std::ranges::count(own, cell) > 0; });
    }
    return removed.empty() ? L"Nothing else stands on the board." : take(removed);
}

// The farthest from its own end.
static std::vector<CELL*> frontRowOf(STONE side) {
    std::vector<CELL*> row = standing({.side = side});
    if (row.empty()) return row;
    auto const [first, last] = std::ranges::minmax(row, {}, &CELL::m_row);
    int const front = side == STONE_X ? last->m_row : first->m_row;
    std::erase_if(row, [&](CELL const* cell) { return cell->m_row != front; });
    return row;
}

static std::vector<NamedPieces> goneIn(Order const& order) {
    std::vector<NamedPieces> gone;
    for (NamedPieces const& pieces : order.named[MEANT])
        for (STONE const side : {STONE_X, STONE_O}) { // "a knight from each side"
            bool const areOfBoth =
                pieces.side == STONE_FREE && (order.says(Sense::EACH) || order.says(Sense::FRONT));
            if (!areOfBoth && side != STONE_X) continue;
            gone.push_back(pieces);
            if (areOfBoth) gone.back().side = side;
            if (areOfBoth && pieces.isOne) gone.back().count = 1;
            if (order.says(Sense::FRONT)) gone.back().cells = frontRowOf(gone.back().side);
        }
    return gone;
}

// "All my pawns except the middle two" are those of the middle columns.
static void widenToColumns(NamedPieces& spared, std::vector<CELL*> const& own) {
    auto const isOf = [&](CELL const* cell) { return std::ranges::count(own, cell) > 0; };
    if (spared.cells.empty() || std::ranges::any_of(spared.cells, isOf)) return;
    std::vector<CELL*> const named = std::exchange(spared.cells, {});
    for (CELL& cell : board().cells())
        if (std::ranges::count(named, cell.m_col, &CELL::m_col) > 0) spared.cells.push_back(&cell);
}

wstring removePieces(Order const& order) {
    std::vector<NamedPieces> gone = goneIn(order), spared = order.named[SPARED];
    if (order.nearness != Sense::UNKNOWN && gone.size() == 1) {
        gone[0].cells = cellsNear(order);
        std::erase_if(gone[0].cells, [](CELL const* cell) { return cell->isFree(); });
        if (gone[0].cells.empty()) return whyUnknown();
        if (gone[0].isOne) gone[0].cells.resize(1);
    }
    if (spared.empty() && (gone.empty() || order.says(Sense::EXCEPT))) return {};
    bool const isCounted =
        std::ranges::any_of(gone, [](auto const& each) { return each.count > 0 || each.isOne; });
    if (order.says(Sense::FEWER) && !isCounted)
        return gone.empty() || !gone[0].kind ? L"How many for each side? Say it as in \"six each\"." : L"";
    if (gone.empty()) gone.emplace_back();
    if (gone[0].isLast && standing(gone[0]).empty()) return {};
    bool const isAny = std::ranges::any_of(gone, [](NamedPieces const& each) {
        return each.isNew && each.isOne && !each.kind && each.side == STONE_FREE && each.cells.empty();
    });
    if (isAny) return whyUnknown(); // "there's a piece that I want to delete"
    std::vector<CELL*> removed;
    bool areSome = false;
    for (NamedPieces const& pieces : gone) {
        std::vector<CELL*> own = standing(pieces);
        for (NamedPieces& each : spared) {
            widenToColumns(each, own);
            std::vector<CELL*> kept = standing(each);
            std::erase_if(kept, [&](CELL const* cell) { return std::ranges::count(own, cell) == 0; });
            if (each.count > 0 && each.count < int(kept.size())) kept.resize(each.count);
            std::erase_if(own, [&](CELL const* cell) { return std::ranges::count(kept, cell) > 0; });
        }
        int const count = order.says(Sense::HALF) ? int(own.size()) / 2 : pieces.isNew ? 1 : pieces.count;
        bool const isUnclear =
            pieces.isOne && count == 0 && own.size() > 1 && spared.empty() && !pieces.areAll;
        if (isUnclear) return whichOf(own);
        if (count > std::ssize(own) && !own.empty()) return {};
        if (count > 0 && count < int(own.size())) {
            areSome = true;
            std::ranges::stable_sort(own, {}, [](CELL const* cell) { return isOnlyKing(cell->m_type); });
            own.resize(count);
        }
        std::erase_if(own, [&](CELL const* cell) { return std::ranges::count(removed, cell) > 0; });
        removed.insert(removed.end(), own.begin(), own.end());
    }
    if (removed.empty()) return spared.empty() ? whyNone(gone[0]) : L"Nothing else stands on the board.";
    return take(removed, areSome ? L" To lose others instead, say \"undo\" and name their cells." : L"");
}

// ----- moving

// "On the other side of the king": of the one beside which the last piece stands.
static std::vector<CELL*> cellAcross(NamedPieces const& anchor) {
    std::vector<CELL*> const last = placedLast();
    if (last.size() != 1) return {};
    std::vector<CELL*> found = anchor.isLast ? standing({}) : standing(anchor);
    std::erase_if(found, [&](CELL const* cell) {
        bool const isBeside =
            std::abs(cell->m_row - last[0]->m_row) <= 1 && std::abs(cell->m_col - last[0]->m_col) <= 1;
        return !isBeside || cell == last[0] || (anchor.isLast && !isOnlyKing(cell->m_type));
    });
    if (found.size() != 1) return {};
    CELL* const across =
        board().cellAt(2 * found[0]->m_row - last[0]->m_row, 2 * found[0]->m_col - last[0]->m_col);
    return across && takesPiece(*across) ? std::vector{across} : std::vector<CELL*>();
}

std::vector<CELL*> cellsNear(Order const& order, int count) {
    if (order.nearness == Sense::ACROSS)
        return cellAcross(order.named[NEAR].empty() ? NamedPieces{.isLast = true} : order.named[NEAR][0]);
    if (order.named[NEAR].empty()) return {};
    NamedPieces anchor = order.named[NEAR][0];
    std::vector<NamedPieces> const& meant = order.named[MEANT];
    if (!anchor.kind && anchor.cells.empty() && !meant.empty()) anchor.kind = meant[0].kind; // "next to his"
    std::vector<CELL*> found = standing(anchor);
    if (anchor.isLast && anchor.isOne && found.size() > 1) // "a rook, a king, and pawns in front of him"
        std::erase_if(found, [](CELL const* cell) { return !isOnlyKing(cell->m_type); });
    if (anchor.side == STONE_FREE && found.size() > 1 && !meant.empty() && meant[0].side != STONE_FREE)
        std::erase_if(found, [&](CELL const* cell) { return cell->m_stone != meant[0].side; });
    if (found.size() != 1) return {};

    int const ahead = (found[0]->m_stone == STONE_O ? -1 : 1) * (order.nearness == Sense::BEHIND ? -1 : 1);
    int const right = isMirrored(board()) ? -1 : 1;
    std::vector<std::pair<int, int>> steps{{ahead, 0}, {ahead, -1}, {ahead, 1}};
    if (order.nearness == Sense::AHEAD)
        for (int column = 2; column < board().m_cols; ++column)
            steps.insert(steps.end(), {{ahead, -column}, {ahead, column}});
    if (order.nearness == Sense::THERE) steps = {{0, 0}};
    if (order.nearness == Sense::LEFT_OF) steps = {{0, -right}};
    if (order.nearness == Sense::RIGHT_OF) steps = {{0, right}};
    if (order.nearness == Sense::BESIDE || order.nearness == Sense::AROUND)
        steps = {{0, 1},      {0, -1},      {ahead, 1}, {ahead, -1},
                 {-ahead, 1}, {-ahead, -1}, {ahead, 0}, {-ahead, 0}};
    std::vector<CELL*> cells;
    for (auto const& [rows, columns] : steps)
        if (CELL* const cell = board().cellAt(found[0]->m_row + rows, found[0]->m_col + columns);
            cell && takesPiece(*cell) && (std::abs(columns) <= 1 || std::ssize(cells) < count))
            cells.push_back(cell);
    std::ranges::stable_sort(cells, {}, [](CELL const* cell) { return !cell->isFree(); });
    return cells;
}

// As the person sees the board; forward is away from the side's own end.
static wstring shift(std::vector<CELL*> const& cells, Order const& order) {
    int const steps = order.says(Sense::TOO_FAR) ? -order.steps : order.steps;
    int const up = board().rowsFromTop() ? -steps : steps, right = isMirrored(board()) ? -steps : steps;
    auto const rowsFor = [&](STONE side) {
        int const forward = side == STONE_O ? -steps : steps;
        return order.way == Sense::UP         ? up
               : order.way == Sense::DOWN     ? -up
               : order.way == Sense::FORWARD  ? forward
               : order.way == Sense::BACKWARD ? -forward
                                              : 0;
    };
    int const columns = order.way == Sense::RIGHT ? right : order.way == Sense::LEFT ? -right : 0;
    std::vector<CELL*> targets;
    for (CELL const* const cell : cells) {
        CELL* const to = board().cellAt(cell->m_row + rowsFor(cell->m_stone), cell->m_col + columns);
        if (!to || !takesPiece(*to)) return L"No piece can stand there, so nothing has moved.";
        targets.push_back(to);
    }
    return cells.size() == 1 ? putOn(*cells[0], *targets[0]) : moveAll(cells, targets);
}

// "The knight on f3", "a pawn on e4": the only one that could come from there, or is much nearer.
static std::vector<CELL*> likeliest(std::vector<CELL*> from, CELL const& to) {
    auto const columns = [&](CELL const* cell) { return std::abs(cell->m_col - to.m_col); };
    auto const rows = [&](CELL const* cell) { return std::abs(cell->m_row - to.m_row); };
    std::vector<CELL*> able = from;
    std::erase_if(able, [&](CELL const* cell) {
        return cell->m_type == type_PAWN     ? columns(cell) > 0
               : cell->m_type == type_KNIGHT ? rows(cell) * columns(cell) != 2
               : cell->m_type == type_BISHOP ? (rows(cell) + columns(cell)) % 2 > 0
                                             : rows(cell) + columns(cell) > 2;
    });
    return able.size() == 1 ? able : from;
}

wstring movePieces(Order const& order) {
    std::vector<NamedPieces> const& meant = order.named[MEANT];
    NamedPieces moved = meant.empty() ? NamedPieces{.isLast = true} : meant[0];
    std::vector<CELL*> to = order.nearness != Sense::UNKNOWN ? cellsNear(order)
                            : order.named[BECOMES].empty()   ? std::vector<CELL*>()
                                                             : order.named[BECOMES][0].cells;
    bool const isStep = to.empty() && order.way != Sense::UNKNOWN;
    if (to.empty() && !isStep) std::swap(to, moved.cells); // "put the queen on d4"
    if (to.empty() && !isStep) return {};
    bool const isAnywhere = moved.cells.empty();
    if (isAnywhere && !order.named[DENIED].empty()) moved.cells = order.named[DENIED][0].cells;
    if (isAnywhere && moved.kind && standing(moved).empty()) moved.cells.clear(); // "on g8, not on h8"
    std::vector<CELL*> from = standing(moved);
    if (moved.isOne && to.size() == 1) from = likeliest(from, *to[0]);
    bool const isMissing = from.empty() && isAnywhere && moved.kind && !to.empty();
    if (isMissing && !order.says(Sense::MOVE)) { // "the king should be on g8"
        moved.cells = to, moved.areCalled = to.size() == 1;
        return putPieces({.named = {{{moved}}}});
    }
    if (from.empty()) return moved.isLast ? whyUnknown() : whyNone(moved);
    if (isStep && (!moved.isOne || from.size() == 1)) return shift(from, order);
    if (from.size() > 1 && from.size() == to.size()) return moveAll(from, to);
    bool const isAny = moved.isNew || (moved.isLast && moved.count == 1); // "one of them"
    if (from.size() > 1 && !isAny) return whichOf(from);
    if (isStep) return shift({from[0]}, order);
    std::vector<CELL*> const chosen = to.size() == 1 || order.nearness != Sense::UNKNOWN
                                          ? to
                                          : choose(to, 1, from[0]->m_stone, from[0]->m_type);
    return chosen.empty() ? L"No piece can stand there." : putOn(*from[0], *chosen[0]);
}

// ----- exchanging

wstring exchangePieces(Order const& order) {
    std::vector<NamedPieces> pieces = order.named[MEANT];
    pieces.insert(pieces.end(), order.named[BECOMES].begin(), order.named[BECOMES].end());
    bool const areSides = std::ranges::none_of(pieces, [](NamedPieces const& each) {
        return each.kind || each.count > 0 || !each.cells.empty() ||
               (each.isLast && standing(each).size() == 2);
    });
    if (areSides) return swapPieces();
    std::vector<CELL*> cells;
    for (NamedPieces const& each : pieces) {
        std::vector<CELL*> const own = standing(each);
        for (CELL* const cell : each.areCalled ? each.cells : std::vector<CELL*>())
            if (!isSide(cell->m_stone)) return whyNone({.cells = {cell}});
        if (own.empty()) return whyNone(each);
        cells.insert(cells.end(), own.begin(), own.end());
    }
    if (cells.size() == 2) {
        changePosition([&] {
            std::swap(cells[0]->m_stone, cells[1]->m_stone);
            std::swap(cells[0]->m_type, cells[1]->m_type);
        });
        return L"Done. They have changed places.";
    }
    if (pieces.size() != 2 || !pieces[0].kind || !pieces[1].kind)
        return L"Name both cells, please, as in \"swap e4 and e5\".";
    changePosition([&] { // "the king and the queen" may be those of both sides
        for (CELL* const cell : cells)
            cell->m_type = cell->m_type == *pieces[0].kind ? *pieces[1].kind : *pieces[0].kind;
    });
    return L"Done. They have changed places.";
}

// ----- changing

static std::optional<STONE_TYPE> promotionOf(STONE_TYPE kind) {
    if (game().m_gameCode == game_SHOGI)
        return pieceCalled(game(), L"promoted " + wstring(nameOf(game(), kind)));
    return pieceCalled(game(), game().m_gameCode == game_CHESS ? L"queen" : L"king");
}

wstring changePieces(Order const& order) {
    NamedPieces wish = order.named[BECOMES].empty() ? NamedPieces() : order.named[BECOMES][0];
    NamedPieces const meant =
        order.named[MEANT].empty() ? NamedPieces{.isLast = true} : order.named[MEANT][0];
    std::vector<CELL*> changed = standing(meant);
    if (order.says(Sense::CROWN) && !changed.empty()) wish.kind = promotionOf(changed[0]->m_type);
    bool const isMan =
        order.says(Sense::MAKE) && wish.isNamed && !wish.kind && wish.side == STONE_FREE; // "ordinary ones"
    if (isMan) wish.kind = XBase::me()->m_pGame->m_minStoneType;
    if (wish.side == STONE_FREE && !wish.kind && !order.says(Sense::OTHER)) return {};
    if (changed.empty()) return meant.isLast ? whyUnknown() : whyNone(meant);
    if (wish.count > 1 && changed.size() % wish.count > 0) return {}; // "8 queens instead of the pawns"
    if (meant.isOne && !meant.kind && meant.cells.empty() && changed.size() > 2) return whyUnknown();
    if (order.says(Sense::OTHER) && wish.side == STONE_FREE) wish.side = otherSide(changed[0]->m_stone);
    if (wish.kind && changed.size() > 1) // a king stays what he is
        std::erase_if(changed, [](CELL const* cell) { return isOnlyKing(cell->m_type); });
    if (changed.empty()) return L"A king stays what he is: no game could begin without him.";
    std::erase_if(changed, [&](CELL const* cell) {
        return (wish.side == STONE_FREE || cell->m_stone == wish.side) &&
               (!wish.kind || cell->m_type == *wish.kind);
    });
    if (changed.empty()) return L"That is so already.";
    STONE const side = wish.side == STONE_FREE ? changed[0]->m_stone : wish.side;
    bool const isSecondKing = changed.size() == 1 && isOnlyKing(changed[0]->m_type) &&
                              !standing({.side = side, .kind = changed[0]->m_type}).empty();
    if (isSecondKing && changed[0]->m_stone != side) return whyOneKing(side);
    bool const areKings = wish.kind && isOnlyKing(*wish.kind);
    if (areKings && (changed.size() > 1 || !standing({.side = side, .kind = wish.kind}).empty()))
        return whyOneKing(side);
    if (meant.count > 0 && meant.count < std::ssize(changed)) changed.resize(meant.count);
    if (changed.size() > 1 && (meant.isOne || (meant.isLast && wish.isOne))) return whichOf(changed);
    changePosition([&] {
        for (CELL* const cell : changed) {
            if (wish.side != STONE_FREE) cell->m_stone = wish.side;
            if (wish.kind) cell->m_type = *wish.kind;
        }
    });
    return changed.size() == 1
               ? L"Done. On " + namesOf(changed) + L" stands a " + pieceNameOf(*changed[0]) + L" now."
               : L"Done. Changed: " + namesOf(changed) + L".";
}

} // namespace chat
