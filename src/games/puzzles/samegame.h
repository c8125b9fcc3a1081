// Same Game: a click removes a group of two or more blocks of one colour. The others fall down and slide to
// the left. An empty board wins, one without a group loses. It is in no menu.
#pragma once

#include "core/kinds/puzzlegame.h"

// The start has a digit a cell: its colour, which is the cell's mark.
class SameGame : public PuzzleGame {
public:
    SameGame();

    int legalMoves(XMove* list, STONE) override;

protected:
    std::wstring makeStart() override;
    bool readStart(std::wstring const&) override;
    void layOut() override;
    MoveCode play(XMove, int) override;

private:
    bool collapse(int rows, int cols);
};
