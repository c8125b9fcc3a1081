// Endings of kings against a lone king on an 8x8 board whose long diagonal runs from cell 0 to cell 63.
#pragma once

#include "games/draughts/rules.h"

namespace draughts {

// What these kings have gained on the way to catch the enemy; 0 if that has more than one.
int kingsAgainstOne(Rules const&, uint64_t kings, uint64_t enemy, bool secondMove);

} // namespace draughts
