// A search plug-in of a game, chosen by the computer player's name.
#pragma once

#include "core/board/move.h"

#include <chrono>
#include <string>

class CELL;

class GameEngine {
public:
    virtual ~GameEngine() = default;

    virtual void run() = 0; // starts thinking; the answer comes through endOfSearch
    virtual void makeMove(CELL* from, CELL* to, bool side) = 0;
    virtual void unmakeMove(CELL* from, CELL* to, bool side) = 0;
    virtual void prepare() {}
    virtual void resetIteration() {}
    virtual void why(std::wstring&) const {} // its explanation of the last move

    void start();
    void endOfSearch(XMove const&);

    std::wstring m_name;
    GameEngine* m_pNext = nullptr;
    std::chrono::steady_clock::time_point m_startTime;
    double m_timeLimit = 0; // seconds
    MOVE_TYPE m_moveType = mtype_PERMANENT;
    int m_nodeCount = 0, m_iterations = 0;
    bool m_takesLevels = false;

private:
    int m_turn = 0; // the answer belongs to it
};
