// Positions that the search has valued already.
#pragma once

#include "core/codes.h"

#include <cstdint>
#include <cstdlib>
#include <memory>

class MyTranspositionTable {
public:
    enum Bound : uint8_t { bound_EXACT, bound_LOWER, bound_UPPER };

    // What a search from this position, with this side to move, down to this depth, is worth to that side.
    struct Entry {
        uint64_t key;
        double value;
        uint32_t generation; // 0: free
        int8_t level, horizon;
        Bound bound;
        uint8_t side;
    };

    static constexpr int MIN_BITS = 10, DEFAULT_BITS = 22, MAX_BITS = 28;

    // 2^bits entries, or as many as there is room for. Empties the table if it is there.
    void init(int bits);
    void clear() { ++m_generation; }

    Entry const* find(uint64_t key, STONE side, int level, int horizon) const {
        Entry const& entry = m_entries[slot(key, level)];
        bool const same = entry.generation == m_generation && entry.key == key && entry.side == side &&
                          entry.level == level && entry.horizon == horizon;
        return same ? &entry : nullptr;
    }
    void store(uint64_t key, STONE side, int level, int horizon, double value, Bound bound) {
        m_entries[slot(key, level)] = {key,   value,        m_generation, int8_t(level), int8_t(horizon),
                                       bound, uint8_t(side)};
    }

    bool m_ready = false;
    uint64_t m_capacity = 0;

private:
    // A position met at several levels has an entry for each.
    uint64_t slot(uint64_t key, int level) const {
        return (key + uint64_t(level) * 0x9E3779B97F4A7C15) & m_mask;
    }

    struct Free {
        void operator()(Entry* entries) const { std::free(entries); }
    };
    std::unique_ptr<Entry[], Free> m_entries;
    uint64_t m_mask = 0;
    uint32_t m_generation = 1;
};

extern MyTranspositionTable g_myTranspositionTable;
