// Games that are taken off the board and put back.
#pragma once

#include "core/game/gamerecord.h"

class BaseGame;

namespace nuvik {

struct GameAside {
    BaseGame* game;
    GameRecord record;
};

GameAside takeGame();                 // the one on the board, which stays there
void putGame(GameAside const&);       // onto the board, at the place where it was
void restoreRecord(GameAside const&); // of a game that stays off the board

// Can the game's record be played whole under other rules, without ending before its time?
bool fits(BaseGame const&, GameRecord const&);

} // namespace nuvik
