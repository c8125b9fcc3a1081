#include "games/draughts/rules.h"

#include "games/settings.h"

#include <algorithm>
#include <cassert>
#include <iterator>

namespace draughts {

using namespace settings;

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
    {AmericanCheckers.code, L"checkers", L"checkers", AMERICAN},
    {ItalianCheckers.code, L"italian", L"checkers", ITALIAN},
    {BrazilianCheckers.code, L"brazilian", L"brazilian", BRAZILIAN},
    {SpanishCheckers.code, L"spanish", L"checkers", SPANISH},
    {RussianCheckers.code, L"shashki", L"checkers", RUSSIAN, L"rs checkers,shashki"},
    {PortugueseCheckers.code, L"spanish", L"portuguese", SPANISH},
    {PoolCheckers.code, L"pool", L"checkers", POOL},
    {ThaiCheckers.code, L"thai", L"thai", THAI},
    {DiagonalCheckers.code, L"shashki", L"diagonal", DIAGONAL},
    {GermanCheckers.code, L"german", L"german", GERMAN},
    {CzechCheckers.code, L"checkers_czech", L"checkers",
     {.captures = Ahead, .kingsFirst = true, .crowning = Stops}},
    {NorthCheckers.code, L"checkers_north", L"checkers_north", {.taken = KingsBecomeMen}},
    {FilipinoCheckers.code, L"brazilian", L"brazilian",
     {.squares = Odd, .duty = MostPieces, .crowning = GoesOnAsMan}},
    {ArgentinianCheckers.code, L"argentinian", L"argentinian",
     {.squares = Odd, .captures = Ahead, .kings = LandBehind, .duty = MostPieces, .crowning = GoesOnAsMan}},
    {Russian2StepCheckers.code, L"checkers_russiain_doublemove", L"checkers_russiain_doublemove",
     {.twoMoves = true}},
    {Brazilian2StepCheckers.code, L"brazilian_doublemove", L"checkers_brazilian_doublemove",
     {.duty = MostPieces, .crowning = GoesOnAsMan, .twoMoves = true}},
    {RussianTowerCheckers.code, L"checkers_russiain_tower", L"checkers_russiain_tower",
     {.taken = GoUnder}, TOWERS},
    {BrazilianTowerCheckers.code, L"checkers_brazilian_tower", L"checkers_brazilian_tower",
     {.duty = MostPieces, .taken = GoUnder}, TOWERS},

    // 8x8, give-away
    {RussianGiveAwayCheckers.code, L"shashki", L"podavki", giveAway(RUSSIAN), L"poddavki"},
    {AmericanCheckersGiveAway.code, L"checkers", L"checkers", giveAway(AMERICAN)},
    {PoolCheckersGiveAway.code, L"pool", L"checkers", giveAway(POOL)},
    {ItalianGiveAwayCheckers.code, L"italian", L"checkers", giveAway(ITALIAN)},
    {BrazilianGiveAwayCheckers.code, L"brazilian", L"brazilian", giveAway(BRAZILIAN)},
    {SpanishGiveAwayCheckers.code, L"spanish", L"checkers", giveAway(SPANISH_ON_EVEN)},
    {PortugueseGiveAwayCheckers.code, L"spanish", L"portuguese", giveAway(SPANISH)},
    {DiagonalCheckersGiveAway.code, L"shashki", L"diagonal", giveAway(DIAGONAL)},
    {ThaiGiveAwayCheckers.code, L"thai", L"thai", giveAway(THAI)},
    {GermanGiveAwayCheckers.code, L"german", L"german", giveAway(GERMAN)},

