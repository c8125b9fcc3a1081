// What the core asks of the database. Without one the defaults answer: nothing is kept, nothing is found.
#pragma once

#include "core/codes.h"
#include "core/moveeval.h"

#include <vector>

class BaseGame;
class Opening;

namespace nuvik {
struct GameInfo;
}

// The finished games of one game and variant.
struct GameSummary {
    int games = 0, winsX = 0, winsO = 0, winsComputer = 0, winsMan = 0;
};

class GameStore {
public:
    virtual ~GameStore() = default;

    static GameStore& me();      // the silent one until another is set
    static void use(GameStore*); // null: the silent one again

    virtual bool connect() { return false; }
    virtual void disconnect() {}

    virtual BaseGame* setCurrentGame() { return nullptr; } // the game saved as current; doesn't switch to it
    virtual void loadAttributes() {}                       // settings, and the state of every game
    virtual void loadEngines() {}
    virtual void saveAttributes(BaseGame const*) {}
    virtual void saveCurrentGame(BaseGame const*) {}

    // A finished game; info: the record of an imported one.
    virtual void saveEndedGame(BaseGame const&, GAME_RESULT, GAME_PLAYER /*x*/, GAME_PLAYER /*o*/, WIN_PLAYER,
                               nuvik::GameInfo const* /*info*/) {}

    virtual GameSummary getGameSummary(BaseGame const&) { return {}; }
    virtual void clearGameSummary(BaseGame const&) {}

    virtual bool loadOpenings(BaseGame&) { return false; }
    virtual void saveOpenings(BaseGame const&, std::vector<Opening*> const&) {
    } // new ones, in one go; sets their ids
    virtual void updateOpening(Opening const&) {}

    virtual bool moveEval(MoveEval&) { return false; } // statistics of the last move
    virtual std::vector<MoveEval> nextMoveEval(MoveEval const&) { return {}; }
};
