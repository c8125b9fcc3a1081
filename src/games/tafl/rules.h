// Tafl: attackers all round, a king and his defenders in the middle. The king wins by escaping, the attackers
// by taking him. Pieces move along rows and columns; a man is taken when the mover encloses him.
//
// What sets the games of the family apart is data.
#pragma once

#include "core/board/codes.h"
#include "core/sets/cellset.h"

#include <span>

// Places counted from the centre. Each stands for its mirror images, too.
struct TaflLayout {
    std::span<nuvik::CellStep const> defenders, attackers;
    int spareAttackers = 0; // so many more may be set up
};

namespace tafl_layout {
extern TaflLayout const TABLUT, TAWLBWRDD, HNEFATAFL, PAPILLON, BRANDUB_CROSS, BRANDUB_RING, ARD_RI,
    BREAKTHRU;
}

struct TaflRules {
    enum ByTwo { never, everywhere, awayFromThrone }; // is the king taken between two attackers?

    int size = 9;
    TaflLayout const* layout = &tafl_layout::TABLUT;
    STONE attackers = STONE_O;
    bool slidingMoves = true;  // else one step
    bool cornerEscape = false; // else any cell of the edge; corners are hostile to men, who can't go there
    bool kingReentersThrone = false;
    bool armedKing = false; // he takes, and helps to take
    ByTwo kingCapturedByTwo = never;
    bool hostileThrone = true;   // while it is empty a man is taken against it
    bool cornersEnclose = false; // a corner counts as an attacker beside the king
};

// The rules as sets of cells.
struct TaflField {
    using Set = nuvik::u128Integer;

    explicit TaflField(TaflRules const& = {});

    TaflRules rules;
    nuvik::Board128 const* board;
    STONE attackers, defenders;
    int throne;
    Set start[2];
    Set corners, escapes;
    Set pieceTargets, kingTargets;
    Set hostile;    // to men, while empty
    Set kingWalls;  // close a side of the king, as the edge does
    Set takenByTwo; // where two attackers are enough for the king
};
