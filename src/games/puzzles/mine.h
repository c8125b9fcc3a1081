// Minesweeper: an opened cell tells how many of its neighbours hide a mine. Opening a mine loses; flags on
// all mines and nowhere else win. On four square and three hexagonal boards, at four levels.
#pragma once

#include "core/kinds/puzzlegame.h"

// The start has two letters a cell: "ka" for a mine, else "aa". A move's value says what it does to a flag.
// An opened cell is available_NO; a flag is a stone of the second side.
class Mine : public PuzzleGame {
public:
    Mine();

    int legalMoves(XMove* list, STONE) override;
    bool onSelectCell(CELL*, STONE) override { return true; }
    int getSubCode() const override;
    void setSubCode(int) override;
    void onNewRectSize(int, int) override;
    MyMenuP* getGameMenu() override;
    std::wstring getStoneInfoText() const override { return L"of " + std::to_wstring(mineCount()); }

    struct Hexagon;

protected:
    std::wstring makeStart() override;
    bool readStart(std::wstring const&) override;
    void layOut() override;
    int chosenValue(XMove) const override;
    MoveCode play(XMove, int action) override;
    std::wstring moveText(std::wstring const& cell, int action) const override;

private:
    void setHexagon(Hexagon const*); // null: the rectangle
    int cellCount() const;
    int mineCount() const;
    void open(CELL&);
    void explode(CELL&);

    Hexagon const* m_pHexagon = nullptr;
    BoardSize m_rectangle; // kept while the board is a hexagon
    int m_level = 0;
};
