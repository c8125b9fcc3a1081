// The records of a move: a candidate of the search, a parsed text, an entry of the history.
#pragma once

#include "core/board/codes.h"

#include <cstdint>
#include <string>

constexpr int MAX_MOVES = 4000; // capacity of a move list

// A candidate of move lists and of the search's best line. first -1: a pass, or the end of a line.
struct GAMEMOVE {
    int first = -1;  // destination
    int second = -1; // source, -1 for a move of one cell
    int active = 0;  // forcing: the search follows it beyond its horizon
    STONE_TYPE type = type_STONE;
    double value = 0;
};

// The highest rank of `active`: a capture that the rules demand. Beyond the horizon the search follows it
// even if it is the only move, so that no exchange is valued half-way.
constexpr int COMPULSORY = 1000;

constexpr int MOVE_RESIGNED = -2; // in both cells of an XMove

struct XMove {
    int from = -1;
    int to = -1;
    STONE_TYPE type = type_STONE; // promotion, drop or dice

    bool operator==(XMove const&) const = default;
};

struct XMoveH {
    int from = -1;
    int to = -1;
    STONE_TYPE typeTo = type_STONE;   // on the destination after the move
    STONE_TYPE typeFrom = type_STONE; // on the source before it
    std::wstring comment;
    std::wstring board;   // board text after the move
    std::wstring text;    // the move's own text, printed as it stands
    double duration = 0;  // seconds
    double gameValue = 0; // for the mover, as the game judged it
    STONE side = STONE_X;
    int moveValue = 0;
    uint64_t key = 0;
};
