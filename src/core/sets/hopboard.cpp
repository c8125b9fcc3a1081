#include "core/sets/hopboard.h"

#include <algorithm>
#include <cstdlib>

HopBoard::HopBoard(int rows, int cols)
    : m_cells(rows * cols) {
    for (int cell = 0; cell < cellCount(); ++cell) {
        m_all.add(cell);
        Links& links = m_cells[cell];
        links.row = cell / cols;
        links.col = cell % cols;
        for (nuvik::CellStep const step : nuvik::CELL_STEPS) {
            auto const after = [&](int steps) {
                int const row = links.row + steps * step.row, col = links.col + steps * step.col;
                return row >= 0 && row < rows && col >= 0 && col < cols ? row * cols + col : -1;
            };
            if (after(1) >= 0) links.neighbours.add(after(1));
            if (after(2) >= 0) links.hops[links.hopCount++] = {uint8_t(after(1)), uint8_t(after(2))};
        }
    }
}

int HopBoard::steps(int cell, Set const& goal) const {
    int fewest = MOST_CELLS;
    for (int const other : goal) {
        Links const &a = m_cells[cell], &b = m_cells[other];
        fewest = std::min(fewest, std::max(std::abs(a.row - b.row), std::abs(a.col - b.col)));
    }
    return fewest;
}

HopBoard::Set HopBoard::singleHops(int from, Set const& hurdles, Set const& free) const {
    Set landings;
    for (Hop const hop : hops(from))
        if (hurdles.has(hop.over) && free.has(hop.to)) landings.add(hop.to);
    return landings;
}

// Breadth first, so that each landing is found by its shortest chain.
HopBoard::Chains HopBoard::chains(int from, Set const& firstLandings, Set const& hurdles,
                                  Set const& free) const {
    Chains found;
    found.m_start = from;
    std::array<uint8_t, MOST_CELLS> queue;
    int count = 0;
    auto const land = [&](int cell, int before) {
        found.ends.add(cell);
        found.m_cameFrom[cell] = uint8_t(before);
        queue[count++] = uint8_t(cell);
    };
    for (int const cell : firstLandings) land(cell, from);
    for (int next = 0; next < count; ++next)
        for (Hop const hop : hops(queue[next]))
            if (hurdles.has(hop.over) && free.has(hop.to) && !found.ends.has(hop.to))
                land(hop.to, queue[next]);
    return found;
}

std::vector<int> HopBoard::Chains::wayTo(int end) const {
    std::vector<int> way{end};
    while (way.back() != m_start) way.push_back(m_cameFrom[way.back()]);
    std::ranges::reverse(way);
    return way;
}
