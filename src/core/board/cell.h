// One cell of the board: its place, its content, its neighbours, and what single families keep on it.
#pragma once

#include "core/board/codes.h"
#include "core/board/current.h"

#include <array>
#include <cstdint>
#include <string>

// A line or a direction through a cell, as the five-in-a-row games see it for one side.
struct LineStats {
    int safe = 0;   // own stones that can't be captured
    int run = 0;    // own stones in a row
    int stones = 0; // own stones in all
    int breaks = 0; // single free cells between them
    int openEnds = 0;
    int capturable = 0;
    int room = 0; // ends with two free cells
};

enum MOVE_ROW_TYPE : int { row_NONE = 0 };

// What a pattern code of the five-in-a-row games is worth.
struct MoveRowPos {
    int attack = 0;
    int defence = 0;
    bool critical = false;
    bool active = false;
};

constexpr int MAX_TOWER = 24; // pieces on one cell

// What games, animations and analyses leave on a cell.
struct CellContent {
    STONE m_stone = STONE_FREE;
    STONE_TYPE m_type = type_STONE;
    ANIMATION m_animation = anim_NONE;
    int m_animationSteps = 0;
    int m_animationX = 0, m_animationY = 0;
    TypeAvailable m_available = available_YES;

    int m_mark = 0; // the painter's number: castles, walls, distances, given digits
    int m_mark2 = 0;
    int m_footerValue = 0;
    int m_tag = 0;
    int m_link = 0;
    int m_group = 0;
    int m_moveNumber = 0; // the move that last changed the cell, from 1
    int m_freeNeighbours = 0;

    // A tower: pieces under the top one, and by bit from the bottom which are O's and which are kings.
    int m_towerBelow = 0;
    int m_towerColours = 0;
    int m_towerKings = 0;

    // Row analysis of the five-in-a-row games, by side.
    int m_rowType[2] = {};
    bool m_isActive[2] = {};
    LineStats m_lines[2][4];
    int m_dirCaptures[2][8] = {};
    int m_captures[2] = {};
    int m_captureThreats[2] = {};
    int m_capturable[2] = {};
};

class CELL : public CellContent {
public:
    static inline Current<int> m_dimension{8}; // directions of the current board: 4, 6 or 8
    static inline Current<int> ANIMATION_STEPS_FOR_TURN{100};
    static constexpr int ANIMATION_STEPS_FOR_MOVE = 10;
    static constexpr int SLIDE_TICKS = 20; // on a board of any size

    int m_index = 0;
    int m_row = 0, m_col = 0;
    int m_layoutRow = 0, m_layoutCol = 0; // doubled columns on hexagonal boards
    int m_left = 0, m_top = 0;            // on the screen
    int m_x = 0, m_y = 0;                 // centre on the screen

    STONE m_shownStone = STONE_FREE; // as last drawn
    STONE_TYPE m_shownType = type_STONE;

    std::array<CELL*, 9> m_neighbours{}; // by direction, null-ended
    std::array<CELL*, 9> m_knightCells{};

    bool isFree() const { return m_stone == STONE_FREE; }

    // Empties the cell; place, links and what is shown stay.
    void clear() { static_cast<CellContent&>(*this) = {}; }

    void removePiece() {
        m_stone = STONE_FREE;
        m_type = type_STONE;
        m_towerBelow = m_towerColours = m_towerKings = 0;
    }

    void setAnimation(ANIMATION kind);
    bool isVanishing() const { return m_animation == anim_SIZE && isFree(); } // and still shows what it held
    void endAnimation();

    bool isFreeHorseMove() const;
    bool isFreeClosedCell() const;
    int countStones(STONE stone) const;
    int countHorseCells(STONE stone) const;
    int calculateFreeClosedCells(bool overStones, bool overBlocked, int& jumps) const;
    int countDifForClosedCells(STONE stone) const;
    int countFreeCells();
    int countFreeCells(int limit);
    int countKingMoves() const;
    int countQueenMoves() const;

    int size(CELL const* other,
             int mode) const; // distance; mode 1 counts rows and columns, else the larger of both
    bool isSameLine(CELL const* other) const;
    bool isSameDiag(CELL const* other) const;
    bool isHorseMove(CELL const* other) const;
    int getDirectionTo(CELL const* other) const; // -1: no straight line leads there
    bool isMoveToCapture(STONE stone) const;     // would enclose a run of the other side

    int checkCaptures(STONE stone, int minRun, int maxRun, bool lookPastEmpty);
    int checkCell(STONE stone, int goal, MoveRowPos const* table, MOVE_ROW_TYPE overline);

    void toString(std::wstring& out, MoveNotation) const; // appends the cell's name
    std::wstring toString(MoveNotation) const;
};
