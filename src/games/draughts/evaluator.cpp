#include "games/draughts/evaluator.h"

#include "core/search/beam.h"
#include "core/sets/board64.h"
#include "games/draughts/endings.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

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
constexpr int TOWER_MOVES = 10; // more at every depth
constexpr int FEW_PIECES = 12;  // on 8x8 each piece less widens the search by a move

constexpr int PAIR[] = {19, 28}; // of X on 10x10
constexpr uint64_t EVEN_COLUMNS = 0x5555555555555555;
constexpr uint64_t SIDE_COLUMNS = nuvik::FIRST_COLUMN | nuvik::LAST_COLUMN;

// Each limit that the pieces have fallen below is a phase.
int phaseOf(int pieces, std::initializer_list<int> limits) {
    return int(std::ranges::count_if(limits, [&](int limit) { return pieces < limit; }));
}

// The board seen from the other side of the columns.
uint64_t mirrored(uint64_t set) {
    set = (set >> 1 & EVEN_COLUMNS) | (set & EVEN_COLUMNS) << 1;
    set = (set >> 2 & 0x3333333333333333) | (set & 0x3333333333333333) << 2;
    return (set >> 4 & 0x0F0F0F0F0F0F0F0F) | (set & 0x0F0F0F0F0F0F0F0F) << 4;
}

// The cells of 8x8 that lie between two of the pieces on a diagonal: a set for each of the two ways it runs.
std::array<uint64_t, 2> between(uint64_t pieces) {
    return {pieces << 9 & pieces >> 9 & ~SIDE_COLUMNS, pieces << 7 & pieces >> 7 & ~SIDE_COLUMNS};
}

// How a side's pieces stand on 8x8: to each other, to the enemy's and to the free cells.
double formation(int side, uint64_t pieces, uint64_t kings, uint64_t enemies, uint64_t empty,
                 auto const& weight) {
    constexpr int BLOCK_OF_THREE = 3; // counts so much more than a piece with one behind it
    auto const behind = [side](uint64_t set) { return nuvik::diagonallyAhead(set, 1 - side); };
    int blocks = std::popcount(pieces & nuvik::diagonallyAhead(pieces, side)), holes = 0;
    for (uint64_t const inLine : between(pieces)) {
        blocks += BLOCK_OF_THREE * std::popcount(pieces & inLine);
        holes += std::popcount(empty & inLine);
    }
    int const locked = std::popcount(pieces & SIDE_COLUMNS & behind(enemies));
    uint64_t const moveable = pieces & behind(empty);
    bool const isHomeOpen = std::popcount(pieces & (side ? nuvik::LAST_ROW : nuvik::FIRST_ROW)) <= 1;
    return blocks * weight(small::Block) - holes * weight(small::Holes) + locked * weight(small::Locked) +
           std::popcount(moveable & ~kings) * weight(small::MoveableMen) +
           std::popcount(moveable & kings) * weight(small::MoveableKings) -
           isHomeOpen * weight(small::FirstRow);
}

} // namespace

template<class Position>
Evaluator<Position>::Evaluator(int gameCode, Field<Position::words> const& field)
    : weights(defaultWeights(gameCode))
    , m_field(field)
    , m_family(familyOf(field.rules)) {
    if (m_family == Family::Hexagonal)
        layOutHexagons();
    else
        layOutSquares(manValues(gameCode), kingValues(gameCode));
}

template<class Position>
void Evaluator<Position>::layOutSquares(int const* men, int const* kings) {
    m_width = int(std::lround(std::sqrt(m_field.cells)));
    int const last = m_field.cells - 1;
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
    if (m_field.rules.board != Board::Square10) return;
    for (int const cell : PAIR) {
        m_pair[0].add(cell);
        m_pair[1].add(last - cell);
    }
}