    // 10x10 and 12x12
    {InternationalCheckers.code, L"international", L"checkers",
     INTERNATIONAL, L"polish checkers,polish draughts,international draughts"},
    {InternationalGiveAwayCheckers.code, L"international", L"checkers", giveAway(INTERNATIONAL)},
    {Checkers80Cells.code, L"shashki_80", L"checkers_80_cell", EIGHTY_CELLS},
    {Checkers80GiveAwayCells.code, L"shashki_80", L"checkers_80_cell",
     giveAway({.board = Rows8Of10, .squares = Odd, .start = "/+/+/+", .duty = MostPieces})},
    {FrisianCheckers.code, L"frisian", L"checkers", {.board = Square10, .start = "+/+/+/+", .duty = MostPieces}},
    {CrowdedCheckers.code, L"crowded", L"crowded", CROWDED},
    {SparseCheckers.code, L"sparse", L"sparse", SPARSE},
    {CanadaCheckers.code, L"canadian", L"checkers", CANADIAN},
    {CanadaGiveAwayCheckers.code, L"canadian", L"checkers", giveAway(CANADIAN)},
    {SriLankaCheckers.code, L"canadian", L"sri_lanka",
     {.board = Square12, .squares = Odd, .start = "+/+/+/+/+", .duty = MostPieces, .crowning = GoesOnAsMan}},
    {MalaysianCheckers.code, L"malaysia", L"malaysia",
     {.board = Square12, .start = "+/+/+/+/+", .captures = Ahead, .duty = MostPieces, .crowning = GoesOnAsMan}},

    // 8x8, along rows and columns
    {TurkishCheckers.code, L"turkish", L"checkers", TURKISH, L"dama"},
    {ArmenianCheckers.code, L"armenian", L"armenian",
     {.squares = All, .start = "/+/+", .steps = South | Ahead | Sides, .captures = South | Sides,
      .kingSteps = Straight | Diagonals, .kingCaptures = Straight, .landsToGoOn = false, .duty = MostPieces,
      .mayTurnBack = false, .taken = LeaveAtOnce}},
    {CrodaCheckers.code, L"croda", L"croda",
     {.squares = All, .steps = South | Ahead, .captures = Straight, .kingSteps = Straight,
      .kingCaptures = Straight, .landsToGoOn = false, .duty = MostPieces, .crowning = Stops}},
    {OssetianCheckers.code, L"ossetian", L"ossetian", OSSETIAN},
    {HarzdameCheckers.code, L"ossetian", L"checkers", OSSETIAN},
    {DameoCheckers.code, L"dameo", L"dameo",
     {.squares = All, .start = "+/.######/..####", .steps = South | Ahead, .captures = Straight,
      .movesInLine = true, .kingSteps = Straight | Diagonals, .kingCaptures = Straight, .landsToGoOn = false,
      .duty = MostPieces, .crowning = Stops}},
    {GothicCheckers.code, L"gothic", L"gothic",
     {.squares = All, .start = "+/+", .steps = Ahead, .captures = South | Ahead | Sides, .kings = Short,
      .kingSteps = Straight | Diagonals, .kingCaptures = Straight | Diagonals, .crowning = Stops}},

    // Hexagons: X starts on the left
    {HexDame.code, L"hexdame", L"hexdame",
     {.board = Hexagon61, .squares = All, .start = "/#/##/###/####/###/##/#", .steps = HexAhead,
      .captures = HexAll, .kingSteps = HexAll, .kingCaptures = HexAll, .landsToGoOn = false, .duty = MostPieces,
      .opensAtRandom = false}},
    {PskovCheckers.code, L"pskov_checkers", L"pskov_checkers",
     {.board = Hexagon61, .squares = All, .start = "##/##/###/###/####/###/###/##/##", .steps = HexAhead,
      .captures = HexAll, .kingSteps = HexAll, .kingCaptures = HexAll, .landsToGoOn = false,
      .crownedAt = FarCorner, .opensAtRandom = false}},
    {KruznoCheckers.code, L"kruzno", L"checkers",
     {.board = Hexagon91, .squares = All, .start = "/.#####/..####/...###", .steps = HexAll, .captures = HexAll,
      .kingSteps = HexAll, .kingCaptures = HexAll, .landsToGoOn = false, .borderFirst = true,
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
    } else if (gameCode == TurkishCheckers.code) {
        switch (subCode) {
        case PillarsOfHercules: rules.start = "##....##/##....##/##....##/##....##"; break;
        case Stairs: rules.start = "##..##../##..##../..##..##/..##..##"; break;
        case Trident: rules.start = "+/#..##..#/#..##..#"; break;
        case Plane: rules.start = "...##.../..####../+/...##..."; break;
        case BallInColumns: rules.start = "#..##..#/#.####.#/#..##..#/#......#"; break;
        }
    } else if (gameCode == GothicCheckers.code && subCode) {
        rules.steps = South | Ahead | Sides;
    }
    return rules;
}

} // namespace draughts
