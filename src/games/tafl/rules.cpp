#include "games/tafl/rules.h"

using nuvik::CellStep;

namespace {

constexpr CellStep CROSS_OF_4[] = {{0, 1}};
constexpr CellStep CROSS_OF_8[] = {{0, 1}, {0, 2}};
constexpr CellStep SQUARE_OF_8[] = {{0, 1}, {1, 1}};
constexpr CellStep DIAMOND_OF_12[] = {{0, 1}, {1, 1}, {0, 2}};
constexpr CellStep ESCORTS[] = {{0, 2}, {1, 2}};

constexpr CellStep CAMPS_ON_7[] = {{0, 2}, {0, 3}, {1, 3}};
constexpr CellStep CAMPS_ON_9[] = {{0, 3}, {0, 4}, {1, 4}};
constexpr CellStep DEEP_CAMPS_ON_11[] = {{0, 3}, {1, 4}, {1, 5}, {0, 5}};
constexpr CellStep WIDE_CAMPS_ON_11[] = {{0, 4}, {0, 5}, {1, 5}, {2, 5}};
constexpr CellStep ARMS_ON_7[] = {{0, 2}, {0, 3}};
constexpr CellStep RING_ON_7[] = {{1, 3}};
constexpr CellStep BLOCKADE[] = {{0, 4}, {1, 4}, {2, 3}};

TaflField::Set mirrored(std::span<CellStep const> places, int size) {
    TaflField::Set set;
    int const centre = size / 2;
    for (auto const [a, b] : places)
        for (int const i : {centre - a, centre + a})
            for (int const j : {centre - b, centre + b}) {
                set.add(i * size + j);
                set.add(j * size + i);
            }
    return set;
}

} // namespace

namespace tafl_layout {
TaflLayout const TABLUT{CROSS_OF_8, CAMPS_ON_9};
TaflLayout const TAWLBWRDD{DIAMOND_OF_12, DEEP_CAMPS_ON_11};
TaflLayout const HNEFATAFL{DIAMOND_OF_12, WIDE_CAMPS_ON_11, 4};
TaflLayout const PAPILLON{SQUARE_OF_8, CAMPS_ON_9};
TaflLayout const BRANDUB_CROSS{CROSS_OF_4, ARMS_ON_7};
TaflLayout const BRANDUB_RING{CROSS_OF_4, RING_ON_7};
TaflLayout const ARD_RI{SQUARE_OF_8, CAMPS_ON_7};
TaflLayout const BREAKTHRU{ESCORTS, BLOCKADE};
} // namespace tafl_layout

TaflField::TaflField(TaflRules const& rules)
    : rules(rules)
    , board(&nuvik::Board128::of(rules.size, rules.size))
    , attackers(rules.attackers)
    , defenders(otherSide(rules.attackers))
    , throne(rules.size * rules.size / 2) {
    Set const centre = Set::of(throne);
    start[defenders] = centre | mirrored(rules.layout->defenders, rules.size);
    start[attackers] = mirrored(rules.layout->attackers, rules.size);

    CellStep const corner[] = {{rules.size / 2, rules.size / 2}};
    if (rules.cornerEscape) corners = mirrored(corner, rules.size);
    escapes = rules.cornerEscape ? corners : board->m_edges;

    pieceTargets = board->m_all - centre - corners;
    kingTargets = rules.kingReentersThrone ? board->m_all : board->m_all - centre;
    hostile = rules.hostileThrone ? corners | centre : corners;
    kingWalls = board->m_all - kingTargets;
    if (rules.cornersEnclose) kingWalls = kingWalls | corners;

    if (rules.kingCapturedByTwo != TaflRules::never) takenByTwo = board->m_all;
    if (rules.kingCapturedByTwo == TaflRules::awayFromThrone)
        takenByTwo = takenByTwo - centre - board->m_orthogonalBits[throne];
}
