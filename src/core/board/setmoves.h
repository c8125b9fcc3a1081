// Lists of moves from sets of cells, of one word or of several. The cells come in ascending order.
#pragma once

#include "core/board/move.h"
#include "core/sets/board64.h"
#include "core/sets/cellset.h"

namespace nuvik {
template<int WORDS>
constexpr mylb::uXInteger<WORDS> cellsOf(mylb::uXInteger<WORDS> const& set) {
    return set;
}
} // namespace nuvik

// Adds a move from the cell (-1: a drop) to each of the targets, and answers the end of the list.
XMove* addMoves(XMove* list, int from, auto const& targets) {
    for (int const to : nuvik::cellsOf(targets)) *list++ = {from, to};
    return list;
}

// Lists the moves of each of the men to the cells that `targets` gives for its cell, and answers their
// number.
int listMoves(XMove* list, auto const& men, auto targets) {
    XMove* end = list;
    for (int const from : nuvik::cellsOf(men)) end = addMoves(end, from, targets(from));
    return int(end - list);
}

// The same for moves of one cell: drops and removals.
int listDrops(XMove* list, auto const& targets) { return int(addMoves(list, -1, targets) - list); }
