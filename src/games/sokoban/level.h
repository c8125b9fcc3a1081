// A position of sokoban: the keeper walks through a warehouse and pushes boxes, one at a time. He never
// pulls. It is solved when a box stands on every goal.
#pragma once

#include <bitset>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace sokoban {

constexpr int MAX_SIDE = 29;
constexpr int MAX_AREA = 576;
constexpr int NO_CELL = -1;

// In the order in which the solver tries them. Up is towards the first row of the text.
enum Direction { UP, RIGHT, DOWN, LEFT };
constexpr Direction DIRECTIONS[] = {UP, RIGHT, DOWN, LEFT};
// A solution has one for each step.
constexpr std::wstring_view WALK_LETTERS = L"urdl", PUSH_LETTERS = L"URDL";

constexpr Direction opposite(Direction direction) { return Direction((direction + 2) % 4); }

using Cells = std::bitset<MAX_AREA>; // row by row, from the first of the text

struct Level {
    int rows = 0, cols = 0;
    Cells walls, goals, boxes;
    int keeper = NO_CELL;

    // From rows of the usual signs, each ended by a line feed; any other sign is floor. Nothing: see faultOf.
    static std::optional<Level> fromText(std::wstring_view text);
    // The key of the text that says why it can't be played; null: it can.
    static wchar_t const* faultOf(std::wstring_view text);
    std::wstring text() const;
    // The same on one line without blanks.
    static std::optional<Level> fromLine(std::wstring line);
    std::wstring line() const;

    int area() const { return rows * cols; }
    // NO_CELL for a wall, which is also what lies beyond the edge.
    int next(int cell, Direction) const;
    // Between two cells of one row or column.
    Direction direction(int from, int to) const;
    // Where the keeper could go if there were no boxes.
    Cells inside() const;

    // Where one move takes the keeper: along a line to a free cell, or into the first box if it can give way.
    std::vector<int> targets() const;
    int moveTo(int target); // returns where a box went, NO_CELL for a mere walk
    std::wstring stepsTo(int target) const;
    bool isSolved() const { return (goals & ~boxes).none(); }
    bool isSolvedBy(std::wstring_view steps) const;

    bool operator==(Level const&) const = default;
};

} // namespace sokoban
