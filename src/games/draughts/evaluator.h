// What a position of draughts is worth. Each of the four families of boards has its own way to judge.
#pragma once

#include "games/draughts/position.h"
#include "games/draughts/weights.h"

namespace draughts {

// What cells are worth, summed over a set eight cells at a time.
template<int WORDS>
class CellSums {
public:
    struct Sums {
        int value, advance;
    };

    void add(int cell, int value, int advance = 0) {
        for (int pattern = 0; pattern < 256; ++pattern)
            if (pattern >> cell % 8 & 1) m_sums[cell / 8][pattern] += advance * UNIT + value;
    }

    Sums of(CellSet<WORDS> const& set) const {
        int sum = 0;
        for (int i = 0; i < WORDS * 8; ++i) sum += m_sums[i][set.words[i / 8] >> i % 8 * 8 & 255];
        int const value = int16_t(sum);
        return {value, (sum - value) / UNIT};
    }

private:
    static constexpr int UNIT = 1 << 16; // both sums travel in one number, the value in its lower half
    std::array<std::array<int, 256>, WORDS * 8> m_sums{};
};

// Judges positions of one game, with weights that the player may change.
template<class Position>
class Evaluator {
public:
    Evaluator(int gameCode, Field<Position::words> const&);

    Weights weights;

    // The phase of the game, from 0, by what is on the board before a move.
    int phase(Position const&, int side) const;
    double value(Position const&, int phase, int side) const;
    // How many moves the search follows at this level.
    int beam(Position const&, int level) const;

private:
    using Cells = CellSet<Position::words>;

    void layOutSquares(int const* menValues, int const* kingValues);
    void layOutHexagons();

    // All four judge for X.
    double small(Position const&, int phase) const;
    double large(Position const&, int phase) const;
    double straight(Position const&, int phase) const;
    double hexagonal(Position const&, int phase) const;
    double towersValue(Position const&, int side, int phase) const;

    Field<Position::words> const& m_field;
    Family m_family;
    int m_width = 0; // of a square board
    Cells m_notFirstColumn, m_notLastColumn, m_leftHalf;
    Cells m_pair[2]; // 10x10: two cells that are good to hold together
    CellSums<Position::words> m_men[2], m_kings[2];
    CellSums<Position::words> m_wing; // hexagons: 1 and -1 on the two sides of the middle
};

extern template class Evaluator<Position<1>>;
extern template class Evaluator<Position<1, true>>;
extern template class Evaluator<Position<2>>;
extern template class Evaluator<Position<3>>;

} // namespace draughts
