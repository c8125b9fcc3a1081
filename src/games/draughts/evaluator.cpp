#include "games/draughts/evaluator.h"

#include <algorithm>
#include <cstdlib>
#include <span>

namespace draughts {

namespace {

// Widths of the search by depth; the last one holds for all that is deeper.
constexpr int FLYING_BEAM[] = {60, 55, 45, 40, 35, 30, 28, 25, 20, 15, 15, 15, 11, 9, 8, 6, 4};
constexpr int SHORT_BEAM[] = {50, 30, 25, 22, 20, 20, 20, 19, 18, 17, 16, 15, 14, 13, 12, 11, 10};
constexpr int BEAM_10[] = {50, 50, 50, 50, 50, 50, 50, 50, 30, 20, 15, 10, 10, 6, 6, 6, 6, 6, 6, 6, 6, 6, 4};
constexpr int BEAM_80[] = {50, 50, 50, 50, 50, 50, 50, 50, 10, 6, 6, 4, 4, 4, 2};
constexpr int BEAM_12[] = {50, 50, 50, 50, 50, 50, 50, 50, 10, 4, 2};
constexpr int STRAIGHT_BEAM[] = {50, 50, 50, 40, 30, 30, 30, 20, 10, 4, 2};
constexpr int HEXAGON_BEAM = 10;

int widthAt(std::span<int const> widths, int depth) {
    return widths[std::min(size_t(depth), widths.size() - 1)];
}

int phaseOf(int pieces, std::initializer_list<int> limits) {
    return int(std::ranges::count_if(limits, [&](int limit) { return pieces < limit; }));
}

// The board seen from the other side of the columns.
uint64_t mirrored(uint64_t set) {
    set = (set >> 1 & 0x5555555555555555) | (set & 0x5555555555555555) << 1;
    set = (set >> 2 & 0x3333333333333333) | (set & 0x3333333333333333) << 2;
    return (set >> 4 & 0x0F0F0F0F0F0F0F0F) | (set & 0x0F0F0F0F0F0F0F0F) << 4;
}

} // namespace

template<class Position>
Evaluator<Position>::Evaluator(int gameCode, Field<Position::words> const& field)
    : weights(defaultWeights(gameCode))
    , m_field(field)
    , m_family(familyOf(field.rules))
    , m_width(field.cells == 64    ? 8
              : field.cells == 100 ? 10
                                   : 12) {
    int const last = field.cells - 1;
    int const* const men = manValues(gameCode);
    int const* const kings = kingValues(gameCode);

    if (m_family != Family::Hexagonal) {
        for (int cell = 0; cell <= last; ++cell) {
            int const row = cell / m_width, column = cell % m_width;
            m_men[0].add(cell, men ? men[cell] : 0, row + 1);
            m_men[1].add(cell, men ? men[last - cell] : 0, m_width - row);
            m_kings[0].add(cell, kings ? kings[cell] : 0);
            m_kings[1].add(cell, kings ? kings[last - cell] : 0);
            if (column) m_notFirstColumn.add(cell);
            if (column + 1 < m_width) m_notLastColumn.add(cell);
            if (2 * column < m_width) m_leftHalf.add(cell);
        }
        if (field.rules.board == Board::Square10)
            for (auto [side, cell] : {std::pair{0, 19}, {0, 28}, {1, 71}, {1, 80}}) m_pair[side].add(cell);
        return;
    }
    for (int cell = 0; cell <= last; ++cell) {
        int toEdge[6];
        for (int d = 0; d < 6; ++d) {
            toEdge[d] = 0;
            for (int next = cell; (next = field.next[next][d]) >= 0;) ++toEdge[d];
        }
        constexpr int East = 1, West = 4;
        if (field.rules.board == Board::Hexagon61) {
            m_men[0].add(cell, 0, toEdge[West]);
            m_men[1].add(cell, 0, toEdge[East]);
            m_wing.add(cell, cell < 26 ? -1 : cell > 34);
        } else {
            for (auto& sums : m_men) sums.add(cell, 0, *std::ranges::min_element(toEdge));
            if (!field.border.has(cell))
                m_wing.add(cell, (toEdge[West] < toEdge[East]) - (toEdge[West] > toEdge[East]));
        }
    }
}

template<class Position>
int Evaluator<Position>::phase(Position const& position, int side) const {
    int const opponents = position.pieces[1 - side].count();
    int const pieces = opponents + position.pieces[side].count() + position.taken.count();
    switch (m_family) {
    case Family::Small:
        if (m_field.rules.giveAway) return phaseOf(opponents, {10, 8, 5, 3});
        return opponents == 1 ? 4 : phaseOf(pieces, {18, 12, 8, 5});
    case Family::Large: return phaseOf(pieces, {32, 24, 16, 8});
    case Family::Straight: return phaseOf(pieces, {18, 12, 8, 5});
    case Family::Hexagonal: return phaseOf(pieces + position.kings.count(), {18, 12, 6});
    }
    return 0;
}

template<class Position>
int Evaluator<Position>::beam(Position const& position, int depth) const {
    Rules const& rules = m_field.rules;
    switch (m_family) {
    case Family::Small: {
        int const width =
            rules.kings == Kings::Short ? widthAt(SHORT_BEAM, depth) : widthAt(FLYING_BEAM, depth);
        if (Position::hasTowers) return width + 10;
        return width + std::max(0, 12 - (position.pieces[0] | position.pieces[1]).count());
    }
    case Family::Large:
        if (rules.board == Board::Square12) return widthAt(BEAM_12, depth);
        return rules.board == Board::Square10 ? widthAt(BEAM_10, depth) : widthAt(BEAM_80, depth);
    case Family::Straight: return widthAt(STRAIGHT_BEAM, depth);
    case Family::Hexagonal: break;
    }
    return HEXAGON_BEAM;
}

template<class Position>
double Evaluator<Position>::value(Position const& position, int phase, int side) const {
    auto const judge = [&] {
        switch (m_family) {
        case Family::Small: return small(position, phase);
        case Family::Large: return large(position, phase);
        case Family::Straight: return straight(position, phase);
        case Family::Hexagonal: break;
        }
        return hexagonal(position, phase);
    };
    return side ? -judge() : judge();
}

template<class Position>
double Evaluator<Position>::small(Position const& position, int phase) const {
    if constexpr (Position::words > 1) return 0;
    auto const weight = [&](small::Group group) { return weights[group][phase]; };
    Rules const& rules = m_field.rules;
    // Everything here knows even squares; a board of odd ones is looked at in the mirror.
    bool const mirror = rules.squares == Squares::Odd;
    auto const seen = [&](auto const& set) { return mirror ? mirrored(set.words[0]) : set.words[0]; };
    uint64_t const pieces[2] = {seen(position.pieces[0]), seen(position.pieces[1])};
    uint64_t const allKings = seen(position.kings);
    uint64_t const occupied = pieces[0] | pieces[1];
    uint64_t const empty = ~(occupied | seen(position.taken));
    uint64_t const men[2] = {pieces[0] & ~allKings, pieces[1] & ~allKings};
    uint64_t const kings[2] = {pieces[0] & allKings, pieces[1] & allKings};

    auto const [menX, advanceX] = m_men[0].of({{men[0]}});
    auto const [menO, advanceO] = m_men[1].of({{men[1]}});
    int worth = menX - menO;
    if (allKings) worth += m_kings[0].of({{kings[0]}}).value - m_kings[1].of({{kings[1]}}).value;
    double total = (std::popcount(men[0]) - std::popcount(men[1])) * weight(small::Men) +
                   (std::popcount(kings[0]) - std::popcount(kings[1])) * weight(small::Kings) +
                   (advanceX - advanceO) * weight(small::Advance) + worth * weight(small::CellValue);

    if constexpr (Position::hasTowers) {
        for (int side : {0, 1})
            for (int cell : position.pieces[side]) {
                Tower const& tower = position.towers[cell];
                int own = 0, next = int(tower.below) - 1;
                for (; next > 0 && int(tower.colours >> next & 1) == side; --next) ++own;
                bool const weak = !own && next > 0 && !position.kings.has(cell);
                double const value =
                    own * weight(small::TowerHeight) - (weak ? tower.below * weight(small::WeakTower) : 0);
                total += side ? -value : value;
            }
    }

    constexpr uint64_t EVEN_COLUMNS = 0x5555555555555555;
    total += std::popcount(occupied & EVEN_COLUMNS) % 2 ? weight(small::Move) : -weight(small::Move);

    if (!men[0] && !men[1] && !Position::hasTowers && !rules.giveAway) {
        for (int side : {0, 1}) {
            if (std::popcount(kings[1 - side]) != 1) continue;
            int const count = std::popcount(kings[side]);
            int const gain =
                rules.twoMoves
                    ? count == 4 ? fourKingsAgainstOne(kings[side], kings[1 - side], position.secondMove) : 0
                : count == 2 ? twoKingsAgainstOne(kings[side], kings[1 - side])
                : count == 3 && rules.kings == Kings::Flying
                    ? threeKingsAgainstOne(kings[side], kings[1 - side])
                    : 0;
            total += side ? -gain : gain;
        }
    }

    // Neighbours ahead and behind as X sees the board: a set moved one row up or down and one column aside.
    constexpr uint64_t notA = ~uint64_t(0x0101010101010101), notH = ~uint64_t(0x8080808080808080);
    constexpr uint64_t inner = 0x007E7E7E7E7E7E00;
    struct Moved {
        uint64_t upRight, upLeft, downRight, downLeft;
    };
    auto const moved = [&](uint64_t set) {
        return Moved{(set & notH) << 9, (set & notA) << 7, (set & notH) >> 7, (set & notA) >> 9};
    };
    Moved const free = moved(empty);
    int blocks = 0, backed = 0, locked = 0, holes = 0, moveableMen = 0, moveableKings = 0;
    for (int side : {0, 1}) {
        int const sign = side ? -1 : 1;
        Moved const own = moved(pieces[side]), other = moved(pieces[1 - side]);
        uint64_t const lines[2] = {own.upRight & own.downLeft, own.upLeft & own.downRight};
        uint64_t const behind = side ? own.downLeft | own.downRight : own.upLeft | own.upRight;
        uint64_t const enemyAhead = side ? other.upLeft | other.upRight : other.downLeft | other.downRight;
        uint64_t const freeAhead = side ? free.upLeft | free.upRight : free.downLeft | free.downRight;
        for (uint64_t line : lines) {
            blocks += sign * std::popcount(pieces[side] & line);
            holes += sign * std::popcount(empty & inner & line);
        }
        backed += sign * std::popcount(pieces[side] & behind);
        locked += sign * std::popcount(pieces[side] & ~(notA & notH) & enemyAhead);
        moveableMen += sign * std::popcount(men[side] & freeAhead);
        moveableKings += sign * std::popcount(kings[side] & freeAhead);
        uint64_t const firstRow = side ? uint64_t(0xFF) << 56 : 0xFF;
        if (std::popcount(pieces[side] & firstRow) <= 1) total -= sign * weight(small::FirstRow);
    }
    return total + (3 * blocks + backed) * weight(small::Block) + locked * weight(small::Locked) -
           holes * weight(small::Holes) + moveableMen * weight(small::MoveableMen) +
           moveableKings * weight(small::MoveableKings);
}

template<class Position>
double Evaluator<Position>::large(Position const& position, int phase) const {
    auto const weight = [&](large::Group group) { return weights[group][phase]; };
    Cells const empty = m_field.playing - position.pieces[0] - position.pieces[1] - position.taken;
    double total = 0;
    for (int side : {0, 1}) {
        Cells const& pieces = position.pieces[side];
        Cells const kings = pieces & position.kings;
        Cells const men = pieces - kings;
        auto const [menValue, advance] = m_men[side].of(men);
        int const worth = kings.empty() ? menValue : menValue + m_kings[side].of(kings).value;

        // The cells that have one of these pieces to their north-west, north-east and so on.
        Cells const left = pieces & m_notFirstColumn, right = pieces & m_notLastColumn;
        Cells const nw = right.shifted(m_width + 1), ne = left.shifted(m_width - 1);
        Cells const sw = right.shifted(1 - m_width), se = left.shifted(-1 - m_width);
        Cells const falling = nw & se, rising = ne & sw;
        int const tails = (pieces & falling).count() + (pieces & rising).count();
        int const crosses = (pieces & falling & rising).count();
        int const holes = (empty & falling).count() + (empty & rising).count() + (empty & ne & se).count() +
                          (empty & nw & sw).count();
        int const steps = (empty & (side ? sw | se : nw | ne)).count();
        // On 12x12 the men that stand together count instead.
        Cells const linked = men & (nw | ne | sw | se);
        int const isolated = m_width == 12 ? linked.count() : (men - linked).count();
        int const balance = 2 * (pieces & m_leftHalf).count() - pieces.count();
        bool const pair = !m_pair[side].empty() && (m_pair[side] - pieces).empty();

        double const value = worth + men.count() * weight(large::Men) + kings.count() * weight(large::Kings) +
                             advance * weight(large::Advance) - isolated * weight(large::Isolated) +
                             pair * weight(large::Pair) + tails * weight(large::Tails) +
                             crosses * weight(large::Crosses) - holes * weight(large::Holes) +
                             steps * weight(large::Steps) - std::abs(balance) * weight(large::Balance);
        total += side ? -value : value;
    }
    return total;
}

template<class Position>
double Evaluator<Position>::straight(Position const& position, int phase) const {
    Cells const& kings = position.kings;
    Cells const menX = position.pieces[0] - kings, menO = position.pieces[1] - kings;
    return (menX.count() - menO.count()) * weights[other::Men][phase] +
           ((position.pieces[0] & kings).count() - (position.pieces[1] & kings).count()) *
               weights[other::Kings][phase] +
           (m_men[0].of(menX).advance - m_men[1].of(menO).advance) * weights[other::Advance][phase];
}

template<class Position>
double Evaluator<Position>::hexagonal(Position const& position, int phase) const {
    double total = 0;
    for (int side : {0, 1}) {
        Cells const& pieces = position.pieces[side];
        double const value =
            pieces.count() * weights[other::Men][phase] +
            (pieces & position.kings).count() * weights[other::Kings][phase] +
            m_men[side].of(pieces - position.kings).advance * weights[other::Advance][phase] -
            std::abs(m_wing.of(pieces).value) * weights[other::Balance][phase];
        total += side ? -value : value;
    }
    return total;
}

template class Evaluator<Position<1>>;
template class Evaluator<Position<1, true>>;
template class Evaluator<Position<2>>;
template class Evaluator<Position<3>>;

} // namespace draughts
