// The two kinds of board on which discs are turned. Both answer the same questions about sets of discs.
#pragma once

#include "core/board/board.h"
#include "core/sets/cellset.h"
#include "core/sets/grid64.h"
#include "games/othello/flips.h"

#include <algorithm>
#include <span>
#include <vector>

template<int WORDS>
class DiscBoard {
public:
    using Set = mylb::uXInteger<WORDS>;

    Set m_all;                      // where discs may lie
    STONE m_hole = STONE_OFF_BOARD; // what the other cells show

    void setWeight(std::span<int const> byCell) {
        m_weights.clear();
        for (int const cell : m_all) {
            auto const same = std::ranges::find(m_weights, byCell[cell], &Weight::value);
            if (same == m_weights.end())
                m_weights.push_back({byCell[cell], Set::of(cell)});
            else
                same->cells.add(cell);
        }
    }
    int weightOf(Set const& discs) const {
        int sum = 0;
        for (auto const& [value, cells] : m_weights) sum += value * (discs & cells).count();
        return sum;
    }

private:
    struct Weight {
        int value;
        Set cells;
    };
    std::vector<Weight> m_weights;
};

// 8 x 8, by shifting one word.
class SquareBoard : public DiscBoard<1> {
public:
    static constexpr Set CORNERS{{0x8100000000000081}};

    SquareBoard();

    static Set moves(Set own, Set enemy) { return {{nuvik::genOthelloMoves(own.words[0], enemy.words[0])}}; }
    static Set flips(int cell, Set own, Set enemy) {
        return {{nuvik::flippedBy(cell, own.words[0], enemy.words[0])}};
    }
    static Set around(Set cells) { return {{nuvik::Grid64(8, 8).around(cells.words[0])}}; }
    // Own corners, and own discs on their edges as far as the first enemy.
    static Set stable(Set own, Set enemy);
    // What the four edges are worth to their owner.
    static int checkEdge(Set own, Set enemy);
};

// Any shape of up to 128 cells, by following the cells' links.
class CellBoard : public DiscBoard<2> {
public:
    CellBoard() = default;
    // Of the cells that hold no hole.
    CellBoard(BaseBoard const&, STONE hole);

    // A disc on that cell makes those of its side on these edges stable.
    void addCorner(int cell, Set const& edges) { m_corners.push_back({cell, edges}); }

    Set moves(Set const& own, Set const& enemy) const;
    Set flips(int cell, Set const& own, Set const& enemy) const;
    Set around(Set const& cells) const;
    Set stable(Set const& own, Set const& enemy) const;

private:
    static constexpr int NOWHERE = 127; // beyond the edge: a cell that is in no set

    struct Links {
        std::array<uint8_t, 8> next; // by direction
        Set around;
    };
    struct Corner {
        int cell;
        Set edges;
    };

    std::vector<Links> m_links; // by cell
    std::vector<Corner> m_corners;
};
