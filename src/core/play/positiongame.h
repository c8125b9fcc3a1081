// A game over a position: a small value that knows the rules. Everything that such games share is here; a
// game adds its weights and how its cells look.
//
// Position offers:
//   int moves(STONE side, XMove* list) const; every legal step, and no other
//   MoveCode play(STONE side, XMove);         a legal one; without cells: the side passes
//   uint64_t key() const;                     tells positions apart in the transposition table
//   bool read(BaseBoard const&);              from the cells; false: no position to play from
//   STONE stone(int cell) const;              what the cell shows
//   STONE_TYPE type(int cell) const;
#pragma once

#include "core/game/basegame.h"
#include "core/play/engine.h"

#include <algorithm>

template<class Position>
class PositionGame : public BaseGame {
public:
    using BaseGame::BaseGame;

    int legalMoves(XMove* list, STONE side) override { return m_position.moves(side, list); }

    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL* from) override {
        XMove const move{from ? from->m_index : -1, to ? to->m_index : -1, XEngine::pMe->m_chosenType};
        STONE const side = XEngine::pMe->m_sideToMove;
        if (type == mtype_TEMP_MOVE) return m_position.play(side, move);
        if (!m_listing && !isLegal(side, move)) return move_INVALID;

        Position const before = m_position;
        MoveCode const code = m_position.play(side, move);
        m_moveClass = m_moveActive = 0;
        m_moveValue = judge(side, before, m_position, move);
        if (type == mtype_PRE_MOVE)
            m_position = before;
        else
            showPosition();
        return code;
    }

    int getListMoves(GAMEMOVE* list, STONE side) override {
        int const count = m_position.moves(side, s_moves);
        m_listing = true;
        int n = 0;
        for (int i = 0; i < count && n >= 0; ++i) {
            XMove const& move = s_moves[i];
            n = XEngine::pMe->addMoveToList(list, n, m_pBoard->cell(move.to), m_pBoard->cell(move.from),
                                            move.type);
        }
        m_listing = false;
        return n;
    }

    void savePosition(int level) override { m_saved[level] = m_position; }
    void restPosition(int level) override { m_position = m_saved[level]; }
    uint64_t getHashKey() const override { return m_position.key(); }

    bool isSetupModeDone() override {
        Position position;
        if (!position.read(*m_pBoard)) return false;
        m_position = position;
        return true;
    }

    Position const& position() const { return m_position; }

protected:
    // What a move was worth to its mover. May set m_moveActive for a forcing one, and m_moveClass.
    virtual double judge(STONE side, Position const& before, Position const& after, XMove) = 0;

    void startFrom(Position const& position) {
        m_position = position;
        showPosition();
    }

private:
    void showPosition() {
        for (int i = 0; i < m_pBoard->m_cellCount; ++i) {
            m_pBoard->m_cells[i].m_stone = m_position.stone(i);
            m_pBoard->m_cells[i].m_type = m_position.type(i);
        }
    }

    // What a piece becomes is left to the position; a piece that is dropped must be there.
    bool isLegal(STONE side, XMove move) const {
        if (move.to < 0) return m_allowPass;
        XMove* const end = s_moves + m_position.moves(side, s_moves);
        return std::any_of(s_moves, end, [&](XMove const& m) {
            return m.from == move.from && m.to == move.to && (m.from >= 0 || m.type == move.type);
        });
    }

    // Only one game is asked at a time, by the window or by the search.
    static inline XMove s_moves[MAX_MOVES];

    Position m_position;
    Position m_saved[ROOT_LEVEL + 1];
    bool m_listing = false; // candidates come from `moves`, no need to test them again
};
