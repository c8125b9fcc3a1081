#include "games/camelot/version.h"

// clang-format off
CamelotVersion const CamelotVersion::CAMELOT{
    .pages = L"camelot",
    .rows = {"     ..     ",
             "  ........  ",
             " .......... ",
             "............",
             "............",
             "..KmmmmmmK..",
             "...KmmmmK..."},
    .firstMoves = L"d7-b7 d7-d5 d7-f5 d7-b5 i7-k7 i7-i5 i7-k5 i7-g5 g6-i8 j6-h8 e7-c5 e7-e5 e7-c7 e7-g5 "
                  L"f7-f5 f7-j5 f7-j7 f7-h5 f7-b7 f7-d5 g7-g5 g7-k7 g7-i5 g7-c5 g7-c7 g7-e5 h7-j5 h7-h5 "
                  L"h7-j7 h7-f5 d6-d8 d6-f8 d6-b6 e6-e8 e6-c8 e6-g8 f6-f8 f6-d8 f6-h8 g6-g8 g6-e8 g6-i8 "
                  L"h6-h8 h6-f8 h6-j8 i6-i8 i6-g8 i6-k6",
    .weights = {300, 1, 10, 300},
    .knightDivisor = 12,
    .beam = {29, 19, 19, 15, 15, 12, 12, 8, 4, 2},
    .beamOfFew = {29, 29, 29, 25, 25, 15, 15, 8, 4, 2}};

CamelotVersion const CamelotVersion::CAM{
    .pages = L"cam",
    .rows = {"   .   ",
             "  ...  ",
             " ..... ",
             "..K.K..",
             ".mmmmm."},
    .firstMoves = L"f5-e6 b5-c6 d5-d6 b5-c6",
    .weights = {200, 1, 10, 250},
    .knightDivisor = 6,
    .beam = {49, 49, 39, 35, 35, 25, 25, 8, 4, 2},
    .beamOfFew = {49, 49, 39, 35, 35, 25, 25, 8, 4, 2}};

CamelotVersion const CamelotVersion::CAMETTE{
    .pages = L"camette",
    .rows = {"  .  ",
             " .K. ",
             ".mmm."},
    .firstMoves = L"d3-e3 b3-a3 c3-d2 c3-b2 c3-e3 c3-a3 d3-d2 b3-b2 d3-c4 b3-c4",
    .weights = {80, 1, 10, 200},
    .knightDivisor = 4,
    .beam = CAM.beam,
    .beamOfFew = CAM.beam};

CamelotVersion const CamelotVersion::CHIVALRY{
    .pages = L"chivalry",
    .rows = {"      ..      ",
             "   ........   ",
             "  ..........  ",
             " ............ ",
             "..............",
             "..KKmmmmmmKK..",
             "..KKmmmmmmKK.."},
    .firstMoves = L"h7-h8 g7-g8 i7-i8",
    .weights = {300, 1, 30, 300},
    .knightDivisor = 10,
    .beam = {19, 19, 19, 15, 15, 12, 12, 8, 4, 2},
    .beamOfFew = CAMELOT.beamOfFew};
// clang-format on

CamelotField::CamelotField(CamelotVersion const& version, int rows, int cols)
    : board(rows, cols)
    , cells(board.all()) {
    for (int index = 0; index < int(version.rows.size()) * cols; ++index)
        for (STONE const side : {STONE_X, STONE_O}) {
            char const sign = version.rows[index / cols][index % cols];
            int const cell = side == STONE_X ? index : board.mirror(index);
            if (sign == ' ') cells.remove(cell);
            if (sign == '.' && index < cols) castle[side].add(cell);
            if (sign == 'm' || sign == 'K') start[side].add(cell);
            if (sign == 'K') startKnights.add(cell);
        }
    for (int const cell : cells)
        for (STONE const side : {STONE_X, STONE_O})
            distance[side][cell] = board.steps(cell, castle[otherSide(side)]);
}
