// A line of a game's opening book, and the books' files.
#pragma once

#include "core/board/move.h"

#include <string>
#include <vector>

class BaseBoard;
class BaseGame;
class BaseGameCore;

class Opening {
public:
    // Appends itself to the game's book; a built-in line passes id 0.
    static Opening& add(BaseGameCore&, std::wstring name, std::wstring moves, int id = 0, int nGames = 0,
                        int xWin = 0, int oWin = 0, MoveNotation notation = notation_DEFAULT);

    int id = 0;
    std::wstring name;
    std::wstring moves; // separated by ","
    MoveNotation notation = notation_DEFAULT;
    int nGames = 0, xWin = 0, oWin = 0;
    bool goodForX = true, goodForO = true; // the computer may follow it on that side
    std::vector<GAMEMOVE> parsedMoves;
    GAMEMOVE nextMove; // after isMatch, in the board's orientation

    void load(BaseBoard const&, BaseGame const&);
    bool isMatch(); // does the game follow this line so far, with a move to come
    void fromGame(BaseGame const&);
    void play(); // as a new game on the board
    bool toString(std::wstring& out, wchar_t const* indent) const;

    static void transformMove(BaseBoard const&, BaseGameCore const&, GAMEMOVE&, int symmetry); // 0 to 7
};

namespace nuvik {
bool loadOpeningFromResource(BaseGame&);
bool loadOpeningFromFile(BaseGame&, std::wstring const& path);
} // namespace nuvik
