// What a sentence tells of a move: "take his bishop with my queen", "the left rook two up", "castle long".
#pragma once
#include "core/board/cell.h"
#include "talk/ways.h"

#include <optional>
#include <string>
#include <vector>

namespace chat {

struct MoveWords {
    bool castles = false, takes = false, goesFar = false, pushes = false;
    std::optional<STONE_TYPE> kind, taken;
    std::vector<CELL*> cells;          // it begins or ends on one of them
    std::optional<CELL const*> begins; // null: nowhere
    Way way, which;                    // "the left one" is the one that stands farthest to the left
    int rank = 1;                      // 2: "the second one from the left"
    int steps = 0, tile = 0;

    bool isEmpty() const;
};
MoveWords moveWordsIn(std::wstring const& sentence);

bool isWalk(); // a keeper goes through his warehouse, in no diagonals

} // namespace chat
