// The key of a position that is made of sets of cells.
#pragma once

#include "core/board/hashkeys.h"

// State: whatever else tells it from others.
template<class... Sets>
constexpr uint64_t keyOfSets(uint64_t state, Sets const&... sets) {
    uint64_t key = mixBits(state);
    for (auto const& set : {sets...})
        for (uint64_t const word : set.words) key = mixBits(key ^ word);
    return key;
}
