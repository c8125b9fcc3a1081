// The base of the puzzles. It keeps the start and what each move carries beside its cells (a digit, a flag)
// in m_gameSetup, as "start,values": so a puzzle comes back after Undo, from the database and from a file.
//
// A puzzle lists its moves in legalMoves like every game, and plays them on the cells: nothing searches it.
#pragma once

#include "core/game/basegame.h"

#include <string>
#include <vector>

class PuzzleGame : public BaseGame {
public:
    using BaseGame::BaseGame;

    void beforeBoard() final;
    void onBegin(bool restart) final;
    MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from) final;
    int getMoveValue(XMoveH const*) final;
    void setMoveHCode(XMoveH&) final;
    bool isSetupModeDone() final { return false; } // it begins from its start, never from the cells

protected:
    // For a new game, before the board is built: a start that readStart takes. One line, no blanks at its
    // ends.
    virtual std::wstring makeStart() = 0;
    // Before the board is built, with any text. Takes it over and may set the board's size; false: it is no
    // start of this puzzle.
    virtual bool readStart(std::wstring const&) = 0;
    // Writes that start into the emptied cells, for a new game and before each replay.
    virtual void layOut() = 0;
    // What the move that the person is making carries.
    virtual int chosenValue(XMove) const { return 0; }
    // Plays or replays a move of legalMoves. move_INVALID, without a trace: the value doesn't fit.
    virtual MoveCode play(XMove, int value) = 0;
    // How the person reads a move with that value. Files keep only its cells.
    virtual std::wstring moveText(std::wstring const& cells, int /*value*/) const { return cells; }

    std::wstring const& start() const { return m_start; }
    void beginWith(std::wstring const& start); // a new game
    void showChange();                         // of the cells, when it was no move
    static void note(std::wstring const&);     // for a few seconds

private:
    int keptValue(int moveNumber) const;
    void writeSetup();

    std::wstring m_start;
    std::vector<int> m_values; // by move; those that are missing are 0
    bool m_isReplaced = false; // the kept start was refused, so the kept moves belong to another puzzle
};
