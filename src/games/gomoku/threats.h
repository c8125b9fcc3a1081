// What both sides threaten in a position, and so which stones are worth trying. The analysis of each point
// lies in its cell (CELL::checkCell), so the cells must hold the position.
#pragma once

#include "core/board/rowtypes.h"
#include "games/gomoku/position.h"

#include <vector>

namespace gomoku {

class Threats {
public:
    void begin(BaseBoard&, Rules const&);
    void forget() { m_analysed = {}; } // the cells may have been cleared

    // All that follows is about the position and side given here.
    void analyse(Position const&, STONE side);

    Set const& zone() const { return m_zone; } // the legal points near the stones
    Set candidates() const;                    // those of the zone that meet the state, or else all
    bool isLost() const;                       // the other side wins with its next stone, whatever is done

    bool wins(CELL const& cell) const { return m_own.wins.has(cell.m_index); }
    MoveClass classOf(CELL const&) const;
    bool isForcing(CELL const&) const;
    bool isDetour(CELL const&) const; // an answer to a threat that leaves the threat's point free

private:
    enum State { FREE_PLAY, ATTACK, DEFENCE };

    // What one side can make with its next stone.
    struct Chances {
        Set wins;
        int captures = 0;
        int critical = 0; // the rank of the best pattern that wins by force
        int other = 0;    // of the best one that doesn't
    };

    void findZone(Position const&);
    void findCaptures(Position const&);
    void findRows(Position const&);
    Chances findChances(Position const&, STONE side);
    State findState() const;

    MoveRowPos const& pattern(CELL const& cell, STONE side) const;
    bool isCandidate(CELL const&) const;
    bool defends(CELL const&) const;
    bool mustStopWin() const { return !m_enemy.wins.empty(); }

    BaseBoard* m_pBoard = nullptr;
    std::array<MoveRowPos, ROW_TYPES> m_patterns;
    std::vector<Set> m_near, m_inLine; // by cell: the 5 x 5 square around it; its four lines

    Set m_stones[2];            // of the last analysis
    std::vector<int> m_dangers; // by cell: in how many ways its stone could be captured then
    Set m_analysed;             // cells whose rows are those of these stones

    STONE m_side = STONE_X;
    Set m_zone, m_fouls;
    Chances m_own, m_enemy;
    State m_state = FREE_PLAY;
    int m_capturesToWin = 0; // stones that the side still needs
};

} // namespace gomoku
