// A game apart from the one in play: another instance of it, with a board and a controller of its own.
#pragma once

#include "core/board/codes.h"

#include <memory>

class BaseGame;
class GameStore;
class MenuAgent;
class MyEnv;
class XBase;

// As long as it lives, this thread finds the sandbox wherever it asks for the current board, game or
// controller, so that rules and painter work on it as they are. No window and no database hear of it, and a
// running search goes on. For the window's thread, one at a time, and never across the event loop.
class Sandbox {
public:
    using Maker = std::unique_ptr<BaseGame> (*)();
    static void enrol(GAME_CODE, Maker); // the registry tells how each game is made
    static bool knows(GAME_CODE);

    explicit Sandbox(GAME_CODE);       // with two people as players; no game is begun yet
    explicit Sandbox(BaseGame const&); // the same, with this game's size and variant
    Sandbox(GAME_CODE, GameStore&); // which it may ask and write to; ended games aren't stored by themselves
    ~Sandbox();
    Sandbox(Sandbox const&) = delete;
    Sandbox& operator=(Sandbox const&) = delete;

    XBase& base();

private:
    struct Parts;

    Sandbox(GAME_CODE, GameStore*);

    MyEnv* const m_pEnv; // these three are put back
    MenuAgent* const m_pAgent;
    GameStore* const m_pStore;
    std::unique_ptr<Parts> m_pParts;
};
