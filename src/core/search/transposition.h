// Positions that the search has valued already.
#pragma once

#include "core/board/hashkeys.h"
#include "core/play/engine.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <optional>

class MyTranspositionTable {
public:
    static constexpr int MIN_BITS = 10, DEFAULT_BITS = 23, MAX_BITS = 28;

    // A position with its side to move, and where a search has met it.
    struct Tag {
        uint64_t hash = 0;
        int ply = 0;   // below the root
        int depth = 0; // above the horizon; -1 for all that lies below it
    };

    // 2^bits entries of 16 bytes, or as many as there is room for. Empties the table if it is there.
    void init(int bits);
    void clear() { ++m_generation; }

    Tag tag(uint64_t key, STONE side, int level, int horizon) const {
        return {mixBits(key ^ mixBits(uint64_t(m_generation) << 32 | uint64_t(side))), ROOT_LEVEL - level,
                std::max(level - horizon, -1)};
    }

    // Its value for the side to move, if it was searched as deep and is known well enough for this window.
    std::optional<double> find(Tag const& tag, double low, double high) const {
        Entry const& entry = slot(tag);
        if (!entry.holds(tag) || entry.depth < tag.depth) return {};
        double const value = sooner(entry.value, -tag.ply);
        if (entry.bound == EXACT || (entry.bound == AT_LEAST ? value >= high : value <= low)) return value;
        return {};
    }

    // The cells of the move that was best there at whatever depth; none: it isn't known.
    XMove bestMove(Tag const& tag) const {
        Entry const& entry = slot(tag);
        return entry.holds(tag) ? XMove{entry.from, entry.to} : XMove{};
    }

    // Where no move has reached the window, none is known to be best, and the earlier one stays.
    void store(Tag const& tag, double value, double low, double high, XMove best = {}) {
        Bound const bound = value >= high ? AT_LEAST : value <= low ? AT_MOST : EXACT;
        if (bound == AT_MOST) best = bestMove(tag);
        slot(tag) = {sooner(value, tag.ply), checkOf(tag), best.from, best.to, tag.depth, bound};
    }

    bool m_ready = false;
    uint64_t m_capacity = 0;

private:
    enum Bound : unsigned { UNUSED, EXACT, AT_LEAST, AT_MOST };
    struct Entry {
        double value; // the distance of a win or a loss counts from this position
        uint32_t check;
        int from : 11, to : 11, depth : 8;
        Bound bound : 2;

        bool holds(Tag const& tag) const { return check == checkOf(tag) && bound != UNUSED; }
    };
    struct Free {
        void operator()(Entry* entries) const { std::free(entries); }
    };

    static uint32_t checkOf(Tag const& tag) { return uint32_t(tag.hash >> 32); }
    static double sooner(double value, int plies) {
        return isDecided(value) ? std::copysign(std::max(std::abs(value) + plies, WIN_VALUE), value) : value;
    }
    Entry& slot(Tag const& tag) const { return m_entries[tag.hash & m_mask]; }

    std::unique_ptr<Entry[], Free> m_entries;
    uint64_t m_mask = 0;
    uint32_t m_generation = 1;
};

extern MyTranspositionTable g_myTranspositionTable;
