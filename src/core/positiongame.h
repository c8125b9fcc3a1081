// A game over a position: a small value that knows the rules. Everything that such games share is here; a
// game adds its weights and how its cells look.
//
// Position offers:
//   bool read(BaseBoard const&);             from the cells; false: not a position of this game
//   int moves(STONE side, XMove* list) const; every legal step, and no other
//   MoveCode play(STONE side, XMove);        a legal one
//   double value(STONE side) const;          for that side; only a game with its own judge() may leave it out
//   uint64_t key() const;                    tells positions apart in the transposition table
//   STONE stone(int cell) const; STONE_TYPE type(int cell) const; what the cell shows
#pragma once

#include "core/basegame.h"
#include "core/engine.h"

#include <algorithm>

template<class Position>
class PositionGame : public BaseGame {
public:
    using BaseGame::BaseGame;

    int legalMoves(XMove* list, STONE side) override { return m_position.moves(side, list); }

    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL* from) override {
        XMove const move{from ? from->m_index : -1, to ? to->m_index : -1, XEngine::pMe->m_chosenType};
        STONE const side = XEngine::pMe->m_sideToMove;
        if (!m_listing && type != mtype_TEMP_MOVE && !isLegal(side, move)) return move_INVALID;

        Position const before = m_position;
        MoveCode const code = m_position.play(side, move);
        m_moveClass = 0;
        m_moveActive = 0;
        m_moveValue = judge(side, before, m_position, move);
        if (type == mtype_PRE_MOVE) {
            m_position = before;
            return code;
        }
        if (type != mtype_TEMP_MOVE) showPosition();
        return code;
    }

    int getListMoves(GAMEMOVE* list, STONE side) override {
        XMove moves[MAX_MOVES];
        int const count = m_position.moves(side, moves);
        m_listing = true;
        int n = 0;
        for (int i = 0; i < count && n >= 0; ++i)
            n = XEngine::pMe->addMoveToList(list, n, m_pBoard->cell(moves[i].to),
                                            m_pBoard->cell(moves[i].from), moves[i].type);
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
    // What a move is worth to its mover; sets m_moveActive for a forcing one.
    virtual double judge(STONE side, Position const& /*before*/, Position const& after, XMove) {
        return after.value(side);
    }

    // Writes the cells that differ from the position.
    void showPosition() {
        for (int i = 0; i < m_pBoard->m_cellCount; ++i) {
            CELL& cell = m_pBoard->m_cells[i];
            cell.m_stone = m_position.stone(i);
            cell.m_type = m_position.type(i);
        }
    }

    Position m_position;

private:
    bool isLegal(STONE side, XMove move) const {
        XMove moves[MAX_MOVES];
        XMove* const end = moves + m_position.moves(side, moves);
        return std::any_of(moves, end,
                           [&](XMove const& m) { return m.from == move.from && m.to == move.to; });
    }

    Position m_saved[ROOT_LEVEL + 1];
    bool m_listing = false; // candidates come from `moves`, no need to test them again
};
