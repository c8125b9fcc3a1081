// The key of a position that is made of sets of several words.
#pragma once

#include "core/board/hashkeys.h"
#include "core/sets/cellset.h"

// The number is all else that the position holds.
template<int... WORDS>
constexpr uint64_t keyOfSets(uint64_t number, mylb::uXInteger<WORDS> const&... sets) {
    uint64_t key = mixBits(number);
    auto const add = [&](auto const& set) {
        for (uint64_t const word : set.words) key = mixBits(key ^ word);
    };
    (add(sets), ...);
    return key;
}
