// A beam says how many moves the search follows at each depth from the root; its last width repeats.
#pragma once

#include "core/play/engine.h"

#include <algorithm>
#include <span>

namespace nuvik {

constexpr int beamWidth(std::span<int const> beam, int level) {
    return beam[std::min(size_t(ROOT_LEVEL - level), beam.size() - 1)];
}

// Then the position has lost only if the moves beyond the beam lose, too.
constexpr bool isBeamLost(double best) { return best <= -WIN_VALUE; }

} // namespace nuvik
