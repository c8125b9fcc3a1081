#include "games/draughts/rules.h"

#include <algorithm>
#include <cassert>
#include <iterator>

namespace draughts {

namespace {

using enum Board;
using enum Squares;
using enum Duty;
using enum Taken;
using enum Crowning;
using enum CrownedAt;
constexpr Kings Short = Kings::Short, LandBehind = Kings::LandBehind;

// clang-format off

// Rules name what differs from Russian draughts.
constexpr Rules russian{};
constexpr Rules american{.captures = Ahead, .kings = Short, .crowning = Stops};
constexpr Rules italian{.squares = Odd, .captures = Ahead, .kings = Short, .duty = MostPieces, .kingsFirst = true,
                        .menTakeKings = false, .crowning = Stops};
constexpr Rules brazilian{.duty = MostPieces, .crowning = GoesOnAsMan};
constexpr Rules spanish{.squares = Odd, .captures = Ahead, .duty = MostKings};
constexpr Rules spanishOnEven{.captures = Ahead, .duty = MostKings};
constexpr Rules pool{.crowning = Stops};
constexpr Rules german{.captures = Ahead, .kings = LandBehind, .crowning = Stops};
constexpr Rules thai{.start = "+/+", .captures = Ahead, .kings = LandBehind, .crowning = Stops};
constexpr Rules diagonal{.start = ".######/..######/...#####/....####/.....###/......##/.......#",
                         .opensAtRandom = false};

constexpr Rules international{.board = Square10, .start = "+/+/+/+", .duty = MostPieces, .crowning = GoesOnAsMan};
constexpr Rules sparse{.board = Square10, .captures = Ahead, .kings = Short, .crowning = GoesOnAsMan};
constexpr Rules crowded{.board = Square10, .start = "+/+/+/+", .captures = Ahead, .kings = Short,
                        .crowning = GoesOnAsMan};
constexpr Rules eightyCells{.board = Rows8Of10, .squares = Odd, .start = "/+/+/+"};
constexpr Rules canadian{.board = Square12, .start = "+/+/+/+/+", .duty = MostPieces};

constexpr Rules turkish{.squares = All, .start = "/+/+", .steps = South | Sides, .captures = South | Sides,
                        .kingSteps = Straight, .kingCaptures = Straight, .landsToGoOn = false,
                        .duty = MostPieces, .mayTurnBack = false, .taken = LeaveAtOnce};
constexpr Rules ossetian{.squares = All, .start = "/+/+", .steps = South | Sides, .captures = Straight,
                         .jumpsOwn = true, .kingSteps = Straight, .kingCaptures = Straight,
                         .landsToGoOn = false, .mayTurnBack = false, .taken = LeaveAtOnce};

constexpr Rules giveAway(Rules rules) {
    rules.giveAway = true;
    return rules;
}

constexpr wchar_t const* towers = L"bashni,stolbovye shashki,column checkers";

constexpr Variant variants[] = {
    // 8x8, diagonal
    {21, L"checkers", L"checkers", american},
    {22, L"italian", L"checkers", italian},
    {23, L"brazilian", L"brazilian", brazilian},
    {24, L"spanish", L"checkers", spanish},
    {25, L"shashki", L"checkers", russian, L"rs checkers,shashki"},
    {28, L"spanish", L"portuguese", spanish},
    {30, L"pool", L"checkers", pool},
    {239, L"thai", L"thai", thai},
    {240, L"shashki", L"diagonal", diagonal},
    {265, L"german", L"german", german},
    {272, L"checkers_czech", L"checkers", {.captures = Ahead, .kingsFirst = true, .crowning = Stops}},
    {274, L"checkers_north", L"checkers_north", {.taken = KingsBecomeMen}},
    {279, L"brazilian", L"brazilian", {.squares = Odd, .duty = MostPieces, .crowning = GoesOnAsMan}}, // Filipino
    {288, L"argentinian", L"argentinian", {.squares = Odd, .captures = Ahead, .kings = LandBehind,
                                           .duty = MostPieces, .crowning = GoesOnAsMan}},
    {276, L"checkers_russiain_doublemove", L"checkers_russiain_doublemove", {.twoMoves = true}},
    {277, L"brazilian_doublemove", L"checkers_brazilian_doublemove",
     {.duty = MostPieces, .crowning = GoesOnAsMan, .twoMoves = true}},
    {299, L"checkers_russiain_tower", L"checkers_russiain_tower", {.taken = GoUnder}, towers},
    {300, L"checkers_brazilian_tower", L"checkers_brazilian_tower", {.duty = MostPieces, .taken = GoUnder}, towers},

    // 8x8, give-away
    {31, L"shashki", L"podavki", giveAway(russian), L"poddavki"},
    {33, L"checkers", L"checkers", giveAway(american)},
    {35, L"pool", L"checkers", giveAway(pool)},
    {36, L"italian", L"checkers", giveAway(italian)},
    {38, L"brazilian", L"brazilian", giveAway(brazilian)},
    {39, L"spanish", L"checkers", giveAway(spanishOnEven)},
    {40, L"spanish", L"portuguese", giveAway(spanish)},
    {257, L"shashki", L"diagonal", giveAway(diagonal)},
    {258, L"thai", L"thai", giveAway(thai)},
    {266, L"german", L"german", giveAway(german)},

    // 10x10 and 12x12
    {20, L"international", L"checkers", international, L"polish checkers,polish draughts,international draughts"},
    {34, L"international", L"checkers", giveAway(international)},
    {244, L"shashki_80", L"checkers_80_cell", eightyCells},
    {256, L"shashki_80", L"checkers_80_cell", giveAway(eightyCells)},
    {273, L"frisian", L"checkers", {.board = Square10, .start = "+/+/+/+", .duty = MostPieces}},
    {280, L"crowded", L"crowded", crowded},
    {282, L"sparse", L"sparse", sparse},
    {27, L"canadian", L"checkers", canadian},
    {37, L"canadian", L"checkers", giveAway(canadian)},
    {58, L"canadian", L"sri_lanka", {.board = Square12, .squares = Odd, .start = "+/+/+/+/+",
                                     .duty = MostPieces, .crowning = GoesOnAsMan}},
    {59, L"malaysia", L"malaysia", {.board = Square12, .start = "+/+/+/+/+", .captures = Ahead,
                                    .duty = MostPieces, .crowning = GoesOnAsMan}},

    // 8x8, along rows and columns
    {32, L"turkish", L"checkers", turkish, L"dama"},
    {267, L"armenian", L"armenian", {.squares = All, .start = "/+/+", .steps = South | Ahead | Sides,
                                     .captures = South | Sides, .kingSteps = Straight | Diagonals,
                                     .kingCaptures = Straight, .landsToGoOn = false, .duty = MostPieces,
                                     .mayTurnBack = false, .taken = LeaveAtOnce}},
    {270, L"croda", L"croda", {.squares = All, .steps = South | Ahead, .captures = Straight,
                               .kingSteps = Straight, .kingCaptures = Straight, .landsToGoOn = false,
                               .duty = MostPieces, .crowning = Stops}},
    {271, L"ossetian", L"ossetian", ossetian},
    {275, L"ossetian", L"checkers", ossetian}, // Harzdame
    {278, L"dameo", L"dameo", {.squares = All, .start = "+/.######/..####", .steps = South | Ahead,
                               .captures = Straight, .movesInLine = true, .kingSteps = Straight | Diagonals,
                               .kingCaptures = Straight, .landsToGoOn = false, .duty = MostPieces,
                               .crowning = Stops}},
    {281, L"gothic", L"gothic", {.squares = All, .start = "+/+", .steps = Ahead,
                                 .captures = South | Ahead | Sides, .kings = Short,
                                 .kingSteps = Straight | Diagonals, .kingCaptures = Straight | Diagonals,
                                 .crowning = Stops}},

    // Hexagons: X starts on the left
    {253, L"hexdame", L"hexdame", {.board = Hexagon61, .squares = All, .start = "/#/##/###/####/###/##/#",
                                   .steps = HexAhead, .captures = HexAll, .kingSteps = HexAll,
                                   .kingCaptures = HexAll, .landsToGoOn = false, .duty = MostPieces,
                                   .opensAtRandom = false}},
    {255, L"pskov_checkers", L"pskov_checkers",
     {.board = Hexagon61, .squares = All, .start = "##/##/###/###/####/###/###/##/##", .steps = HexAhead,
      .captures = HexAll, .kingSteps = HexAll, .kingCaptures = HexAll, .landsToGoOn = false,
      .crownedAt = FarCorner, .opensAtRandom = false}},
    {254, L"kruzno", L"checkers", {.board = Hexagon91, .squares = All, .start = "/.#####/..####/...###",
                                   .steps = HexAll, .captures = HexAll, .kingSteps = HexAll,
                                   .kingCaptures = HexAll, .landsToGoOn = false, .borderFirst = true,
                                   .crownedAt = Nowhere, .opensAtRandom = false}},
};
// clang-format on

} // namespace

Variant const& variantOf(int gameCode) {
    auto const* variant = std::ranges::find(variants, gameCode, &Variant::gameCode);
    assert(variant != std::end(variants));
    return *variant;
}

Rules rulesOf(int gameCode, int subCode) {
    Rules rules = rulesOf(gameCode);
    if (rules.board == Square10 || rules.board == Rows8Of10 || rules.board == Square12) {
        rules.killer = subCode != 0;
    } else if (gameCode == 32) {
        switch (subCode) {
        case 4: rules.start = "##....##/##....##/##....##/##....##"; break;
        case 8: rules.start = "##..##../##..##../..##..##/..##..##"; break;
        case 16: rules.start = "+/#..##..#/#..##..#"; break;
        case 32: rules.start = "...##.../..####../+/...##..."; break;
        case 64: rules.start = "#..##..#/#.####.#/#..##..#/#......#"; break;
        }
    } else if (gameCode == 281 && subCode) {
        rules.steps = South | Ahead | Sides;
    }
    return rules;
}

} // namespace draughts
