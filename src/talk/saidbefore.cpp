#include "talk/saidbefore.h"

#include "talk/deeds.h"
#include "talk/homecells.h"
#include "talk/onboard.h"
#include "talk/setupboard.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace chat {

namespace {

using Orders = std::vector<Order>;

struct {
    BaseGame const* game = nullptr;
    std::wstring position;
    Orders orders;
} last;

// "And the bishops", "give black the same": it says nothing else of what shall be done.
bool isAddition(Order const& order) {
    auto const isVague = [&](Sense sense) {
        bool const isGiven = sense == Sense::PUT || sense == Sense::GIVE;
        return sense == Sense::SAME || sense == Sense::OF || (isGiven && order.says(Sense::SAME));
    };
    return order.named[MEANT].size() == 1 && std::ranges::all_of(order.said, isVague) &&
           std::ranges::all_of(order.named.begin() + 1, order.named.end(), &std::vector<NamedPieces>::empty);
}

// "And for black", "his, too"
bool isForOther(NamedPieces const& wish, Order const& order) {
    return wish.side != STONE_FREE && !wish.kind && wish.count == 0 && wish.cells.empty() && !wish.areAll &&
           order.sideToMove == STONE_FREE && (order.says(Sense::OF) || wish.isNamed);
}

// "And the bishops", after others were removed or changed
bool isMore(NamedPieces const& wish, Orders const& before) {
    bool const isOfStanding = before.size() == 1 && (removes(before[0]) || before[0].says(Sense::MAKE) ||
                                                     before[0].says(Sense::CROWN));
    return isOfStanding && (wish.isKnown || wish.areAll) && (wish.kind || wish.areCalled) &&
           !standing(wish).empty();
}

// "On the right", after "the left edge", is the right edge, and not the whole half.
std::vector<CELL*> mirroredInto(std::vector<CELL*> const& named, std::vector<CELL*> const& before) {
    for (auto const& [rows, columns] : {std::pair(false, true), {true, false}, {true, true}}) {
        std::vector<CELL*> turned;
        for (CELL const* const cell : before)
            turned.push_back(board().cellAt(rows ? board().rowCount() - 1 - cell->m_row : cell->m_row,
                                            columns ? board().m_cols - 1 - cell->m_col : cell->m_col));
        bool const areNamed = std::ranges::all_of(
            turned, [&](CELL const* cell) { return std::ranges::count(named, cell) > 0; });
        if (areNamed && !turned.empty()) return turned;
    }
    return named;
}

// Cells of which nothing is said are those at the other side's end.
void giveTo(STONE side, Order& order) {
    std::vector<CELL*> const opposite = oppositeCells();
    for (std::vector<NamedPieces>& named : order.named)
        for (NamedPieces& pieces : named) {
            STONE const before = std::exchange(pieces.side, side);
            if (before == side || (before == STONE_FREE && side == STONE_X)) continue;
            for (CELL*& cell : pieces.cells)
                if (CELL* const other = opposite[cell->m_index]) cell = other;
        }
}

// The same with the side and the cells that are named now
Orders sameFor(NamedPieces const& wish, Orders orders) {
    for (Order& order : orders) {
        std::vector<NamedPieces>&meant = order.named[MEANT], &becomes = order.named[BECOMES];
        if (wish.side != STONE_FREE) giveTo(wish.side, order);
        if (wish.kind && !meant.empty() && meant[0].kind != wish.kind)
            order.isClear = false; // "the same pawns"
        if (wish.cells.empty() || meant.empty()) continue;
        if (meant.size() > 1) order.isClear = false; // which of them stands there?
        NamedPieces& placed = becomes.empty() || becomes[0].cells.empty() ? meant[0] : becomes[0];
        placed.cells = wish.areCalled ? wish.cells : mirroredInto(wish.cells, placed.cells);
        placed.areCalled = wish.areCalled;
    }
    return orders;
}

// Nothing: it says all itself.
std::optional<Orders> completed(Order const& order, Orders const& before) {
    if (before.empty() || !isAddition(order)) return {};
    NamedPieces wish = order.named[MEANT][0];
    if (order.says(Sense::SAME) || isForOther(wish, order)) return sameFor(wish, before);
    bool const isOneMore = wish.isNew && !wish.kind && wish.side == STONE_FREE && wish.cells.empty();
    if (isOneMore && removes(before[0])) return before; // "another one"
    if (wish.side == STONE_FREE && !before[0].named[MEANT].empty())
        wish.side = before[0].named[MEANT][0].side;
    if (!isMore(wish, before)) return {};
    Order more = before[0];
    more.named[MEANT] = {wish};
    return Orders{more};
}

Orders lastOrders() {
    return last.game == &game() && last.position == positionInSetup() ? last.orders : Orders();
}

} // namespace

// What was told of "it" holds for the pieces that stand there now.
void rememberOrders(Orders const& carriedOut) {
    last = {&game(), positionInSetup(), carriedOut};
    bool const areOfLast = std::ranges::any_of(carriedOut, [](Order const& order) {
        return order.named[MEANT].empty() || std::ranges::any_of(order.named, [](auto const& named) {
                   return std::ranges::any_of(named, &NamedPieces::isLast);
               });
    });
    if (!areOfLast) return;
    if (std::optional<Piece> const gone = removedLast())
        last.orders = {{.named = {{{{.side = gone->stone, .kind = gone->type, .isNamed = true}}}},
                        .said = {Sense::REMOVE}}};
    if (placedLast().empty()) return;
    Order placed;
    std::vector<NamedPieces>& meant = placed.named[MEANT];
    for (CELL* const cell : placedLast()) {
        if (meant.empty() || meant.back().side != cell->m_stone || meant.back().kind != cell->m_type)
            meant.push_back(
                {.side = cell->m_stone, .kind = cell->m_type, .isNamed = true, .areCalled = true});
        meant.back().cells.push_back(cell);
    }
    last.orders = {placed};
}

bool continuesLast(Orders const& orders) {
    return orders.size() == 1 && completed(orders[0], lastOrders()).has_value();
}

Orders withWhatWasSaid(Orders const& orders) {
    Orders whole;
    for (Order const& order : orders) {
        Orders const added = completed(order, whole.empty() ? lastOrders() : whole).value_or(Orders{order});
        whole.insert(whole.end(), added.begin(), added.end());
    }
    return whole;
}

} // namespace chat
