// What tells one draughts game from another. Sides are 0 (X, moves first, starts on the low rows) and 1 (O);
// the directions of a rule are those of X, O goes the opposite ways.
#pragma once

#include <cstdint>

namespace draughts {

enum class Board : uint8_t { Square8, Square10, Rows8Of10, Square12, Hexagon61, Hexagon91 };
enum class Squares : uint8_t { Even, Odd, All }; // by the sum of row and column

// Sets of neighbour directions, as the board numbers them.
using Directions = uint8_t;
constexpr Directions North = 1, South = 2, West = 4, East = 8, NorthWest = 16, SouthEast = 32, NorthEast = 64,
                     SouthWest = 128;
constexpr Directions Ahead = SouthEast | SouthWest, Diagonals = Ahead | NorthEast | NorthWest;
constexpr Directions Sides = West | East, Straight = North | South | Sides;
constexpr Directions HexAhead = 1 | 2 | 4, HexAll = 63;

// LandBehind: they fly, but stop right behind a taken piece.
enum class Kings : uint8_t { Short, Flying, LandBehind };
enum class Duty : uint8_t { Free, MostPieces, MostKings }; // which captures a side may choose from
enum class Taken : uint8_t { StayToTheEnd, LeaveAtOnce, KingsBecomeMen, GoUnder };
enum class Crowning : uint8_t { GoesOnAsKing, Stops, GoesOnAsMan }; // a man on a crowning cell in mid-capture
enum class CrownedAt : uint8_t { FarSide, FarCorner, Nowhere };

struct Rules {
    Board board = Board::Square8;
    Squares squares = Squares::Even;
    char const* start = "+/+/+"; // X's men row by row: '#' a man, '+' a full row

    Directions steps = Ahead;
    Directions captures = Diagonals;
    bool jumpsOwn = false;    // a man may jump an own piece to the free cell behind it
    bool movesInLine = false; // a man may pass a line of own men

    Kings kings = Kings::Flying;
    Directions kingSteps = Diagonals;
    Directions kingCaptures = Diagonals;
    bool landsToGoOn = true; // a king lands where it can take across, if it can
    bool killer = false;     // a king stops right behind a taken king, unless it can go on from there

    Duty duty = Duty::Free;
    bool kingsFirst = false;
    bool menTakeKings = true;
    bool mayTurnBack = true;  // within a capture
    bool borderFirst = false; // pieces on the border have to leave it first

    Taken taken = Taken::StayToTheEnd;
    Crowning crowning = Crowning::GoesOnAsKing;
    CrownedAt crownedAt = CrownedAt::FarSide;

    bool twoMoves = false;     // each side makes two moves in a row
    bool giveAway = false;     // who has no piece or no move wins
    bool opensAtRandom = true; // the computer's first move of a game

    bool operator==(Rules const&) const = default;
};

struct Variant {
    int gameCode;
    wchar_t const *movesPage, *historyPage; // keys of its texts, without "_move" and "_history"
    Rules rules;
    wchar_t const* aliases = L""; // separated by commas
};

// A code that is no draughts game is our own mistake.
Variant const& variantOf(int gameCode);
inline Rules const& rulesOf(int gameCode) { return variantOf(gameCode).rules; }

// The other starts of Turkish draughts, as sub-codes.
enum TurkishStart { PillarsOfHercules = 4, Stairs = 8, Trident = 16, Plane = 32, BallInColumns = 64 };

// With the choice that a player made in the game's menu; one that doesn't exist is the standard rules.
Rules rulesOf(int gameCode, int subCode);

} // namespace draughts
