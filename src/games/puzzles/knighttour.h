// The knight's tour: from a square chosen at random a knight has to visit every other square once. It loses
// when it has no free square to jump to. On 5 x 5 to 8 x 8.
#pragma once

#include "core/kinds/puzzlegame.h"
#include "games/puzzles/toursearch.h"

// The start is the number of the knight's square. The squares that it has left are blocked.
class KnightTour : public PuzzleGame {
public:
    KnightTour();

    int legalMoves(XMove* list, STONE) override;
    int pieceToGoOn() const override { return m_path.back(); }
    void advise() override;
    void giveUp() override;
    std::wstring getStoneInfoText() const override;
    bool isShowStoneCount() const override { return false; }

protected:
    std::wstring makeStart() override;
    bool readStart(std::wstring const&) override;
    void layOut() override;
    MoveCode play(XMove, int) override;

private:
    void visit(int square);
    std::optional<knightTour::Tour> tour(); // that goes on from the path

    int m_startSquare = 0;
    knightTour::Tour m_path; // so far
    knightTour::Tour m_tour; // the last one that was found
};
