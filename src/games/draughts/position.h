// The rules of all draughts games. Taking is a duty, and a capture is played jump by jump; who has no piece
// or no move has lost. How men and kings go, and which capture has to be chosen, is told by the field's
// Rules.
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

    static Step of(int from, int to, int taken, int direction) {
        return {int16_t(from), int16_t(to), int16_t(taken), int16_t(direction)};
    }
};

struct StepList {
    Step steps[768]; // a free cell is reached by one piece at most from each direction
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
    Cells taken;              // in the running capture, still on the board
    int16_t capturing = -1;   // the piece that has to go on taking
    Directions forbidden = 0; // it may not take that way
    int16_t secondMove = 0;   // of a side that has two in a row
    std::array<Tower, TOWERS ? WORDS * 64 : 0> towers;

    Position() = default;
    explicit Position(Field<WORDS> const& onField)
        : field(&onField) {}
    static Position start(Field<WORDS> const& field);

    // Every legal step of the side, and no other.
    void moves(int side, StepList& list) const;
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

    void put(int side, bool king, int cell);
    // Whether the side takes a piece in one of these directions, if it's left to.
    bool threatens(int side, Directions) const;

private:
    // The captures that were looked at for one list of moves.
    struct Known {
        std::unordered_map<uint64_t, int> worth; // by key
        int looked = 0;
    };

    bool isFree(int cell) const {
        return cell >= 0 && !pieces[0].has(cell) && !pieces[1].has(cell) && !taken.has(cell);
    }
    Directions stepWays(int side, int from) const {
        return kings.has(from) ? field->rules.kingSteps : field->steps[side];
    }
    Directions captureWays(int side, int from) const {
        return (kings.has(from) ? field->rules.kingCaptures : field->captures[side]) & ~forbidden;
    }

    // The piece that a man or king on this cell takes in a direction, or -1.
    int victim(int side, bool king, int from, int direction) const;
    bool hasVictim(int side, bool king, int from, Directions) const;
    bool canTake(int side, int from) const {
        return hasVictim(side, kings.has(from), from, captureWays(side, from));
    }
    void landings(int side, int from, int victim, int direction, StepList& list) const;
    void jumps(int side, int from, StepList& list) const;
    int worth(int side, Step const& first, Known&) const;
    void captures(int side, StepList& list) const; // the legal ones
    void quietSteps(int side, int from, StepList& list) const;

    void takeTop(int side, Step const& step);
    void liftTaken(int side);
    void makeStep(int side, Step const& step);
};

extern template struct Position<1>;
extern template struct Position<1, true>;
extern template struct Position<2>;
extern template struct Position<3>;

} // namespace draughts
