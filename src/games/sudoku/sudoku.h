// Sudoku: every row, column and box of the grid has to hold the digits 1 to 9 once. A cell is selected, then
// a digit that fits; a move on an entered digit clears it. Puzzles are made at six levels, picked from the
// library or typed in.
#pragma once

#include "core/kinds/puzzlegame.h"
#include "games/sudoku/generator.h"

// The start is the 81 digits of the puzzle, then those of its solution. A move's value is its digit.
// Givens are stones of the first side with m_mark, entered digits of the second with m_mark2.
class Sudoku : public PuzzleGame {
public:
    // The windows that it asks for through MyEnv::execute.
    static constexpr wchar_t const *ENTER_PUZZLE = L"enterSudoku", *SELECT_PUZZLE = L"selectSudoku";

    Sudoku();

    void enterPuzzle(sudoku::Puzzle const&); // sudoku becomes the current game, with this puzzle
    void setGameLevel(int level);            // of the next puzzle; also the two above those of the menu

    int legalMoves(XMove* list, STONE) override;
    bool isValidFooterValue(CELL const*, int index) const override;
    void onFooterRowClick(int index) override;
    void giveUp() override;
    MyMenuP* getGameMenu() override;
    MoveNotation getMoveNotation() const override { return m_settings.notation; } // stored by cell numbers
    bool isStoneInfo() const override { return false; }

protected:
    std::wstring makeStart() override;
    bool readStart(std::wstring const&) override;
    void layOut() override;
    int chosenValue(XMove) const override;
    MoveCode play(XMove, int digit) override;
    std::wstring moveText(std::wstring const& cell, int digit) const override;

private:
    void show(sudoku::Grid const&);

    sudoku::Puzzle m_puzzle;
    sudoku::Grid m_grid; // with the entered digits
};
