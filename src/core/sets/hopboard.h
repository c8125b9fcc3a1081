// A board of up to 256 cells on which a piece steps to a cell beside it, or hops over that cell to the one
// behind, and from there on and on.
#pragma once

#include "core/sets/cellset.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

class HopBoard {
public:
    using Set = mylb::uXInteger<4>;
    static constexpr int MOST_CELLS = 256;

    struct Hop {
        uint8_t over, to;
    };

    // Where the chains of hops of one piece end, and the shortest way to each of those cells.
    class Chains {
    public:
        Set ends; // a game may strike out those where its piece mustn't stop

        std::vector<int> wayTo(int end) const; // from the start on

    private:
        friend HopBoard;
        int m_start = 0;
        std::array<uint8_t, MOST_CELLS> m_cameFrom; // of the cells reached only
    };

    HopBoard() = default;
    HopBoard(int rows, int cols);

    int cellCount() const { return int(m_cells.size()); }
    int mirror(int cell) const { return cellCount() - 1 - cell; } // in the board's centre
    Set const& all() const { return m_all; }
    Set const& neighbours(int cell) const { return m_cells[cell].neighbours; }
    std::span<Hop const> hops(int cell) const { return {m_cells[cell].hops.data(), m_cells[cell].hopCount}; }
    int steps(int cell, Set const& goal) const; // to the nearest of those cells
    int squaredDistance(int a, int b) const {
        int const rows = m_cells[a].row - m_cells[b].row, cols = m_cells[a].col - m_cells[b].col;
        return rows * rows + cols * cols;
    }

    Set singleHops(int from, Set const& hurdles, Set const& free) const;
    // Those that begin with a hop to one of the first landings.
    Chains chains(int from, Set const& firstLandings, Set const& hurdles, Set const& free) const;

private:
    struct Links {
        int row = 0, col = 0;
        Set neighbours;
        std::array<Hop, 8> hops{};
        size_t hopCount = 0;
    };

    Set m_all;
    std::vector<Links> m_cells;
};
