// Connected cells, for sets of one word or of several.
#pragma once

namespace nuvik {

// The seeds, and all cells within the set that are joined to them. `neighbours` answers for a whole set.
template<class Set>
constexpr Set floodFill(Set seeds, Set const& within, auto neighbours) {
    for (Set before{}; seeds != before;) {
        before = seeds;
        seeds = seeds | (neighbours(seeds) & within);
    }
    return seeds;
}

} // namespace nuvik
