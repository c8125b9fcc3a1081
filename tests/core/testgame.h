// A game without rules on any board; a test says which moves are legal.
#pragma once

#include "core/play/xbase.h"

#include <memory>
#include <vector>

class TestGame : public BaseGame {
public:
    explicit TestGame(GameSettings const& settings)
        : BaseGame(settings) {}

    void onBegin(bool) override {}
    int legalMoves(XMove* list, STONE) override {
        std::copy(m_legal.begin(), m_legal.end(), list);
        return int(m_legal.size());
    }
    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL* from) override {
        if (type == mtype_PERMANENT) m_played.push_back({from ? from->m_index : -1, to ? to->m_index : -1});
        return move_OK;
    }
    bool isSetupModeDone() override { return m_acceptsSetup; }

    std::vector<XMove> m_legal, m_played;
    bool m_acceptsSetup = true;
};

inline GameSettings square(int rows, int cols, MoveNotation notation = notation_AN) {
    GameSettings settings;
    settings.rows = rows;
    settings.cols = cols;
    settings.notation = notation;
    return settings;
}

inline GameSettings hexagon(int firstRow, int longestRow) {
    GameSettings settings;
    settings.dimension = 6;
    settings.hexFirstRow = firstRow;
    settings.hexLongestRow = longestRow;
    return settings;
}

// The program's parts round one game, without a window.
struct Table {
    std::unique_ptr<BaseBoard> m_pBoard = std::make_unique<BaseBoard>();
    std::unique_ptr<XBase> m_pBase = std::make_unique<XBase>();
    BaseBoard& board = *m_pBoard;
    XEngine& engine = m_pBase->m_engine;
    GameSettings const settings;
    TestGame game{settings};

    explicit Table(GameSettings const& s)
        : settings(s) {
        m_pBase->setBoard(&board);
        m_pBase->m_pGame = &game;
        engine.setGame(&game);
        board.m_players[1].kind = player_MAN;
        engine.m_animate = false;
        engine.startNewGame();
    }

    CELL& at(int row, int col) { return *board.cellAt(row, col); }
    void put(int row, int col, STONE stone, STONE_TYPE type = type_STONE) {
        at(row, col).m_stone = stone;
        at(row, col).m_type = type;
    }
};
