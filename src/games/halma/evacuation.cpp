#include "games/halma/evacuation.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

namespace {

constexpr size_t WIDTH = 64;   // ways that are followed at a time
constexpr int MOST_MOVES = 60; // later than any deadline

// What a piece on each cell adds to the work that is left.
using Burdens = std::array<int, HopBoard::MOST_CELLS>;

Burdens burdensOf(HalmaField const& field, STONE side) {
    constexpr int AT_HOME = 10, A_STEP_DEEPER = 10, IN_THE_DOOR = 2;
    HalmaField::Set const& home = field.home[side];
    HalmaField::Set const abroad = field.board.all() - home;
    Burdens burdens{};
    for (int const cell : home) burdens[cell] = AT_HOME + A_STEP_DEEPER * field.board.steps(cell, abroad);
    for (int const cell : abroad)
        if (field.board.steps(cell, home) == 1) burdens[cell] = IN_THE_DOOR;
    return burdens;
}

struct Way {
    HalmaPos position;
    XMove first;
    int burden; // less that at the start
};

struct Step {
    Way const* way;
    XMove move;
    int burden;
};

// The most promising of the ways that are one move longer.
std::vector<Way> extend(std::vector<Way> const& ways, STONE side, Burdens const& burdens) {
    std::vector<Step> steps;
    std::vector<XMove> list(MAX_MOVES);
    for (Way const& way : ways)
        for (XMove const move : std::span(list.data(), way.position.moves(side, list.data())))
            steps.push_back({&way, move, way.burden + burdens[move.to] - burdens[move.from]});
    std::ranges::stable_sort(steps, {}, &Step::burden);

    std::vector<Way> longer;
    for (auto const& [way, move, burden] : steps) {
        Way next{way->position, way->first.to < 0 ? move : way->first, burden};
        next.position.play(side, move);
        auto const isSame = [&](Way const& other) {
            return other.position.pieces[side] == next.position.pieces[side];
        };
        if (std::ranges::none_of(longer, isSame)) longer.push_back(next);
        if (longer.size() == WIDTH) break;
    }
    return longer;
}

} // namespace

std::optional<Evacuation> planEvacuation(HalmaPos const& position, STONE side) {
    Burdens const burdens = burdensOf(*position.field, side);
    std::vector<Way> ways{{position, {}, 0}};
    for (int moves = 1; moves <= MOST_MOVES && !ways.empty(); ++moves) {
        ways = extend(ways, side, burdens);
        for (Way const& way : ways)
            if (way.position.atHome(side).empty()) return Evacuation{way.first, moves};
    }
    return std::nullopt;
}
