// One run of the program without a window, on a database file: construction is its start.
#pragma once
#include "core/play/xbase.h"
#include "games/registry.h"
#include "store/databasestore.h"
#include "testdatabase.h"

struct Run {
    explicit Run(std::wstring const& path) {
        GameStore::use(&store);
        nuvik::startDatabase(path, 6);
        base.setBoard(&board);
        board.setSizes(800, 800);
        engine.m_animate = false;
        games = makeGames();
        base.start();
    }
    ~Run() { GameStore::use(nullptr); }

    template<class Game>
    BaseGame& use() {
        for (auto const& game : games)
            if (dynamic_cast<Game*>(game.get())) base.setGame(game.get());
        return *base.m_pGame;
    }
    void setPlayers(GAME_PLAYER x, GAME_PLAYER o) {
        board.m_players[0].kind = x;
        board.m_players[1].kind = o;
    }
    MoveCode play(std::wstring const& move) { return base.doMoveFromString(move, notation_AN); }

    DatabaseStore store;
    BaseBoard board;
    XBase base;
    XEngine& engine = base.m_engine;
    std::vector<std::unique_ptr<BaseGame>> games;
};
