// How the computer plays Halma: which moves it looks at, and what a position is worth.
#include "games/halma/halma.h"

#include "games/halma/evacuation.h"

#include <algorithm>
#include <array>
#include <utility>

using enum HalmaField::Option;

void Halma::beforeComputer() {
    constexpr int PATIENCE = 8; // half-moves
    XEngine const& engine = *XEngine::pMe;
    Record& record = m_records[engine.m_sideToMove];
    double const now = worth(position(), engine.m_sideToMove);
    if (!record.worth || now > *record.worth || engine.m_moveNumber < record.moveNumber)
        record = {now, engine.m_moveNumber};
    m_isStalled = engine.m_moveNumber - record.moveNumber >= PATIENCE;
    m_isNewTurn = true;
}

// Where only one's own pieces fill the goal, an enemy that is walled in there keeps both sides from winning.
static int crowding(HalmaPos const& position, STONE side) {
    constexpr int WEIGHT = 500; // more than a step out of the goal costs
    if (position.field->has(FULL_CAMP_WINS) || position.inGoal(side).empty()) return 0;
    HalmaPos::Set beside;
    for (int const cell : position.atHome(otherSide(side)))
        beside = beside | position.field->board.neighbours(cell);
    return WEIGHT * (beside & position.pieces[side]).count();
}

// A search can put a good move off for ever, or be content to block. This looks at the own pieces alone, one
// move ahead, and avoids where the game has been.
XMove Halma::wayOut(STONE side, std::span<XMove const> moves) const {
    constexpr int REPETITION = 150;
    return std::ranges::max(moves, {}, [&](XMove const& move) {
        HalmaPos after = position();
        if (after.play(side, move) == move_WIN) return double(WIN_VALUE);
        auto const repeats =
            std::ranges::count(XEngine::pMe->pastPositions(), PastPosition{after.key(), otherSide(side)});
        return worth(after, side) - crowding(after, side) - double(REPETITION * repeats);
    });
}

// A move that no search would find in time.
std::optional<XMove> Halma::urgentMove(STONE side, std::span<XMove const> moves) const {
    constexpr int RESERVE = 4; // moves, and half as many again as planned: the enemy will get in the way
    if (m_field.deadline && !position().atHome(side).empty()) {
        std::optional<Evacuation> const plan = planEvacuation(position(), side);
        if (plan && plan->moves * 3 / 2 + RESERVE >= position().movesToDeadline()) return plan->first;
    }
    if (m_isStalled && !moves.empty()) return wayOut(side, moves);
    return std::nullopt;
}

// Of some hundred moves, only those that gain most ground have a chance to be followed.
int Halma::getListMoves(GAMEMOVE* list, STONE side) {
    constexpr int SPARE = 8; // the ground isn't all that counts
    auto const loss = [&](XMove const& move) {
        int const *const distance = m_field.distance[side], *const lag = m_field.lag[side];
        return m_distance * (distance[move.to] - distance[move.from]) + lag[move.to] - lag[move.from];
    };
    std::span const moves(s_moves, position().moves(side, s_moves));
    if (std::exchange(m_isNewTurn, false))
        if (std::optional<XMove> const move = urgentMove(side, moves)) return admit(list, std::array{*move});
    size_t const wanted =
        std::min<size_t>(getMaxMovesForSearch(XEngine::pMe->m_searchLevel) + SPARE, moves.size());
    std::ranges::nth_element(moves, moves.begin() + wanted, {}, loss);
    return admit(list, moves.first(wanted));
}

// The last pieces have to walk round the goal to where it has room.
static int detours(HalmaPos const& position, STONE side) {
    constexpr int LONGEST = 64, WEIGHT = 3; // of a squared distance
    HalmaField const& field = *position.field;
    HalmaPos::Set const room = field.goal(side) - position.pieces[side];
    int sum = LONGEST * (position.pieces[side] - field.goal(side) - field.doorstep[side]).count();
    for (int const cell : position.pieces[side] & field.doorstep[side]) {
        int shortest = LONGEST;
        for (int const place : room) shortest = std::min(shortest, field.board.squaredDistance(cell, place));
        sum += shortest;
    }
    return WEIGHT * sum;
}

double Halma::worth(HalmaPos const& position, STONE side) const {
    int const atHome = position.atHome(side).count();
    int const arrived = position.inGoal(side).count() - (m_field.has(FULL_CAMP_WINS) ? atHome : 0);
    return m_arrived * arrived - m_atHome * atHome - m_distance * position.distance[side] -
           position.lag[side] - detours(position, side);
}

double Halma::judge(STONE side, HalmaPos const&, HalmaPos const& after, XMove) {
    return worth(after, side) - worth(after, otherSide(side));
}
