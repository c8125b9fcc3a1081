// What sets the games of the camelot family apart: the board, the army, and how the computer plays.
#pragma once

#include "core/board/codes.h"
#include "core/sets/hopboard.h"

#include <string_view>
#include <vector>

struct CamelotWeights {
    double men, advance, bestAdvance, inCastle;
};

struct CamelotVersion {
    static CamelotVersion const CAMELOT, CAM, CAMETTE, CHIVALRY;

    wchar_t const* pages; // how the keys of its rule texts begin
    // White's half from its castle on: "m" a man, "K" a knight, a blank no cell. Black's is turned round.
    std::vector<std::string_view> rows;
    std::wstring_view firstMoves; // the computer draws one of them
    CamelotWeights weights;
    int knightDivisor;                // so many men add a man's worth to each knight of their side
    std::vector<int> beam, beamOfFew; // the second when a side is down to two pieces
};

// The board of a version.
struct CamelotField {
    using Set = HopBoard::Set;

    CamelotField(CamelotVersion const&, int rows, int cols);

    HopBoard board;
    Set cells;     // without the corners that are cut off
    Set castle[2]; // a side's own
    Set start[2], startKnights;
    int distance[2][HopBoard::MOST_CELLS] = {}; // steps to the castle that a side attacks
};
