// What a line tells to do with the pieces of a position that is set up, before anything is done.
#pragma once
#include "talk/namedpieces.h"

#include <array>
#include <set>

namespace chat {

enum Role {
    MEANT,     // those that it is about
    BECOMES,   // "to e4", "a king": where they shall stand, or what they shall be
    NEAR,      // "next to the king"
    SPARED,    // "except the kings"
    OPPONENTS, // "against one"
    DENIED,    // "not on e4"
    GONE,      // "but without the queens"
    INSTEAD,   // "on e3, no, on f2": it takes the place of what was named last
    ROLES
};

struct Order {
    std::array<std::vector<NamedPieces>, ROLES> named{};
    std::set<Sense> said{};
    Sense way = Sense::UNKNOWN, nearness = Sense::UNKNOWN; // "to the left", "behind"
    int steps = 1;
    STONE sideToMove = STONE_FREE;
    std::wstring strange{}; // a colour or a cell that isn't there
    bool isClear = true;    // no word was left that may have meant something

    bool says(Sense sense) const { return said.contains(sense); }
    bool isEmpty() const;
};

std::vector<Order> ordersIn(std::wstring const& line);

} // namespace chat
