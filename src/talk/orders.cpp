#include "talk/orders.h"

#include "talk/onboard.h"
#include "talk/setupboard.h"

#include <algorithm>
#include <utility>

namespace chat {

namespace {

// "In my book is a white king" tells nothing of others.
bool isSaidOf(Order const& order) { return !std::ranges::all_of(order.named[MEANT], &NamedPieces::isSide); }

// Where the cells have numbers; otherwise 0.
int numberOf(CELL const& cell) { return QString::fromStdWString(cell.toString(game().m_notation)).toInt(); }

Role roleAfter(Sense word, Role role, Order const& order) {
    bool const isChange = order.says(Sense::SWAP) || order.says(Sense::MAKE);
    if (isNearness(word)) return NEAR;
    if (isAction(word) && !(word == Sense::KEEP && order.says(Sense::REMOVE))) return MEANT;
    switch (word) {
    case Sense::TO: return BECOMES;
    case Sense::BE: return isSaidOf(order) ? BECOMES : role;
    case Sense::NO: return GONE;
    case Sense::ONLY: return role == GONE ? MEANT : role; // "no knights, just the rooks"
    case Sense::WITH:
    case Sense::OF: return isChange ? BECOMES : role;
    case Sense::KEEP:
    case Sense::EXCEPT: return role == DENIED ? MEANT : SPARED; // "not g5 but g4"
    case Sense::AGAINST: return OPPONENTS;
    case Sense::NOT: return order.says(Sense::REMOVE) && role == MEANT ? SPARED : DENIED;
    case Sense::OOPS: return order.named[MEANT].empty() ? MEANT : INSTEAD;
    case Sense::AND:
    case Sense::STOP: return role == NEAR || role == DENIED ? MEANT : role;
    default: return role;
    }
}

// "Take the rook off a1 and put it on d1" is two orders; "the kings stand wrong, swap them" is one, and so is
// "remove all, but keep the kings".
bool beginsOrder(std::vector<Part> const& parts, size_t at, Order const& order) {
    Sense const word = parts[at].sense;
    if (!isAction(word) || order.isEmpty() || at == 0 || !isLink(parts[at - 1].sense)) return false;
    bool const isOfSame =
        at + 1 == parts.size() || parts[at + 1].pieces.isLast || parts[at + 1].sense == Sense::REST;
    bool const hasAction = std::ranges::any_of(order.said, isAction);
    if (word == Sense::KEEP && order.says(Sense::REMOVE)) return false;
    if (word == Sense::SWAP && order.says(Sense::MAKE))
        return !isOfSame; // "make the white ones black, and the other way round"
    return !isOfSame || (hasAction && !order.says(Sense::KEEP) && !order.says(word));
}

// "A man on e3, no, on f2", "rooks on a1 and b1, sorry, c1"
void correct(NamedPieces& last, NamedPieces const& wish) {
    if (wish.side != STONE_FREE) last.side = wish.side;
    if (wish.kind) last.kind = wish.kind;
    if (wish.count > 0) last.count = wish.count;
    if (wish.cells.empty()) return;
    last.cells.resize(std::max(last.cells.size(), wish.cells.size()) - wish.cells.size());
    last.cells.insert(last.cells.end(), wish.cells.begin(), wish.cells.end());
    last.areCalled = wish.areCalled;
}

bool isAll(NamedPieces const& pieces) {
    return pieces.areAll && pieces.side == STONE_FREE && !pieces.kind && pieces.cells.empty();
}

// "Pawns off, all of them", "a rook, a white one", "a king, black, in the middle", "a bishop, it's on g7":
// what names no kind tells more of the last pieces.
bool completes(NamedPieces& last, NamedPieces const& more) {
    if (isCount(more) && last.kind && last.count == 0 && last.cells.empty()) { // "kings, one each"
        last.count = more.count;
        return true;
    }
    bool const isOther = more.kind || more.count > 1 || last.isSide() ||
                         (more.isNamed && !isAll(more) && last.side != STONE_FREE);
    bool const isOfOther = last.side != STONE_FREE && more.side != last.side;
    bool const isElsewhere = !more.cells.empty() && (last.areCalled || !last.kind || isOfOther);
    if (!more.isLast && (isOther || isElsewhere)) return false;
    bool const isOnlyPlace = last.areCalled && !last.isNamed && last.side == STONE_FREE;
    last.isLast |= isOnlyPlace && more.isLast && !more.cells.empty(); // "e4, move it there"
    if (!more.cells.empty() && !last.areCalled) last.cells = more.cells, last.areCalled = more.areCalled;
    last.areAll |= isAll(more) && !more.isLast;
    if (more.side != STONE_FREE) last.side = isOfOther ? STONE_FREE : more.side; // "white and black"
    return true;
}

void add(Order& order, Role& role, NamedPieces pieces) {
    std::vector<NamedPieces>& meant = order.named[MEANT];
    std::vector<NamedPieces>& latest = order.named[BECOMES].empty() ? meant : order.named[BECOMES];
    if (role == INSTEAD && !latest.empty()) return correct(latest.back(), pieces);
    if (role == INSTEAD) role = MEANT;
    if (isCount(pieces) && order.way != Sense::UNKNOWN) { // "up two"
        order.steps = pieces.count;
        return;
    }
    bool const isMore = role == MEANT && !meant.empty();
    if (isMore && meant.back().isLast && pieces.isNamed && order.said.empty())
        order.isClear = false; // "one of them a king"
    if (isMore && (pieces.isLast || !order.says(Sense::MAKE)) && completes(meant.back(), pieces)) return;
    bool const isPlace =
        role == NEAR && pieces.areCalled && !meant.empty() && (pieces.isLast || standing(pieces).empty());
    if (isPlace) { // "next to him on e8", "in front of the king, f2 and g2"
        order.nearness = Sense::UNKNOWN;
        meant.back().cells = pieces.cells, meant.back().areCalled = true;
        return;
    }
    if (pieces.isLast && role == MEANT && !pieces.cells.empty()) { // "put it on e4"
        order.named[BECOMES].push_back(
            {.cells = std::exchange(pieces.cells, {}), .areCalled = pieces.areCalled});
    }
    if (role == MEANT && order.says(Sense::MAKE) && !meant.empty()) role = BECOMES; // "make it a king"
    order.named[role].push_back(pieces);
}

void note(Order& order, Part const& part) {
    if (!isLink(part.sense)) order.said.insert(part.sense);
    if (part.text == "clear" || part.text == "wipe")
        order.said.insert(Sense::ALL); // alone it means everything
    if (part.sense == Sense::ALONE) order.said.insert(Sense::ONLY);
    if (part.sense == Sense::BESIDE && part.text.contains(" side"))
        order.said.insert(Sense::ALL); // "on each side of the king"
    if (isNearness(part.sense)) order.nearness = part.sense;
    if (part.sense == Sense::STRANGE) order.strange = part.text.toStdWString();
    if (!isWay(part.sense)) return;
    order.way = part.sense;
    for (std::vector<NamedPieces>& pieces : order.named) // "two to the left"
        if (!pieces.empty() && isCount(pieces.back())) {
            order.steps = std::exchange(pieces.back().count, 0);
            if (!pieces.back().areAll) pieces.pop_back(); // "everything one up"
        }
}

// "White pawns from a2 to h2", "black on 1 to 12" stand on all of these.
void readRange(Order& order) {
    std::vector<NamedPieces>&meant = order.named[MEANT], &becomes = order.named[BECOMES];
    bool const areMeant = // but "his from a8 to d8" is a way
        meant.size() == 1 && (meant[0].kind || (meant[0].side != STONE_FREE && !meant[0].isKnown));
    bool const isRange = areMeant && becomes.size() == 1 && !meant[0].isOne && meant[0].cells.size() == 1 &&
                         becomes[0].cells.size() == 1;
    // "Delete a2 to h2", but "take a2 to a4"
    bool const isEither = order.says(Sense::REMOVE) && !becomes.empty() && !areMeant;
    if (isEither && !meant.empty() && meant[0].areCalled) order.isClear = false;
    if (!isRange || order.says(Sense::MOVE)) return;
    CELL const &first = *meant[0].cells[0], &last = *becomes[0].cells[0];
    auto const isBetween = [&](CELL const& cell, auto place) {
        return std::min(place(first), place(last)) <= place(cell) &&
               place(cell) <= std::max(place(first), place(last));
    };
    std::vector<CELL*> cells;
    for (CELL& cell : board().cells()) {
        bool const isIn = numberOf(first) > 0
                              ? isBetween(cell, numberOf)
                              : isBetween(cell, [](CELL const& each) { return each.m_row; }) &&
                                    isBetween(cell, [](CELL const& each) { return each.m_col; });
        if (isIn && takesPiece(cell)) cells.push_back(&cell);
    }
    meant[0].cells = cells;
    becomes.clear();
}

// "No, white", "e5, not e4", "I meant a rook": what was put there last shall be so.
void refer(Order& order) {
    std::vector<NamedPieces>&meant = order.named[MEANT], &denied = order.named[DENIED];
    bool const isMade = order.says(Sense::MAKE) ||
                        (order.says(Sense::BE) && meant.size() == 1 && meant[0].side != STONE_FREE);
    if (isMade && meant.size() == 1 && meant[0].areCalled && !meant[0].isNamed &&
        order.named[BECOMES].empty()) {
        order.named[BECOMES] = meant; // "make e4 white"
        order.named[BECOMES][0].cells.clear();
        meant = {{.cells = meant[0].cells, .areCalled = true}};
    }
    bool const isCell = order.said.empty() && meant.size() == 1 && meant[0].areCalled && !meant[0].isNamed &&
                        !meant[0].isLast;
    bool const isMove = isCell && meant[0].cells.size() == 2 && isSide(meant[0].cells[0]->m_stone) &&
                        meant[0].cells[1]->isFree();
    if (isMove) { // "d2 d4"
        order.named[BECOMES] = {{.cells = {meant[0].cells[1]}, .areCalled = true}};
        meant[0].cells.pop_back();
        return;
    }
    if (isCell && !mayBeMoved()) meant[0].isNew = true; // "h2" after "a pawn on g2"
    bool const isCorrection = order.says(Sense::OOPS) || order.says(Sense::NOT) || (isCell && mayBeMoved());
    if (!isCorrection || meant.size() != 1 || !order.named[BECOMES].empty()) return;
    NamedPieces const& wish = meant[0];
    bool const isInstead =
        wish.cells.empty() && !denied.empty() && denied[0].isNamed; // "a rook instead of the queen"
    if (std::ranges::any_of(order.said, isAction) && !isInstead) return;
    if (isInstead && wish.count > 1 && denied[0].isOne) // two can't take the place of one
        order.isClear = false;
    bool const isWhole = (wish.kind && !wish.cells.empty()) || (wish.kind && wish.isKnown) || wish.isLast;
    if (isWhole || order.way != Sense::UNKNOWN) return;
    order.named[BECOMES] = std::exchange(meant, {});
    bool const isNamed = !denied.empty() && (denied[0].kind || !denied[0].cells.empty());
    meant = {isNamed ? denied[0] : NamedPieces{.isLast = true}};
    denied.clear();
}

// "Two rooks for white, and no queen": put the rooks, and then remove the queen.
void separateGone(std::vector<Order>& orders, size_t at) {
    Order gone{.said = orders[at].said, .isClear = orders[at].isClear};
    std::swap(gone.named[SPARED], orders[at].named[SPARED]);
    gone.said.insert(Sense::REMOVE);
    gone.said.erase(Sense::ONLY);
    gone.named[MEANT] = std::exchange(orders[at].named[GONE], {});
    if (at > 0 && gone.named[MEANT][0].isLast) return; // "she doesn't need it"
    if (orders[at].named[MEANT].empty())
        orders[at] = gone;
    else
        orders.insert(orders.begin() + at + 1, gone);
}

// "White to black and black to white"
bool areReverse(Order const& a, Order const& b) {
    auto const sideOf = [](std::vector<NamedPieces> const& pieces) {
        return pieces.empty() ? STONE_FREE : pieces[0].side;
    };
    STONE const from = sideOf(a.named[MEANT]), to = sideOf(a.named[BECOMES]);
    return from != to && isSide(from) && sideOf(b.named[MEANT]) == to && sideOf(b.named[BECOMES]) == from;
}

void read(std::vector<Order>& orders, Role& role, Part const& part, STONE sideBefore) {
    // "A king on g1 and pawns in front of him": first the king.
    if (isNearness(part.sense) && orders.back().named[MEANT].size() > 1 && !orders.back().says(Sense::SWAP)) {
        Order next = orders.back();
        next.named[MEANT] = {next.named[MEANT].back()};
        orders.back().named[MEANT].pop_back();
        orders.push_back(next);
    }
    bool const isWhole = part.pieces.areCalled && part.pieces.side != STONE_FREE; // "e4 white, d4 black"
    bool const isOther = role == BECOMES && (part.pieces.isNamed || part.pieces.isSide() || isWhole) &&
                         !orders.back().named[BECOMES].empty();
    if (isOther) { // "the king should be on g1 and the rook on f1"
        orders.push_back({.said = orders.back().said});
        role = MEANT;
    }
    bool const isAgain = part.sense == Sense::SAME && !orders.back().named[MEANT].empty() &&
                         !orders.back().named[MEANT][0].isSide();
    if (isAgain) { // "a white rook on a1, the same for black"
        orders.emplace_back();
        role = MEANT;
    }
    Order& order = orders.back();
    if (part.sense == Sense::PIECE) return add(order, role, part.pieces);
    if (part.sense == Sense::TURN) order.sideToMove = sideBefore;
    role = roleAfter(part.sense, role, order);
    note(order, part);
}

bool clearsAll(Order const& order) {
    std::vector<NamedPieces> const& meant = order.named[MEANT];
    return order.says(Sense::REMOVE) && std::ranges::all_of(meant, isAll) &&
           (order.says(Sense::ALL) || !meant.empty());
}

} // namespace

bool Order::isEmpty() const {
    return std::ranges::all_of(named, &std::vector<NamedPieces>::empty) && said.empty();
}

std::vector<Order> ordersIn(std::wstring const& line) {
    std::vector<Part> const parts = partsOf(tokensOf(line));
    std::vector<Order> orders(1);
    Role role = MEANT;
    bool isReason = false, isClear = true, isMeant = false; // since the last stop
    std::vector<Order> before = orders;                     // it
    auto const endClause = [&] {
        if (isMeant) orders.back().isClear &= isClear;
        isClear = true, isMeant = false, isReason = false;
        before = orders;
    };
    for (size_t i = 0; i < parts.size(); ++i) {
        Part const& part = parts[i];
        if (part.sense == Sense::STOP) endClause();
        bool const isNext =
            i > 0 && isLink(parts[i - 1].sense) && part.sense == Sense::PIECE && !part.pieces.isLast;
        if (isNext && clearsAll(orders.back())) { // "clear the board, white king c6"
            orders.emplace_back();
            role = MEANT;
        }
        if (isAction(part.sense) && i > 0 && isLink(parts[i - 1].sense)) isReason = false;
        if (part.sense == Sense::PURPOSE) orders.back().said.insert(part.sense);
        if (part.sense == Sense::CANNOT &&
            !isReason) { // "a pawn can't stand there": no word of it is an order
            orders = before;
            isClear = true, isMeant = false, isReason = true;
        }
        isReason |= part.sense == Sense::REASON || part.sense == Sense::PURPOSE;
        if (isReason) continue;
        if (beginsOrder(parts, i, orders.back())) {
            endClause();
            orders.emplace_back();
            role = MEANT;
        }
        isMeant |= isAction(part.sense) || isWay(part.sense) || part.sense == Sense::OFF ||
                   (part.sense == Sense::PIECE && !part.pieces.isSide() && !part.pieces.isLast);
        isClear &= part.sense != Sense::UNKNOWN;
        read(orders, role, part, i > 0 ? parts[i - 1].pieces.side : STONE_FREE);
    }
    endClause();
    for (size_t i = 0; i < orders.size(); ++i) {
        readRange(orders[i]);
        refer(orders[i]);
        if (!orders[i].named[GONE].empty() && !orders[i].says(Sense::START)) separateGone(orders, i);
    }
    std::erase_if(orders, &Order::isEmpty);
    // "Put a king on e1 and remove the others", but alone it doesn't say which ones stay.
    if (!orders.empty() && orders[0].says(Sense::REST) && orders[0].named[MEANT].empty())
        orders[0].isClear = false;
    if (size_t const count = orders.size(); count > 1 && areReverse(orders[count - 2], orders[count - 1]))
        orders = {{.said = {Sense::SWAP}}};
    return orders;
}

} // namespace chat
