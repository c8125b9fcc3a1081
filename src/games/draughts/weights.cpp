#include "games/draughts/weights.h"

#include "games/settings.h"

#include <initializer_list>
#include <utility>

namespace draughts {

using namespace settings;

namespace {

constexpr Phases always(double value) { return {value, value, value, value, value}; }

constexpr WeightNames SMALL_NAMES = {
    L"Total checkers, step - ",
    L"Total queens, step - ",
    L"Move, step - ",
    L"Block, step -",
    L"Holes, step - ",
    L"Locked, step -",
    L"Advance, step - ",
    L"Moveable checkers, step - ",
    L"Moveable queens, step - ",
    L"# stones in the first row, step - ",
    L"# lone stones, step - ",
    L"Weight, step - ",
    L"Tower height, step - ",
    L"Weak Tower, step - ",
};
constexpr WeightNames NAMES_10 = {
    L"Total checkers, step - ", L"Total queens, step - ",  L"Tail, step - ",    L"Cross, step - ",
    L"Holes, step - %d",        L"Not jump moves, step -", L"Isolated, step -", L"Balance, step -",
    L"Olimpik, step -",         L"Advance, step -",
};
constexpr WeightNames NAMES_12 = {
    L"Total checkers, step - ", L"Total queens, step - ", L"Tail, step -",
    L"Cross, step -",           L"Holes, step - ",        L"Not jump moves, step - ",
    L"Isolated, step - ",       L"Balance, step - %d",    nullptr,
    L"Advance, step - ",
};
constexpr WeightNames STRAIGHT_NAMES = {L"Total checkers, step - ", L"Total queens, step -",
                                        L"Advance, step - "};
constexpr WeightNames HEXAGON_NAMES = {L"Total checkers, step - ", L"Total queens, step - ",
                                       L"Advance, step - ", L"Balance, step - "};

// 8x8, in the order of small::Group
constexpr Weights STANDARD = {{
    {120, 130, 140, 150, 160},
    {360, 390, 420, 450, 480},
    {10, 15, 25, 30, 40},
    {20, 18, 16, 12, 10},
    {20, 10, 4, 2, 1},
    {2, 6, 8, 10, 11},
    {10, 20, 30, 40, 45},
    always(2),
    always(4),
    {20, 19, 18, 1, 0},
    {10, 8, 6, 5, 5},
    always(1),
}};
constexpr Weights AMERICAN = {{
    {130, 140, 150, 160, 170},
    {220, 250, 270, 280, 310},
    always(0),
    {8, 6, 4, 2, 1},
    {6, 4, 2, 1, 1},
    always(0),
    {1, 2, 3, 4, 5},
    always(2),
    always(4),
    {20, 19, 18, 1, 0},
    {10, 8, 6, 5, 5},
    always(1),
}};
constexpr Weights RUSSIAN_TOWERS = {{
    {120, 130, 140, 150, 160},
    {750, 780, 810, 840, 870},
    {10, 15, 20, 25, 30},
    {20, 18, 16, 12, 10},
    {20, 10, 4, 2, 1},
    {2, 6, 8, 10, 11},
    {5, 10, 15, 20, 30},
    always(2),
    always(2),
    {10, 9, 8, 1, 0},
    {10, 8, 6, 5, 5},
    always(1),
    {550, 570, 590, 610, 630},
    {10, 10, 0, 0, 0},
}};
constexpr Weights GIVE_AWAY = {{
    {80, 50, 10, -20, -115},
    {60, 70, 80, 180, 280},
    {-10, -15, -25, -30, -35},
    {-10, -20, -30, -40, -45},
    {-45, -40, -30, -20, -10},
    {1, 2, 3, 4, 4},
    {1, 2, 3, 4, 5},
    always(2),
    always(4),
    {10, 9, 8, 1, 0},
    {10, 20, 30, 40, 40},
    {3, 2, 1, 1, 1},
}};
constexpr Weights OTHER_GIVE_AWAY = {{
    {-80, -90, -100, -110, -115},
    {60, 70, 80, 90, 95},
    {-10, -15, -25, -30, -35},
    {-10, -20, -30, -40, -45},
    {-10, -20, -30, -40, -45},
    {1, 2, 3, 4, 4},
    always(1),
    always(2),
    always(4),
    {20, 19, 18, 1, 0},
    {10, 8, 6, 5, 5},
    always(1),
}};

// Large boards, in the order of large::Group
constexpr Weights LARGE_10 = {{
    {400, 410, 420, 430, 440},
    {950, 930, 960, 990, 1020},
    {6, 5, 4, 3, 2},
    {7, 6, 5, 4, 3},
    {5, 4, 3, 2, 1},
    {1, 2, 3, 4, 5},
    {30, 20, 15, 10, 5},
    {20, 15, 10, 8, 5},
    {20, 15, 10, 5, 0},
    {-20, -15, 1, 5, 10},
}};
constexpr Weights LARGE_10_GIVE_AWAY = {{
    {-300, -310, -320, -330, -340},
    {-900, -930, -960, -990, -1020},
    {-6, -5, -4, -3, -2},
    {-7, -6, -5, -4, -3},
    {-5, -4, -3, -2, -1},
    {-1, -2, -3, -4, -5},
    {-30, -20, -15, -10, -5},
    {-20, -15, -10, -8, -5},
    {-20, -15, -10, -5, 0},
    {-20, -15, 1, 5, 10},
}};
constexpr Weights LARGE_12 = {{
    {700, 710, 720, 730, 740},
    {1500, 1530, 1560, 1590, 1500},
    {6, 5, 4, 3, 2},
    {7, 6, 5, 4, 3},
    {5, 4, 3, 2, 1},
    {1, 2, 3, 4, 5},
    {30, 20, 15, 10, 5},
    {20, 15, 10, 8, 5},
    always(0),
    {-20, -15, 1, 5, 10},
}};

constexpr Weights STRAIGHT = {{
    {300, 310, 320, 330, 340},
    {900, 930, 960, 990, 1020},
    {10, 20, 30, 40, 50},
}};
constexpr Weights HEXAGONAL = {{
    {80, 90, 100, 110},
    {160, 170, 180, 190},
    {1, 1, 2, 3},
    {10, 5, 1, 0},
}};

constexpr Weights with(Weights weights, int group, Phases const& values) {
    weights[group] = values;
    return weights;
}
constexpr Weights material(Weights const& weights, Phases const& men, Phases const& kings) {
    return with(with(weights, small::Men, men), small::Kings, kings);
}

constexpr int MEN_ON_8[] = {
    1, 0, 2, 0, 2, 0, 2, 0, //
    0, 1, 0, 3, 0, 3, 0, 3, //
    4, 0, 4, 0, 4, 0, 2, 0, //
    0, 1, 0, 6, 0, 8, 0, 3, //
    6, 0, 8, 0, 6, 0, 4, 0, //
    0, 3, 0, 5, 0, 5, 0, 3, //
    7, 0, 7, 0, 7, 0, 6, 0, //
    0, 8, 0, 8, 0, 8, 0, 8, //
};
constexpr int SHORT_KINGS_ON_8[] = {
    -40, 0, -20, 0,   -20, 0,   5, 0,   //
    0,   1, 0,   1,   0,   1,   0, 5,   //
    -20, 0, 10,  0,   20,  0,   1, 0,   //
    0,   1, 0,   20,  0,   20,  0, -20, //
    -20, 0, 20,  0,   20,  0,   1, 0,   //
    0,   1, 0,   10,  0,   10,  0, -20, //
    5,   0, 1,   0,   1,   0,   1, 0,   //
    0,   5, 0,   -20, 0,   -20, 0, -40, //
};
constexpr int FLYING_KINGS_ON_8[] = {
    15,  0,  -20, 0,  -20, 0,  5,  0,   //
    0,   20, 0,   1,  0,   1,  0,  5,   //
    -20, 0,  30,  0,  15,  0,  1,  0,   //
    0,   1,  0,   40, 0,   1,  0,  -10, //
    -20, 0,  10,  0,  50,  0,  1,  0,   //
    0,   1,  0,   1,  0,   40, 0,  -20, //
    5,   0,  1,   0,  1,   0,  20, 0,   //
    0,   5,  0,   1,  0,   1,  0,  15,  //
};
// Give-away: cells that a man had better leave alone.
constexpr std::array<int, 64> cellValues(std::initializer_list<std::pair<int, int>> values) {
    std::array<int, 64> table{};
    for (auto [cell, value] : values) table[cell] = value;
    return table;
}
constexpr auto GIVE_AWAY_MEN =
    cellValues({{15, -1}, {25, -1}, {27, -1}, {29, -1}, {31, -2}, {38, -1}, {47, -10}});
constexpr auto RUSSIAN_GIVE_AWAY_MEN =
    cellValues({{15, -1}, {25, -1}, {27, -1}, {29, -1}, {31, -2}, {36, 1}, {38, -1}, {47, -10}});
constexpr auto OTHER_GIVE_AWAY_MEN =
    cellValues({{16, -1}, {20, -5}, {25, -1}, {27, -1}, {29, -1}, {31, -1}, {32, -1}, {38, -1}, {48, -10}});

constexpr int MEN_ON_10[] = {
    -40, 0,  -20, 0,   30, 0,   -20, 0,   5,  0,   //
    0,   10, 0,   1,   0,  1,   0,   1,   0,  -5,  //
    -5,  0,  15,  0,   15, 0,   15,  0,   1,  0,   //
    0,   20, 0,   20,  0,  20,  0,   20,  0,  -20, //
    -10, 0,  35,  0,   35, 0,   35,  0,   0,  0,   //
    0,   10, 0,   35,  0,  35,  0,   35,  0,  -10, //
    -5,  0,  15,  0,   15, 0,   15,  0,   15, 0,   //
    0,   20, 0,   20,  0,  20,  0,   20,  0,  15,  //
    25,  0,  25,  0,   25, 0,   25,  0,   20, 0,   //
    0,   5,  0,   -20, 0,  -20, 0,   -20, 0,  5,   //
};
constexpr int KINGS_ON_10[] = {
    5,   0,  -20, 0,   -20, 0,   -20, 0,   5,  0,   //
    0,   10, 0,   1,   0,   1,   0,   1,   0,  5,   //
    -20, 0,  20,  0,   5,   0,   5,   0,   1,  0,   //
    0,   1,  0,   30,  0,   10,  0,   1,   0,  -20, //
    -20, 0,  5,   0,   40,  0,   30,  0,   0,  0,   //
    0,   1,  0,   30,  0,   40,  0,   1,   0,  -20, //
    -20, 0,  1,   0,   10,  0,   30,  0,   1,  0,   //
    0,   1,  0,   1,   0,   1,   0,   10,  0,  -20, //
    5,   0,  1,   0,   1,   0,   1,   0,   10, 0,   //
    0,   5,  0,   -20, 0,   -20, 0,   -20, 0,  5,   //
};

} // namespace

WeightNames weightNames(Rules const& rules) {
    switch (familyOf(rules)) {
    case Family::Large: return rules.board == Board::Square12 ? NAMES_12 : NAMES_10;
    case Family::Straight: return STRAIGHT_NAMES;
    case Family::Hexagonal: return HEXAGON_NAMES;
    case Family::Small: break;
    }
    WeightNames names = SMALL_NAMES;
    if (rules.taken != Taken::GoUnder) names[small::TowerHeight] = names[small::WeakTower] = nullptr;
    return names;
}

Weights defaultWeights(int gameCode) {
    switch (gameCode) {
    case AmericanCheckers.code: return AMERICAN;
    case ItalianCheckers.code:
        return with(material(AMERICAN, {80, 90, 100, 110, 120}, {160, 170, 180, 190, 200}), small::Advance,
                    always(1));
    case BrazilianCheckers.code:
    case CzechCheckers.code: return material(STANDARD, {220, 230, 240, 250, 260}, {860, 890, 820, 850, 880});
    case ThaiCheckers.code: return material(STANDARD, {200, 210, 220, 230, 240}, always(800));
    case DiagonalCheckers.code: return with(STANDARD, small::Kings, {460, 490, 520, 550, 580});
    case FilipinoCheckers.code:
        return material(STANDARD, {220, 230, 240, 250, 260}, {760, 790, 720, 750, 780});
    case ArgentinianCheckers.code: return with(STANDARD, small::Kings, {640, 670, 700, 730, 760});
    case RussianTowerCheckers.code: return RUSSIAN_TOWERS;
    case BrazilianTowerCheckers.code: return with(STANDARD, small::TowerHeight, {40, 50, 60, 70, 70});

    case RussianGiveAwayCheckers.code: return with(GIVE_AWAY, small::Men, {80, 50, 10, 10, 0});
    case PoolCheckersGiveAway.code:
    case BrazilianGiveAwayCheckers.code:
    case SpanishGiveAwayCheckers.code:
    case PortugueseGiveAwayCheckers.code:
    case DiagonalCheckersGiveAway.code: return GIVE_AWAY;
    case AmericanCheckersGiveAway.code:
    case ItalianGiveAwayCheckers.code:
    case ThaiGiveAwayCheckers.code:
    case GermanGiveAwayCheckers.code: return OTHER_GIVE_AWAY;

    case InternationalGiveAwayCheckers.code:
    case Checkers80GiveAwayCells.code: return LARGE_10_GIVE_AWAY;
    case CanadaGiveAwayCheckers.code:
        return with(material(LARGE_12, {-700, -710, -720, -730, -740}, {-1500, -1530, -1560, -1590, -1500}),
                    large::Holes, {-5, -4, -3, -2, -1});
    case CrodaCheckers.code:
        return material(STRAIGHT, {500, 510, 520, 530, 540}, {1200, 1230, 1260, 1290, 1320});
    }
    Rules const& rules = rulesOf(gameCode);
    switch (familyOf(rules)) {
    case Family::Small: return STANDARD;
    case Family::Large: return rules.board == Board::Square12 ? LARGE_12 : LARGE_10;
    case Family::Straight: return STRAIGHT;
    case Family::Hexagonal: return HEXAGONAL;
    }
    return {};
}

int const* manValues(int gameCode) {
    switch (gameCode) {
    case RussianGiveAwayCheckers.code: return RUSSIAN_GIVE_AWAY_MEN.data();
    case AmericanCheckersGiveAway.code:
    case PoolCheckersGiveAway.code:
    case BrazilianGiveAwayCheckers.code:
    case SpanishGiveAwayCheckers.code:
    case DiagonalCheckersGiveAway.code: return GIVE_AWAY_MEN.data();
    case ItalianGiveAwayCheckers.code:
    case PortugueseGiveAwayCheckers.code:
    case ThaiGiveAwayCheckers.code:
    case GermanGiveAwayCheckers.code: return OTHER_GIVE_AWAY_MEN.data();
    }
    Rules const& rules = rulesOf(gameCode);
    if (rules.board == Board::Square10) return MEN_ON_10;
    return familyOf(rules) == Family::Small ? MEN_ON_8 : nullptr;
}

int const* kingValues(int gameCode) {
    Rules const& rules = rulesOf(gameCode);
    if (rules.board == Board::Square10) return KINGS_ON_10;
    if (familyOf(rules) != Family::Small || rules.giveAway) return nullptr;
    return rules.kings == Kings::Short ? SHORT_KINGS_ON_8 : FLYING_KINGS_ON_8;
}

} // namespace draughts
