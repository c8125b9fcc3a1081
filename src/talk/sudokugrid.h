// The sudoku on the board: what its digits allow, and what a sentence names of it. It is read as the person
// sees it.
#pragma once
#include "core/game/basegame.h"

#include <array>
#include <bit>
#include <optional>
#include <string>
#include <vector>

namespace chat {

constexpr int SUDOKU_SIDE = 9;

using Digits = unsigned; // bit 0 is the 1
constexpr Digits only(int digit) { return 1u << (digit - 1); }
constexpr int lowest(Digits digits) { return std::countr_zero(digits) + 1; }
std::wstring digitsIn(Digits);
std::wstring withArticle(int digit); // "an 8"

std::wstring nameOf(CELL const&);
int digitOn(CELL const&);                                                     // 0: none
std::array<Digits, SUDOKU_SIDE * SUDOKU_SIDE> fittingDigits(BaseGame const&); // by cell
std::wstring solutionOf(BaseGame const&);                                     // empty: it is unknown

struct Step {
    CELL const* cell;
    int digit; // 0: none is certain
    std::wstring reason;
    std::wstring proof = {}; // the reason for that, as a sentence
};
// Those at a glance. What only a wrong digit of the person suggests is none of them.
std::vector<Step> certainSteps(BaseGame const&, Digits among = ~0u);
// One of the digits that is certain at a glance, else the cell with the fewest. Nothing: every cell is
// filled.
std::optional<Step> easiestStep(BaseGame const&, Digits among = ~0u);

struct GridPart {
    std::wstring kind; // "row", "column", "box" or "digit"
    std::wstring name; // "row 3", "the top left box"
    int missing;
    Digits digits; // that are missing
};
std::vector<GridPart> fullestParts(); // one of each kind; none: every cell is filled

// "its row has one on b5"; empty: its row, column and box lack that digit.
std::wstring whyDigitIsBarred(CELL const&, int digit);

std::vector<int> digitsNamedIn(std::wstring const& sentence); // "the 7s", "nines"
int digitNamedIn(std::wstring const& sentence);               // the first of them; 0: none
CELL const* cellNamedIn(std::wstring const& sentence);        // null: no single one
// The "box" of "this box" or "a whole box"; empty: the sentence points at no part.
std::wstring partPointedAt(std::wstring const& sentence);
// A question back, if no click and no name tells which part that is; empty: it is known.
std::wstring whichPart(std::wstring const& sentence);
std::vector<CELL const*> partAround(CELL const&, std::wstring const& part);
// Of the row, column or box that is named, pointed at, or holds the named cell; else of the whole grid.
std::vector<CELL const*> cellsMeant(std::wstring const& sentence);

} // namespace chat
