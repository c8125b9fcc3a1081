// The keys of the last positions of a game. It lives inside a position, so that the search sees repetition
// as the players do, and a take-back brings it back.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

template<int N>
class RecentKeys {
public:
    void add(uint64_t key) { m_keys[m_added++ % N] = key; }

    // The key added so many half-moves before the last one, which is 0 ago. 0: too long ago, or never.
    uint64_t ago(int halfMoves) const {
        return halfMoves < size() ? m_keys[(m_added - 1 - unsigned(halfMoves)) % N] : 0;
    }

    int count(uint64_t key) const { return int(std::count(m_keys.begin(), m_keys.begin() + size(), key)); }
    int size() const { return int(std::min(m_added, unsigned(N))); }

private:
    std::array<uint64_t, N> m_keys{};
    unsigned m_added = 0;
};