// On the small hexagon the men go from side to side, on the large one to the centre.
template<class Position>
void Evaluator<Position>::layOutHexagons() {
    constexpr int EAST = 1, WEST = 4, DIRECTIONS = 6, MIDDLE_ROW_FIRST = 26, MIDDLE_ROW_LAST = 34;
    for (int cell = 0; cell < m_field.cells; ++cell) {
        int toEdge[DIRECTIONS] = {};
        for (int d = 0; d < DIRECTIONS; ++d)
            for (int next = m_field.next[cell][d]; next >= 0; next = m_field.next[next][d]) ++toEdge[d];
        if (m_field.rules.board == Board::Hexagon61) {
            m_men[0].add(cell, 0, toEdge[WEST]);
            m_men[1].add(cell, 0, toEdge[EAST]);
            m_wing.add(cell, (cell > MIDDLE_ROW_LAST) - (cell < MIDDLE_ROW_FIRST));
            continue;
        }
        for (auto& sums : m_men) sums.add(cell, 0, *std::ranges::min_element(toEdge));
        if (!m_field.border.has(cell))
            m_wing.add(cell, (toEdge[WEST] < toEdge[EAST]) - (toEdge[WEST] > toEdge[EAST]));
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
int Evaluator<Position>::beam(Position const& position, int level) const {
    using nuvik::beamWidth;
    Rules const& rules = m_field.rules;
    switch (m_family) {
    case Family::Small: {
        int const width =
            rules.kings == Kings::Short ? beamWidth(SHORT_BEAM, level) : beamWidth(FLYING_BEAM, level);
        if (Position::hasTowers) return width + TOWER_MOVES;
        return width + std::max(0, FEW_PIECES - (position.pieces[0] | position.pieces[1]).count());
    }
    case Family::Large:
        if (rules.board == Board::Square12) return beamWidth(BEAM_12, level);
        return rules.board == Board::Square10 ? beamWidth(BEAM_10, level) : beamWidth(BEAM_80, level);
    case Family::Straight: return beamWidth(STRAIGHT_BEAM, level);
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
    // Everything here knows even squares; a board of odd ones is looked at in the mirror.
    bool const mirror = m_field.rules.squares == Squares::Odd;
    auto const seen = [&](Cells const& set) { return mirror ? mirrored(set.words[0]) : set.words[0]; };
    uint64_t const pieces[2] = {seen(position.pieces[0]), seen(position.pieces[1])};
    uint64_t const allKings = seen(position.kings), occupied = pieces[0] | pieces[1];
    uint64_t const empty = ~(occupied | seen(position.taken));
    bool const isKingEnding = !(occupied & ~allKings) && !Position::hasTowers && !m_field.rules.giveAway;

    auto const share = [&](int side) {
        uint64_t const men = pieces[side] & ~allKings, kings = pieces[side] & allKings;
        auto const [menValue, advance] = m_men[side].of({{men}});
        int const worth = kings ? menValue + m_kings[side].of({{kings}}).value : menValue;
        int const ending =
            isKingEnding ? kingsAgainstOne(m_field.rules, kings, pieces[1 - side], position.secondMove) : 0;
        return std::popcount(men) * weight(small::Men) + std::popcount(kings) * weight(small::Kings) +
               advance * weight(small::Advance) + worth * weight(small::CellValue) +
               formation(side, pieces[side], kings, pieces[1 - side], empty, weight) +
               towersValue(position, side, phase) + ending;
    };
    bool const hasTheMove = std::popcount(occupied & EVEN_COLUMNS) % 2; // the opposition, as chess calls it
    return share(0) - share(1) + (hasTheMove ? weight(small::Move) : -weight(small::Move));
}

// A tower is strong by the own pieces right under its top, and weak if a man stands on prisoners. The piece
// at the bottom isn't looked at.
template<class Position>
double Evaluator<Position>::towersValue(Position const& position, int side, int phase) const {
    int height = 0, weakness = 0;
    if constexpr (Position::hasTowers)
        for (int const cell : position.pieces[side]) {
            Tower const& tower = position.towers[cell];
            int own = 0, next = int(tower.below) - 1;
            for (; next > 0 && int(tower.colours >> next & 1) == side; --next) ++own;
            height += own;
            if (!own && next > 0 && !position.kings.has(cell)) weakness += int(tower.below);
        }
    return height * weights[small::TowerHeight][phase] - weakness * weights[small::WeakTower][phase];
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
        int const isolated = m_field.rules.board == Board::Square12 ? linked.count() : (men - linked).count();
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
