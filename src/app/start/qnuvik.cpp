#include "app/start/qnuvik.h"

#include "games/registry.h"
#include "games/sokoban/sokoban.h"

MyQNuvik::MyQNuvik() {
    setBoard(&m_board);
    m_engine.m_pRunner = &m_thread;
    m_allGames = makeGames();
    Sokoban::me().setRunner(&m_solverThread);
}

MyQNuvik::~MyQNuvik() {
    m_engine.interrupt();
    m_engine.m_pRunner = nullptr;
    setBoard(nullptr); // goes before the engine
}
