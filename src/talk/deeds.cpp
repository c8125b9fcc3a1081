#include "talk/deeds.h"

#include "talk/carryingout.h"
#include "talk/onboard.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"

#include <algorithm>
#include <initializer_list>

using std::wstring;

namespace chat {

namespace {

// An order may name and say no more than its deed heeds.
struct Deed {
    wstring (*carryOut)(Order const&);
    std::initializer_list<Role> roles;
    std::initializer_list<Sense> limits;
};
constexpr Sense LIMITS[]{Sense::HALF,  Sense::FRONT,   Sense::FEWER, Sense::ONLY, Sense::EACH,
                         Sense::OTHER, Sense::TOO_FAR, Sense::STEP,  Sense::NONE, Sense::SAME};

bool heeds(Deed const& deed, Order const& order) {
    for (int role = MEANT; role < ROLES; ++role)
        if (std::ranges::count(deed.roles, role) == 0 &&
            !std::ranges::all_of(order.named[role], &NamedPieces::isSide)) // "against the computer"
            return false;
    return std::ranges::none_of(LIMITS, [&](Sense limit) {
        return order.says(limit) && std::ranges::count(deed.limits, limit) == 0;
    });
}

bool isOfAll(Order const& order) {
    return std::ranges::all_of(order.named[MEANT], [](NamedPieces const& each) {
        return each.areAll && each.side == STONE_FREE && !each.kind && each.cells.empty() && !each.isOne;
    });
}

// "Put the queen on d4" moves her, if there is just one, and "my knights on c3 and f3" both.
bool isOfKnown(Order const& order) {
    if (order.named[MEANT].empty()) return order.nearness != Sense::UNKNOWN; // "no, next to the king"
    if (order.named[MEANT].size() != 1) return false;
    NamedPieces pieces = order.named[MEANT][0];
    size_t const places = order.nearness != Sense::UNKNOWN ? 1 : pieces.cells.size();
    if (!pieces.isKnown || !pieces.kind || places == 0 || (places > 1 && !pieces.areCalled)) return false;
    pieces.cells.clear();
    return standing(pieces).size() == places;
}

// "A rook to e8" comes there; so does "it" after "take the rook off a1".
bool isPut(Order const& order) {
    if (order.says(Sense::MOVE) || order.named[MEANT].empty()) return false;
    NamedPieces const& pieces = order.named[MEANT][0];
    return (pieces.isNew && pieces.cells.empty()) || (pieces.isLast && removedLast());
}

// "Three each", "only kings", "the king against two rooks" is a whole position.
bool composes(Order const& order) {
    auto const& meant = order.named[MEANT];
    auto const isOf = [&](STONE side) {
        return std::ranges::any_of(meant,
                                   [&](auto const& each) { return each.side == side && each.count > 0; });
    };
    bool const hasOnlyMen = game().m_maxStoneType <= type_KING;
    bool const areCalled = std::ranges::any_of(meant, &NamedPieces::areCalled);
    bool const isAgainst = std::ranges::any_of(order.named[OPPONENTS], [&](auto const& each) {
        return !each.isSide() && (!each.isLast || meant.size() == 2); // "a king, and three men against it"
    });
    // "Leave the rooks" alone may only spare them.
    bool const isKept = order.says(Sense::KEEP) && (order.says(Sense::ONLY) || order.says(Sense::REST) ||
                                                    !std::ranges::all_of(meant, &NamedPieces::isKnown));
    if (isAgainst || isKept || (order.says(Sense::NONE) && order.says(Sense::GIVE))) return true;
    bool const isMore = std::ranges::any_of(meant, &NamedPieces::isNew); // "and a king each"
    return !areCalled &&
           (order.says(Sense::ONLY) ||
            (hasOnlyMen && !isMore && (order.says(Sense::EACH) || (isOf(STONE_X) && isOf(STONE_O)))));
}

// "Just one": of what?
bool isOnlyCounted(NamedPieces const& pieces) {
    return pieces.count > 0 && !pieces.kind && pieces.side == STONE_FREE && pieces.cells.empty();
}

Deed deedFor(Order const& order) {
    static Deed const start{placeStart, {MEANT, SPARED, GONE}, {}},
        exchange{exchangePieces, {MEANT, BECOMES}, {}},
        put{putPieces, {MEANT, BECOMES, NEAR, SPARED}, {Sense::EACH, Sense::ONLY}},
        clear{[](Order const&) { return clearBoard(); }, {MEANT}, {Sense::NONE}},
        remove{removePieces, {MEANT, NEAR, SPARED}, {Sense::HALF, Sense::FRONT, Sense::FEWER, Sense::EACH}},
        keepLast{[](Order const&) { return keepPieces({{.isLast = true}}); }, {}, {}},
        compose{composePosition, {MEANT, BECOMES, OPPONENTS}, {Sense::ONLY, Sense::EACH, Sense::NONE}},
        change{changePieces, {MEANT, BECOMES}, {Sense::OTHER}}, unclear{nullptr, {}, {}},
        move{movePieces, {MEANT, BECOMES, NEAR, DENIED}, {Sense::TOO_FAR, Sense::STEP}};
    auto const& becomes = order.named[BECOMES];
    bool const hasPlace = !becomes.empty() && !becomes[0].cells.empty();
    bool const arePlaced =
        std::ranges::any_of(order.named[MEANT], [](auto const& each) { return !each.cells.empty(); });
    bool const isHome = order.says(Sense::HOME) && !order.says(Sense::BEFORE) && !order.says(Sense::SWAP);
    bool const isStart = order.says(Sense::START) || isHome;
    bool const isTurn = isStart && !isHome && !order.named[MEANT].empty() &&
                        std::ranges::all_of(order.named[MEANT], &NamedPieces::isSide);
    if (isTurn) return put;                               // nothing: "start with black"
    if (isStart && order.says(Sense::NONE)) return clear; // "start with nothing"
    if (isStart && !hasPlace && !arePlaced && !order.says(Sense::MAKE) && !order.says(Sense::AGAINST))
        return start;
    // "Swap the queen for a knight", "switch it to black"
    bool const isChange =
        !becomes.empty() && (becomes[0].isNew || (becomes[0].isSide() && !order.says(Sense::MAKE)));
    if (order.says(Sense::SWAP) && !isChange) return exchange;
    if (hasPlace && isPut(order)) return put;
    if (removes(order) && order.says(Sense::REST)) return order.named[MEANT].empty() ? keepLast : compose;
    if (removes(order) && !hasPlace) {
        bool const areAll = isOfAll(order) && order.named[SPARED].empty() && !order.says(Sense::EXCEPT) &&
                            (!order.named[MEANT].empty() || order.says(Sense::ALL));
        return areAll ? clear : remove;
    }
    bool const isOfCount = order.says(Sense::ONLY) && !order.says(Sense::EACH) &&
                           order.named[OPPONENTS].empty() &&
                           (std::ranges::any_of(order.named[MEANT], isOnlyCounted) ||
                            std::ranges::any_of(becomes, isOnlyCounted));
    if (isOfCount) return unclear; // "actually just one"
    if (composes(order)) return compose;
    if (order.says(Sense::CROWN) || order.says(Sense::OTHER) || (!becomes.empty() && !hasPlace))
        return change;
    bool const isMoved =
        hasPlace || order.way != Sense::UNKNOWN || order.says(Sense::MOVE) || isOfKnown(order);
    return isMoved ? move : put;
}

wstring whatIsStrange(wstring const& strange) {
    if (std::ranges::any_of(strange, iswdigit)) return L"This board has no cell " + strange + L".";
    return L"Nobody is " + strange + L" here. The sides are " + game().getStoneName(STONE_X) + L" and " +
           game().getStoneName(STONE_O) + L".";
}

} // namespace

bool removes(Order const& order) {
    return order.says(Sense::REMOVE) || order.says(Sense::OFF) || order.says(Sense::FEWER);
}

std::optional<wstring> carryOut(Order const& order) {
    if (!order.strange.empty()) return whatIsStrange(order.strange);
    Deed const deed = deedFor(order);
    return deed.carryOut && heeds(deed, order) ? std::optional(deed.carryOut(order)) : std::nullopt;
}

} // namespace chat
