// Sets of board cells, one bit a cell, and what a piece sees from a cell on a board of any size.
#pragma once

#include "core/sets/cellsteps.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace mylb {

// As many words as the board needs; cell 64 is the first bit of the second word.
template<int WORDS>
struct uXInteger {
    std::array<uint64_t, WORDS> words{};

    static constexpr uXInteger of(int cell) {
        uXInteger set;
        set.add(cell);
        return set;
    }

    constexpr bool has(int cell) const { return words[cell >> 6] >> (cell & 63) & 1; }
    constexpr void add(int cell) { words[cell >> 6] |= uint64_t(1) << (cell & 63); }
    constexpr void remove(int cell) { words[cell >> 6] &= ~(uint64_t(1) << (cell & 63)); }
    constexpr void move(int from, int to) {
        remove(from);
        add(to);
    }

    constexpr bool empty() const {
        uint64_t all = 0;
        for (uint64_t word : words) all |= word;
        return !all;
    }
    constexpr int count() const {
        int sum = 0;
        for (uint64_t word : words) sum += std::popcount(word);
        return sum;
    }

    // The lowest and the highest cell of a set that isn't empty. Without branches: which word it is can't be
    // foretold.
    constexpr int first() const {
        uint64_t word = words[0];
        int cell = 0;
        for (int i = 1; i < WORDS; ++i) {
            uint64_t const next = -uint64_t(word == 0);
            word |= words[i] & next;
            cell += 64 & next;
        }
        return cell + __builtin_ctzll(word);
    }
    constexpr int last() const {
        uint64_t word = words[WORDS - 1];
        int cell = 64 * WORDS - 1;
        for (int i = WORDS - 2; i >= 0; --i) {
            uint64_t const next = -uint64_t(word == 0);
            word |= words[i] & next;
            cell -= 64 & next;
        }
        return cell - __builtin_clzll(word);
    }

    // As a number: flips the lowest cell and all below it.
    constexpr uXInteger minusOne() const {
        uXInteger result;
        uint64_t borrow = 1;
        for (int i = 0; i < WORDS; ++i) {
            result.words[i] = words[i] - borrow;
            borrow &= words[i] == 0;
        }
        return result;
    }

    // Every cell moved up by so many numbers; a negative step moves down. Up to 63.
    constexpr uXInteger shifted(int step) const {
        uXInteger result;
        for (int i = 0; i < WORDS; ++i) {
            if (step >= 0) {
                result.words[i] = words[i] << step;
                if (i && step) result.words[i] |= words[i - 1] >> (64 - step);
            } else {
                result.words[i] = words[i] >> -step;
                if (i + 1 < WORDS) result.words[i] |= words[i + 1] << (64 + step);
            }
        }
        return result;
    }

    // The first word after every cell was moved down by so many numbers, any number of them.
    constexpr uint64_t rightShortShift(int step) const {
        uXInteger rest;
        std::copy(words.begin() + std::min(step >> 6, WORDS), words.end(), rest.words.begin());
        return rest.shifted(-(step & 63)).words[0];
    }

    // Only the cells of one diagonal that falls to the right: first those that begin in row 0, by column.
    constexpr void setLUDRMask(int diagonal, int rows, int cols) {
        *this = {};
        int row = diagonal < cols ? 0 : diagonal - cols + 1, col = diagonal < cols ? diagonal : 0;
        for (; row < rows && col < cols; ++row, ++col) add(row * cols + col);
    }

    // A "1" or "0" for each cell, from cell 0 on. Reading skips other characters.
    constexpr void fromString(std::string_view text) {
        *this = {};
        int cell = 0;
        for (char const c : text) {
            if (c == '1' && cell < 64 * WORDS) add(cell);
            cell += c == '0' || c == '1';
        }
    }
    static constexpr uint64_t u64FromString(std::string_view text) {
        uXInteger set;
        set.fromString(text);
        return set.words[0];
    }
    std::string to_string(int rows = WORDS, int cols = 64, bool rowZeroFirst = true) const { // a line a row
        std::string text;
        for (int line = 0; line < rows; ++line) {
            int const row = rowZeroFirst ? line : rows - 1 - line;
            for (int col = 0; col < cols; ++col) text += has(row * cols + col) ? '1' : '0';
            text += '\n';
        }
        return text;
    }

