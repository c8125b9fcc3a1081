// Positions that the search has valued already.
#pragma once

#include "core/board/hashkeys.h"

#include <cstdlib>
#include <memory>

class MyTranspositionTable {
public:
    static constexpr int MIN_BITS = 10, DEFAULT_BITS = 23, MAX_BITS = 28;

    // 2^bits entries of 16 bytes, or as many as there is room for. Empties the table if it is there.
    void init(int bits);
    void clear() { ++m_generation; }

    // Names a position with its side to move, searched between these levels. A position that is met at
    // several levels has an entry for each.
    uint64_t tag(uint64_t key, STONE side, int level, int horizon) const {
        uint64_t const search =
            uint64_t(m_generation) << 32 | uint64_t(side) << 16 | uint64_t(level) << 8 | uint64_t(horizon);
        return (mixBits(key ^ mixBits(search)) & ~BOUNDS) | IN_USE;
    }

    // Its value, for the side to move there, if it is known well enough for this window; else null.
    double const* find(uint64_t tag, double low, double high) const {
        Entry const& entry = m_entries[tag >> 3 & m_mask];
        if ((entry.tag & ~BOUNDS) != tag) return nullptr;
        uint64_t const bound = entry.tag & BOUNDS;
        bool const answers = bound == EXACT || (bound == AT_LEAST ? entry.value >= high : entry.value <= low);
        return answers ? &entry.value : nullptr;
    }
    void store(uint64_t tag, double value, double low, double high) {
        uint64_t const bound = value >= high ? AT_LEAST : value <= low ? AT_MOST : EXACT;
        m_entries[tag >> 3 & m_mask] = {tag | bound, value};
    }

    bool m_ready = false;
    uint64_t m_capacity = 0;

private:
    // The two lowest bits of a stored tag tell what the value is; the next is set in every entry in use.
    static constexpr uint64_t EXACT = 0, AT_LEAST = 1, AT_MOST = 2, BOUNDS = 3, IN_USE = 4;
    struct Entry {
        uint64_t tag;
        double value;
    };
    struct Free {
        void operator()(Entry* entries) const { std::free(entries); }
    };
    std::unique_ptr<Entry[], Free> m_entries;
    uint64_t m_mask = 0;
    uint32_t m_generation = 1;
};

extern MyTranspositionTable g_myTranspositionTable;
