// The fifteen puzzle: numbered tiles slide into the one empty place until they stand in order. On 4 x 4 or
// 3 x 3. A new game shows them in order, and the first click shuffles.
#pragma once

#include "core/kinds/puzzlegame.h"

// The start has a letter a cell: "b" is tile 1, and the highest number is the empty place.
class Puzzle15 : public PuzzleGame {
public:
    Puzzle15();

    int legalMoves(XMove* list, STONE) override;
    bool takesClick() override;
    bool onDoubleSelectCell(CELL*, STONE) override;
    MoveNotation getMoveNotation() const override { return m_settings.notation; } // stored by cell numbers
    bool isStoneInfo() const override { return false; }

protected:
    std::wstring makeStart() override { return {}; }
    bool readStart(std::wstring const&) override;
    void layOut() override;
    MoveCode play(XMove, int) override;

private:
    bool isShuffled() const { return !start().empty(); }
    std::wstring inOrder() const;
    std::wstring shuffled() const;
    void put(CELL&, int tile) const;
    CELL& emptyPlace() const;
};
