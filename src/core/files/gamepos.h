// A position asked for in one line of text, and the solution of a puzzle.
#pragma once

#include "core/board/move.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class BaseGame;

// "0:1:0:0:8:8:3:10:0:_:e2-e4,e7-e5": game 1, variant 0, 8 x 8, level 3, 10 seconds a move, notation 0, the
// usual start.
struct GamePos {
    GAME_CODE gameCode = game_NONE;
    int subCode = 0;
    int rows = 0, cols = 0;
    int level = 0, moveTime = 0;
    int notation = 0; // 0 to 3, any other: the game's own
    std::wstring position, moves;

    static std::optional<GamePos> decode(std::wstring const& text);
    BaseGame* apply() const; // null: nothing like that can be set up, and the game on the board stays
    MoveNotation getNotation(BaseGame const&) const;
};

namespace nuvik {

// Sets the request up and begins the built-in search on it. Once that has ended, the function gives its
// value, result, nodes and line. Null: there is no such position, or nothing to search in it.
std::function<std::wstring()> searchSolution(std::wstring const& request);
// Sets it up: a letter for each cell that the piece on the cell may reach ("*") or not ("."). Else "Fail:".
std::wstring selectCells(std::wstring const& request, int cell);

} // namespace nuvik

class XPuzzle {
public:
    GAME_CODE m_gameCode = game_NONE;
    std::wstring m_solution;
    std::vector<XMove> m_steps;

    void clear() { *this = {}; }
    void setSolution(std::wstring const& text, MoveNotation);
    int solvedSteps() const; // the leading moves of the game that are those of the solution
};
