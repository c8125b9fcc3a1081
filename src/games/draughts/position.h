#pragma once

#include "core/board/move.h"
#include "games/draughts/field.h"

#include <unordered_map>

class BaseBoard;

namespace draughts {

// One step of a piece; a capture of several pieces is several steps.
struct Step {
    int16_t from, to;
    int16_t taken; // -1: none
    int16_t direction;
};

struct StepList {
    Step steps[768];
    int count = 0;

    void add(Step step) { steps[count++] = step; }
    Step const* begin() const { return steps; }
    Step const* end() const { return steps + count; }
};

// The pieces of one cell from the bottom up; the top one is also in the sets of the position.
struct Tower {
    uint32_t colours = 0; // bit i: piece i from the bottom is O's
    uint32_t kings = 0;
    uint32_t below = 0; // pieces under the top one

    bool operator==(Tower const&) const = default;
};

template<int WORDS, bool TOWERS = false>
struct Position {
    using Cells = CellSet<WORDS>;
    static constexpr int words = WORDS;
    static constexpr bool hasTowers = TOWERS;

    Field<WORDS> const* field = nullptr;
    Cells pieces[2];
    Cells kings;
    Cells taken;            // in the running capture, still on the board
    int16_t capturing = -1; // the piece that has to go on taking
    int16_t forbidden = -1; // the direction it may not take in
    int16_t secondMove = 0; // of a side that has two in a row
    std::array<Tower, TOWERS ? WORDS * 64 : 0> towers;

    Position() = default;
    explicit Position(Field<WORDS> const& onField)
        : field(&onField) {}
    static Position start(Field<WORDS> const& field);

    // Every legal step of the side, and no other.
    void moves(int side, StepList& list) const;
    // The legal captures only; none: the side is free to move as it likes.
    void captures(int side, StepList& list) const;
    bool canMove(int side) const;
    // Plays a legal step.
    MoveCode play(int side, Step const& step);
    // The step between two cells, as `play` wants it; from and to have to be those of a legal one.
    Step stepBetween(int side, int from, int to) const;
    uint64_t key() const;
    bool operator==(Position const&) const = default;

    // The same as the program sees it, by cells alone.
    bool read(BaseBoard const&); // false: pieces where none can stand
    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove move) { return play(side, stepBetween(side, move.from, move.to)); }
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const { return kings.has(cell) ? type_KING : type_STONE; }

    bool isFree(int cell) const { return !pieces[0].has(cell) && !pieces[1].has(cell) && !taken.has(cell); }
    void put(int side, bool king, int cell);
    // The piece that a man or king on this cell takes in a direction, or -1.
    int victim(int side, bool king, int from, int direction) const;
    bool canTake(int side, int from) const;
    // Whether the side takes a piece in one of these directions, if it's left to.
    bool threatens(int side, Directions) const;

private:
    void jumps(int side, int from, StepList& list) const;
    void landings(int side, int from, int taken, int direction, StepList& list) const;
    void quietSteps(int side, int from, StepList& list) const;
    struct Known {
        std::unordered_map<uint64_t, int> worth; // by key
        int looked = 0;
    };
    int worth(int side, Step const& first, Known&) const;
    bool takesAcross(int side, int from, int direction) const;
    void makeStep(int side, Step const& step);
    void takeTop(int side, Step const& step);
    void liftTaken(int side);
};

extern template struct Position<1>;
extern template struct Position<1, true>;
extern template struct Position<2>;
extern template struct Position<3>;

} // namespace draughts
