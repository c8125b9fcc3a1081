// A game whose moves travel: their two ends don't tell which way the piece takes, so the board shows it.
#pragma once

#include "core/kinds/skippinggame.h"

#include <vector>

// What the painter asks of such a game. A way is the cells that a piece touches, from the first to the last.
class MoveWays {
public:
    virtual std::vector<int> wayOf(XMove) const = 0; // in the position on the board; if none, the two ends
    virtual std::vector<int> const& lastWay() const = 0; // of all steps of the last turn

protected:
    ~MoveWays() = default;
};

// The position has `chains(from)`, of which its moves are made: see HopBoard.
template<GamePosition Position>
class TravellingGame : public SteppingGame<Position>, public MoveWays {
public:
    explicit TravellingGame(GameSettings const& settings)
        : SteppingGame<Position>(settings) {
        this->m_availableMarkFlags = show_FREE_TARGETS;
    }

    std::vector<int> wayOf(XMove move) const override {
        auto const chains = this->position().chains(move.from);
        return chains.ends.has(move.to) ? chains.wayTo(move.to) : std::vector{move.from, move.to};
    }
    std::vector<int> const& lastWay() const override { return m_lastWay; }

    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL* from) override {
        bool const isPlayed = type == mtype_PERMANENT || type == mtype_BACK;
        if (!isPlayed || !from || !to) return SteppingGame<Position>::onMove(type, to, from);

        std::vector<int> way = wayOf({from->m_index, to->m_index});
        if (this->pieceToGoOn() >= 0) way.insert(way.begin(), m_lastWay.begin(), m_lastWay.end() - 1);
        MoveCode const code = SteppingGame<Position>::onMove(type, to, from);
        if (code != move_INVALID) m_lastWay = std::move(way);
        return code;
    }

private:
    std::vector<int> m_lastWay;
};
