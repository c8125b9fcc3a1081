#include "games/puzzles/toursearch.h"

#include "core/sets/grid64.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <iomanip>
#include <sstream>

namespace knightTour {

namespace {

using Squares = uint64_t;
using nuvik::bit;

// Their order decides which tour is found.
constexpr nuvik::CellStep JUMPS[] = {{1, 2}, {2, 1}, {2, -1}, {1, -2}, {-1, -2}, {-2, -1}, {-2, 1}, {-1, 2}};

class Search {
public:
    explicit Search(int size)
        : m_targets(size * size)
        , m_reach(size * size) {
        for (int square = 0; square < size * size; ++square)
            for (nuvik::CellStep const jump : JUMPS) {
                int const column = square % size + jump.col, row = square / size + jump.row;
                if (column < 0 || column >= size || row < 0 || row >= size) continue;
                m_targets[square].push_back(row * size + column);
                m_reach[square] |= bit(row * size + column);
            }
    }

    // Goes on from the square over all the free ones, or leaves the tour as it was.
    bool visit(int square, Squares free) {
        m_tour.push_back(square);
        if (!free) return true;
        auto const [targets, count] = candidates(square, free);
        for (int i = 0; i < count; ++i)
            if (visit(targets[i], free & ~bit(targets[i]))) return true;
        m_tour.pop_back();
        return false;
    }

    Tour m_tour;

private:
    struct Candidates {
        std::array<int, std::size(JUMPS)> targets{};
        int count = 0;
    };

    // Warnsdorff's rule: the square with the fewest ways on comes first, equal ones in the order of the
    // jumps.
    Candidates candidates(int square, Squares free) const {
        auto const waysOn = [&](int target) { return std::popcount(m_reach[target] & free); };
        Candidates list;
        for (int target : m_targets[square]) {
            if (!(free & bit(target))) continue;
            int const ways = waysOn(target);
            // This is the last chance to get there, and it would be the end.
            if (ways == 0 && free != bit(target)) return {};
            int place = list.count++;
            for (; place > 0 && waysOn(list.targets[place - 1]) > ways; --place)
                list.targets[place] = list.targets[place - 1];
            list.targets[place] = target;
        }
        return list;
    }

    std::vector<std::vector<int>> m_targets; // of each square, in the order of the jumps
    std::vector<Squares> m_reach;            // the same as sets
};

} // namespace

Tour solveKnightTour(int size, int start) {
    if (!canStart(size, start)) return {};
    Squares const all = nuvik::Grid64(size, size).all;
    Search search(size);
    search.visit(start, all & ~bit(start));
    return search.m_tour;
}

std::string print(int size, Tour const& tour) {
    std::ostringstream text;
    for (int square = 0; square < size * size; ++square)
        text << std::setw(3) << std::ranges::find(tour, square) - tour.begin() + 1
             << (square % size == size - 1 ? '\n' : ',');
    return text.str();
}

} // namespace knightTour