    friend constexpr uXInteger operator&(uXInteger a, uXInteger const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] &= b.words[i];
        return a;
    }
    friend constexpr uXInteger operator|(uXInteger a, uXInteger const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] |= b.words[i];
        return a;
    }
    friend constexpr uXInteger operator^(uXInteger a, uXInteger const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] ^= b.words[i];
        return a;
    }
    // The cells of a that are not in b.
    friend constexpr uXInteger operator-(uXInteger a, uXInteger const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] &= ~b.words[i];
        return a;
    }
    constexpr bool operator==(uXInteger const&) const = default;

    // for (int cell : set) visits the cells in ascending order.
    struct Iterator {
        uXInteger rest;
        int word = 0;

        constexpr void skipEmptyWords() {
            while (word < WORDS && !rest.words[word]) ++word;
        }
        constexpr int operator*() const { return word * 64 + std::countr_zero(rest.words[word]); }
        constexpr Iterator& operator++() {
            rest.words[word] &= rest.words[word] - 1;
            skipEmptyWords();
            return *this;
        }
        constexpr bool operator!=(Iterator const& end) const { return word != end.word; }
    };
    constexpr Iterator begin() const {
        Iterator first{*this};
        first.skipEmptyWords();
        return first;
    }
    constexpr Iterator end() const { return {{}, WORDS}; }
};

} // namespace mylb

namespace nuvik {

// The geometry of a board: cell = row * columns + column. Fetch it once, when the board is set up.
template<int WORDS>
class CellSets {
public:
    using Set = mylb::uXInteger<WORDS>;

    static CellSets const& of(int rows, int cols);

    int const m_rows, m_cols;
    Set m_all, m_edges, m_leftHalf, m_rightHalf;
    std::vector<Set> m_rowMask, m_colMask;
    std::vector<Set> m_orthogonalBits, m_diagonalBits, m_kingBits, m_knightBits; // by cell: neighbours

    // The cells so far away from a cell, as far as they exist: any other kind of step.
    Set stepsFrom(int cell, std::span<CellStep const> steps) const;

    // Every cell of a set moved one step; those that would leave the board vanish.
    Set shift(Set const& set, int direction) const {
        return (set & m_canStep[direction])
            .shifted(CELL_STEPS[direction].row * m_cols + CELL_STEPS[direction].col);
    }

    // The neighbours of its cells, along rows and columns and along diagonals.
    Set beside(Set const& set) const {
        return shift(set, to_N) | shift(set, to_S) | shift(set, to_W) | shift(set, to_E);
    }
    Set diagonalTo(Set const& set) const {
        return shift(set, to_NW) | shift(set, to_SE) | shift(set, to_NE) | shift(set, to_SW);
    }

    // Cells up to and including the first piece on each line. Without the occupied ones: where a piece can
    // slide.
    Set rookMove(Set const& occupied, int cell) const {
        return look<to_N>(occupied, cell) | look<to_S>(occupied, cell) | look<to_W>(occupied, cell) |
               look<to_E>(occupied, cell);
    }
    Set bishopMove(Set const& occupied, int cell) const {
        return look<to_NW>(occupied, cell) | look<to_SE>(occupied, cell) | look<to_NE>(occupied, cell) |
               look<to_SW>(occupied, cell);
    }
    Set rookMoveClean(Set const& occupied, int cell) const { return rookMove(occupied, cell) - occupied; }
    Set bishopMoveClean(Set const& occupied, int cell) const { return bishopMove(occupied, cell) - occupied; }
    // Free cells before the first piece of each line, and the piece behind it. Up to 11 columns.
    Set cannonMove(Set const& occupied, int cell) const {
        return jump<to_N>(occupied, cell) | jump<to_S>(occupied, cell) | jumpInRow(occupied, cell);
    }

    Set const& ray(int direction, int cell) const { return m_rays[direction][cell]; }

private:
    CellSets(int rows, int cols);

    static constexpr int LAST = 64 * WORDS - 1;
    static constexpr bool isUpwards(int direction) {
        return CELL_STEPS[direction].row * 64 + CELL_STEPS[direction].col > 0;
    }

    // Down the numbers: the first piece on a ray; without one cell 0, whose own ray is empty.
    static int highest(Set pieces) {
        pieces.words[0] |= 1;
        return pieces.last();
    }

    template<int DIRECTION>
    Set look(Set const& occupied, int cell) const {
        auto const& rays = m_rays[DIRECTION];
        Set const pieces = rays[cell] & occupied;
        if constexpr (isUpwards(DIRECTION)) return rays[cell] & (pieces ^ pieces.minusOne());
        return rays[cell] ^ rays[highest(pieces)];
    }

