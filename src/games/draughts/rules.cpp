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

struct Variant {
    int gameCode;
    Rules rules;
};

// A row names what differs from Russian draughts.
constexpr Variant variants[] = {
    // 8x8, diagonal
    {21, {.captures = Ahead, .kings = Short, .crowning = Stops}}, // American
    {22,
     {.squares = Odd,
      .captures = Ahead,
      .kings = Short,
      .duty = MostPieces,
      .kingsFirst = true,
      .menTakeKings = false,
      .crowning = Stops}},                                                              // Italian
    {23, {.duty = MostPieces, .crowning = GoesOnAsMan}},                                // Brazilian
    {24, {.squares = Odd, .captures = Ahead, .duty = MostKings}},                       // Spanish
    {25, {}},                                                                           // Russian
    {28, {.squares = Odd, .captures = Ahead, .duty = MostKings}},                       // Portuguese
    {30, {.crowning = Stops}},                                                          // pool
    {239, {.start = "+/+", .captures = Ahead, .kings = LandBehind, .crowning = Stops}}, // Thai
    {240, {.start = ".######/..######/...#####/....####/.....###/......##/.......#"}},  // Diagonal
    {265, {.captures = Ahead, .kings = LandBehind, .crowning = Stops}},                 // German
    {272, {.captures = Ahead, .kingsFirst = true, .crowning = Stops}},                  // Czech
    {274, {.taken = KingsBecomeMen}},                                                   // Northern
    {279, {.squares = Odd, .duty = MostPieces, .crowning = GoesOnAsMan}},               // Filipino
    {288,
     {.squares = Odd,
      .captures = Ahead,
      .kings = LandBehind,
      .duty = MostPieces,
      .crowning = GoesOnAsMan}},                                            // Argentinian
    {276, {.twoMoves = true}},                                              // Russian, two moves
    {277, {.duty = MostPieces, .crowning = GoesOnAsMan, .twoMoves = true}}, // Brazilian, two moves
    {299, {.taken = GoUnder}},                                              // Russian towers
    {300, {.duty = MostPieces, .taken = GoUnder}},                          // Brazilian towers

    // 8x8, give-away
    {31, {.giveAway = true}},                                                       // Russian
    {33, {.captures = Ahead, .kings = Short, .crowning = Stops, .giveAway = true}}, // American
    {35, {.crowning = Stops, .giveAway = true}},                                    // pool
    {36,
     {.squares = Odd,
      .captures = Ahead,
      .kings = Short,
      .duty = MostPieces,
      .kingsFirst = true,
      .menTakeKings = false,
      .crowning = Stops,
      .giveAway = true}},                                                           // Italian
    {38, {.duty = MostPieces, .crowning = GoesOnAsMan, .giveAway = true}},          // Brazilian
    {39, {.captures = Ahead, .duty = MostKings, .giveAway = true}},                 // Spanish
    {40, {.squares = Odd, .captures = Ahead, .duty = MostKings, .giveAway = true}}, // Portuguese
    {257,
     {.start = ".######/..######/...#####/....####/.....###/......##/.......#",
      .giveAway = true}}, // Diagonal
    {258,
     {.start = "+/+", .captures = Ahead, .kings = LandBehind, .crowning = Stops, .giveAway = true}}, // Thai
    {266, {.captures = Ahead, .kings = LandBehind, .crowning = Stops, .giveAway = true}},            // German

    // 10x10 and 12x12
    {20,
     {.board = Square10, .start = "+/+/+/+", .duty = MostPieces, .crowning = GoesOnAsMan}}, // international
    {34,
     {.board = Square10,
      .start = "+/+/+/+",
      .duty = MostPieces,
      .crowning = GoesOnAsMan,
      .giveAway = true}},                                           // international give-away
    {244, {.board = Rows8Of10, .squares = Odd, .start = "/+/+/+"}}, // 80 cells
    {256, {.board = Rows8Of10, .squares = Odd, .start = "/+/+/+", .giveAway = true}}, // 80 cells give-away
    {273, {.board = Square10, .start = "+/+/+/+", .duty = MostPieces}},               // Frisian
    {280,
     {.board = Square10,
      .start = "+/+/+/+",
      .captures = Ahead,
      .kings = Short,
      .crowning = GoesOnAsMan}}, // crowded
    {282,
     {.board = Square10,
      .start = "+/+/+",
      .captures = Ahead,
      .kings = Short,
      .crowning = GoesOnAsMan}},                                         // sparse
    {27, {.board = Square12, .start = "+/+/+/+/+", .duty = MostPieces}}, // Canadian
    {37,
     {.board = Square12, .start = "+/+/+/+/+", .duty = MostPieces, .giveAway = true}}, // Canadian give-away
    {58,
     {.board = Square12,
      .squares = Odd,
      .start = "+/+/+/+/+",
      .duty = MostPieces,
      .crowning = GoesOnAsMan}}, // Sri Lankan
    {59,
     {.board = Square12,
      .start = "+/+/+/+/+",
      .captures = Ahead,
      .duty = MostPieces,
      .crowning = GoesOnAsMan}}, // Malaysian

    // 8x8, along rows and columns
    {32,
     {.squares = All,
      .start = "/+/+",
      .steps = South | Sides,
      .captures = South | Sides,
      .kingSteps = Straight,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .duty = MostPieces,
      .mayTurnBack = false,
      .taken = LeaveAtOnce}}, // Turkish
    {267,
     {.squares = All,
      .start = "/+/+",
      .steps = South | Ahead | Sides,
      .captures = South | Sides,
      .kingSteps = Straight | Diagonals,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .duty = MostPieces,
      .mayTurnBack = false,
      .taken = LeaveAtOnce}}, // Armenian
    {270,
     {.squares = All,
      .start = "+/+/+",
      .steps = South | Ahead,
      .captures = Straight,
      .kingSteps = Straight,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .duty = MostPieces,
      .crowning = Stops}}, // Croda
    {271,
     {.squares = All,
      .start = "/+/+",
      .steps = South | Sides,
      .captures = Straight,
      .jumpsOwn = true,
      .kingSteps = Straight,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .mayTurnBack = false,
      .taken = LeaveAtOnce}}, // Ossetian
    {275,
     {.squares = All,
      .start = "/+/+",
      .steps = South | Sides,
      .captures = Straight,
      .jumpsOwn = true,
      .kingSteps = Straight,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .mayTurnBack = false,
      .taken = LeaveAtOnce}}, // Harzdame
    {278,
     {.squares = All,
      .start = "+/.######/..####",
      .steps = South | Ahead,
      .captures = Straight,
      .movesInLine = true,
      .kingSteps = Straight | Diagonals,
      .kingCaptures = Straight,
      .landsToGoOn = false,
      .duty = MostPieces,
      .crowning = Stops}}, // Dameo
    {281,
     {.squares = All,
      .start = "+/+",
      .steps = Ahead,
      .captures = South | Ahead | Sides,
      .kings = Short,
      .kingSteps = Straight | Diagonals,
      .kingCaptures = Straight | Diagonals,
      .crowning = Stops}}, // Gothic

    // hexagons: X starts on the left
    {253,
     {.board = Hexagon61,
      .squares = All,
      .start = "/#/##/###/####/###/##/#",
      .steps = HexAhead,
      .captures = HexAll,
      .kingSteps = HexAll,
      .kingCaptures = HexAll,
      .landsToGoOn = false,
      .duty = MostPieces}}, // HexDame
    {255,
     {.board = Hexagon61,
      .squares = All,
      .start = "##/##/###/###/####/###/###/##/##",
      .steps = HexAhead,
      .captures = HexAll,
      .kingSteps = HexAll,
      .kingCaptures = HexAll,
      .landsToGoOn = false,
      .crownedAt = FarCorner}}, // Pskov
    {254,
     {.board = Hexagon91,
      .squares = All,
      .start = "/.#####/..####/...###",
      .steps = HexAll,
      .captures = HexAll,
      .kingSteps = HexAll,
      .kingCaptures = HexAll,
      .landsToGoOn = false,
      .borderFirst = true,
      .crownedAt = Nowhere}}, // Kruzno
};

} // namespace

Rules const& rulesOf(int gameCode) {
    auto const* variant = std::ranges::find(variants, gameCode, &Variant::gameCode);
    assert(variant != std::end(variants));
    return variant->rules;
}

} // namespace draughts
