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

constexpr int MOST_STEPS = 300'000; // a twentieth of a second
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
                if ((column + row) % 2) m_dark |= bit(row * size + column);
            }
    }

    // Goes on from the square over all the free ones, or leaves the tour as it was.
    bool visit(int square, Squares free) {
        m_tour.push_back(square);
        if (!free) return true;
        if (++m_steps > MOST_STEPS || isHopeless(square, free)) {
            m_tour.pop_back();
            return false;
        }
        auto const [targets, count] = candidates(square, free);
        for (int i = 0; i < count; ++i)
            if (visit(targets[i], free & ~bit(targets[i]))) return true;
        m_tour.pop_back();
        return false;
    }

    Tour m_tour;
    int m_steps = 0;

private:
    // A free square with one way in has to be the next or the last. The last one's colour is certain.
    bool isHopeless(int square, Squares free) const {
        bool const isLastDark = bool(m_dark & bit(square)) != std::popcount(free) % 2;
        int narrow = 0, last = 0;
        for (int other : nuvik::cellsOf(free)) {
            if (std::popcount(m_reach[other] & free) != 1) continue;
            ++narrow;
            if (m_reach[other] & bit(square)) continue;
            ++last;
            if (bool(m_dark & bit(other)) != isLastDark) return true;
        }
        return last > 1 || narrow > 2;
    }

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
    Squares m_dark = 0;
};

} // namespace

std::optional<Tour> solveKnightTour(int size, Tour const& visited) {
    if (!canStart(size, visited.front())) return Tour();
    Squares free = nuvik::Grid64(size, size).all;
    for (int square : visited) free &= ~bit(square);
    Search search(size);
    search.m_tour.assign(visited.begin(), visited.end() - 1);
    if (search.visit(visited.back(), free)) return search.m_tour;
    if (search.m_steps > MOST_STEPS) return std::nullopt;
    return Tour();
}

std::string print(int size, Tour const& tour) {
    std::ostringstream text;
    for (int square = 0; square < size * size; ++square)
        text << std::setw(3) << std::ranges::find(tour, square) - tour.begin() + 1
             << (square % size == size - 1 ? '\n' : ',');
    return text.str();
}

} // namespace knightTour
