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
constexpr Rules RUSSIAN{};
constexpr Rules AMERICAN{.captures = Ahead, .kings = Short, .crowning = Stops};
constexpr Rules ITALIAN{.squares = Odd, .captures = Ahead, .kings = Short, .duty = MostPieces, .kingsFirst = true,
                        .menTakeKings = false, .crowning = Stops};
constexpr Rules BRAZILIAN{.duty = MostPieces, .crowning = GoesOnAsMan};
constexpr Rules SPANISH{.squares = Odd, .captures = Ahead, .duty = MostKings};
constexpr Rules SPANISH_ON_EVEN{.captures = Ahead, .duty = MostKings};
constexpr Rules POOL{.crowning = Stops};
constexpr Rules GERMAN{.captures = Ahead, .kings = LandBehind, .crowning = Stops};
constexpr Rules THAI{.start = "+/+", .captures = Ahead, .kings = LandBehind, .crowning = Stops};
constexpr Rules DIAGONAL{.start = ".######/..######/...#####/....####/.....###/......##/.......#",
                         .opensAtRandom = false};

constexpr Rules INTERNATIONAL{.board = Square10, .start = "+/+/+/+", .duty = MostPieces, .crowning = GoesOnAsMan};
constexpr Rules SPARSE{.board = Square10, .captures = Ahead, .kings = Short, .crowning = GoesOnAsMan};
constexpr Rules CROWDED{.board = Square10, .start = "+/+/+/+", .captures = Ahead, .kings = Short,
                        .crowning = GoesOnAsMan};
constexpr Rules EIGHTY_CELLS{.board = Rows8Of10, .squares = Odd, .start = "/+/+/+"};
constexpr Rules CANADIAN{.board = Square12, .start = "+/+/+/+/+", .duty = MostPieces};

constexpr Rules TURKISH{.squares = All, .start = "/+/+", .steps = South | Sides, .captures = South | Sides,
                        .kingSteps = Straight, .kingCaptures = Straight, .landsToGoOn = false,
                        .duty = MostPieces, .mayTurnBack = false, .taken = LeaveAtOnce};
constexpr Rules OSSETIAN{.squares = All, .start = "/+/+", .steps = South | Sides, .captures = Straight,
                         .jumpsOwn = true, .kingSteps = Straight, .kingCaptures = Straight,
                         .landsToGoOn = false, .mayTurnBack = false, .taken = LeaveAtOnce};

constexpr Rules giveAway(Rules rules) {
    rules.giveAway = rules.opensAtRandom = true;
    return rules;
}

constexpr wchar_t const* TOWERS = L"bashni,stolbovye shashki,column checkers";

constexpr Variant VARIANTS[] = {
    // 8x8, diagonal
    {21, L"checkers", L"checkers", AMERICAN},
    {22, L"italian", L"checkers", ITALIAN},
    {23, L"brazilian", L"brazilian", BRAZILIAN},
    {24, L"spanish", L"checkers", SPANISH},
    {25, L"shashki", L"checkers", RUSSIAN, L"rs checkers,shashki"},
    {28, L"spanish", L"portuguese", SPANISH},
    {30, L"pool", L"checkers", POOL},
    {239, L"thai", L"thai", THAI},
    {240, L"shashki", L"diagonal", DIAGONAL},
    {265, L"german", L"german", GERMAN},
    {272, L"checkers_czech", L"checkers", {.captures = Ahead, .kingsFirst = true, .crowning = Stops}},
    {274, L"checkers_north", L"checkers_north", {.taken = KingsBecomeMen}},
    {279, L"brazilian", L"brazilian", {.squares = Odd, .duty = MostPieces, .crowning = GoesOnAsMan}}, // Filipino
    {288, L"argentinian", L"argentinian", {.squares = Odd, .captures = Ahead, .kings = LandBehind,
                                           .duty = MostPieces, .crowning = GoesOnAsMan}},
    {276, L"checkers_russiain_doublemove", L"checkers_russiain_doublemove", {.twoMoves = true}},
    {277, L"brazilian_doublemove", L"checkers_brazilian_doublemove",
     {.duty = MostPieces, .crowning = GoesOnAsMan, .twoMoves = true}},
    {299, L"checkers_russiain_tower", L"checkers_russiain_tower", {.taken = GoUnder}, TOWERS},
    {300, L"checkers_brazilian_tower", L"checkers_brazilian_tower", {.duty = MostPieces, .taken = GoUnder}, TOWERS},

    // 8x8, give-away
    {31, L"shashki", L"podavki", giveAway(RUSSIAN), L"poddavki"},
    {33, L"checkers", L"checkers", giveAway(AMERICAN)},
    {35, L"pool", L"checkers", giveAway(POOL)},
    {36, L"italian", L"checkers", giveAway(ITALIAN)},
    {38, L"brazilian", L"brazilian", giveAway(BRAZILIAN)},
    {39, L"spanish", L"checkers", giveAway(SPANISH_ON_EVEN)},
    {40, L"spanish", L"portuguese", giveAway(SPANISH)},
    {257, L"shashki", L"diagonal", giveAway(DIAGONAL)},
    {258, L"thai", L"thai", giveAway(THAI)},
    {266, L"german", L"german", giveAway(GERMAN)},

    // 10x10 and 12x12
    {20, L"international", L"checkers", INTERNATIONAL, L"polish checkers,polish draughts,INTERNATIONAL draughts"},
    {34, L"international", L"checkers", giveAway(INTERNATIONAL)},
    {244, L"shashki_80", L"checkers_80_cell", EIGHTY_CELLS},
    {256, L"shashki_80", L"checkers_80_cell", giveAway(EIGHTY_CELLS)},
    {273, L"frisian", L"checkers", {.board = Square10, .start = "+/+/+/+", .duty = MostPieces}},
    {280, L"crowded", L"crowded", CROWDED},
    {282, L"sparse", L"sparse", SPARSE},
    {27, L"canadian", L"checkers", CANADIAN},
    {37, L"canadian", L"checkers", giveAway(CANADIAN)},
    {58, L"canadian", L"sri_lanka", {.board = Square12, .squares = Odd, .start = "+/+/+/+/+",
                                     .duty = MostPieces, .crowning = GoesOnAsMan}},
    {59, L"malaysia", L"malaysia", {.board = Square12, .start = "+/+/+/+/+", .captures = Ahead,
                                    .duty = MostPieces, .crowning = GoesOnAsMan}},

    // 8x8, along rows and columns
    {32, L"turkish", L"checkers", TURKISH, L"dama"},
    {267, L"armenian", L"armenian", {.squares = All, .start = "/+/+", .steps = South | Ahead | Sides,
                                     .captures = South | Sides, .kingSteps = Straight | Diagonals,
                                     .kingCaptures = Straight, .landsToGoOn = false, .duty = MostPieces,
                                     .mayTurnBack = false, .taken = LeaveAtOnce}},
    {270, L"croda", L"croda", {.squares = All, .steps = South | Ahead, .captures = Straight,
                               .kingSteps = Straight, .kingCaptures = Straight, .landsToGoOn = false,
                               .duty = MostPieces, .crowning = Stops}},
    {271, L"ossetian", L"ossetian", OSSETIAN},
    {275, L"ossetian", L"checkers", OSSETIAN}, // Harzdame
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
    auto const* variant = std::ranges::find(VARIANTS, gameCode, &Variant::gameCode);
    assert(variant != std::end(VARIANTS));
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