    template<int DIRECTION>
    Set jump(Set const& occupied, int cell) const {
        auto const& rays = m_rays[DIRECTION];
        Set const pieces = rays[cell] & occupied;
        if constexpr (isUpwards(DIRECTION)) {
            Set const lower = pieces.minusOne(), others = pieces & lower;
            return ((rays[cell] & (pieces ^ lower)) - pieces) | (others - others.minusOne());
        }
        Set const& behind = rays[highest(pieces)];
        Set const others = behind & pieces;
        return ((rays[cell] ^ behind) - pieces) | (others - rays[highest(others)]);
    }

    // The row is cut out of the words and looked up as a whole.
    Set jumpInRow(Set const& occupied, int cell) const {
        int const col = m_colOf[cell], begin = cell - col;
        int const word = begin >> 6, next = std::min(word + 1, WORDS - 1), shift = begin & 63;
        uint64_t const row = occupied.words[word] >> shift | occupied.words[next] << 1 << (63 - shift);
        uint64_t const reached = m_rowJumps[col << m_cols | (row & ((1 << m_cols) - 1))];
        Set set;
        set.words[next] = reached >> 1 >> (63 - shift);
        set.words[word] |= reached << shift;
        return set;
    }
    void fillRowJumps();

    std::array<uint8_t, LAST + 1> m_colOf;
    std::vector<uint16_t> m_rowJumps; // by column and occupied columns
    std::array<std::array<Set, LAST + 1>, 8> m_rays;
    Set m_canStep[8];
};

template<int WORDS>
CellSets<WORDS> const& CellSets<WORDS>::of(int rows, int cols) {
    static std::map<std::pair<int, int>, std::unique_ptr<CellSets const>> known;
    auto& sets = known[{rows, cols}];
    if (!sets) sets.reset(new CellSets(rows, cols));
    return *sets;
}

template<int WORDS>
CellSets<WORDS>::CellSets(int rows, int cols)
    : m_rows(rows)
    , m_cols(cols)
    , m_rowMask(rows)
    , m_colMask(cols) {
    if (cols <= 11) fillRowJumps();
    int const cells = rows * cols;
    for (auto* table : {&m_orthogonalBits, &m_diagonalBits, &m_kingBits, &m_knightBits}) table->resize(cells);
    for (int cell = 0; cell < cells; ++cell) {
        int const row = cell / cols, col = cell % cols;
        m_colOf[cell] = uint8_t(col);
        m_all.add(cell);
        m_rowMask[row].add(cell);
        m_colMask[col].add(cell);
        (col < cols / 2 ? m_leftHalf : m_rightHalf).add(cell);

        m_orthogonalBits[cell] = stepsFrom(cell, std::span(CELL_STEPS).first(4));
        m_diagonalBits[cell] = stepsFrom(cell, std::span(CELL_STEPS).last(4));
        m_kingBits[cell] = m_orthogonalBits[cell] | m_diagonalBits[cell];
        m_knightBits[cell] = stepsFrom(cell, KNIGHT_STEPS);
        if (m_kingBits[cell].count() < 8) m_edges.add(cell);

        for (int d = 0; d < 8; ++d) {
            m_rays[d][cell] = {};
            for (int n = 1; n < std::max(rows, cols); ++n) {
                CellStep const far[] = {{n * CELL_STEPS[d].row, n * CELL_STEPS[d].col}};
                m_rays[d][cell] = m_rays[d][cell] | stepsFrom(cell, far);
            }
            if (!m_rays[d][cell].empty()) m_canStep[d].add(cell);
        }
    }
}

template<int WORDS>
void CellSets<WORDS>::fillRowJumps() {
    m_rowJumps.resize(m_cols << m_cols);
    for (int i = 0; i < int(m_rowJumps.size()); ++i)
        for (int const step : {-1, 1})
            for (int col = (i >> m_cols) + step, pieces = 0; col >= 0 && col < m_cols && pieces < 2;
                 col += step) {
                bool const occupied = i >> col & 1;
                pieces += occupied;
                if (pieces == 2 * occupied) m_rowJumps[i] |= uint16_t(1 << col);
            }
}

template<int WORDS>
mylb::uXInteger<WORDS> CellSets<WORDS>::stepsFrom(int cell, std::span<CellStep const> steps) const {
    Set set;
    for (auto const [rowStep, colStep] : steps) {
        int const row = cell / m_cols + rowStep, col = cell % m_cols + colStep;
        if (row >= 0 && row < m_rows && col >= 0 && col < m_cols) set.add(row * m_cols + col);
    }
    return set;
}

using u128Integer = mylb::uXInteger<2>; // up to 128 cells
using Board128 = CellSets<2>;

} // namespace nuvik
