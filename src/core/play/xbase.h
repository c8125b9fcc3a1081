// The controller: holds every game, the board, the menus on the board and the mode the program is in.
#pragma once

#include "core/board/board.h"
#include "core/game/basegame.h"
#include "core/menus/menu.h"
#include "core/notation/notation.h"
#include "core/play/engine.h"
#include "core/play/env.h"

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

class XPuzzle;

namespace nuvik {
struct GameAside;
}

// A group of the new-game menu.
struct GameCategory {
    int m_depth = 0;
    GameCategory* m_pParent = nullptr;
    MSGCode m_titleCode = msg_NONE;
    MyMenuP m_menu;
    std::vector<BaseGame*> m_games;

    void setParent(GameCategory*);
};

class XBase : public MenuAgent {
public:
    XBase();
    ~XBase() override;
    XBase(XBase const&) = delete;
    XBase& operator=(XBase const&) = delete;
    static XBase* me();

    MyEnv* m_pEnv = nullptr; // may be null
    BaseBoard* m_pBoard = nullptr;
    BaseGame* m_pGame = nullptr;
    XEngine m_engine;
    BaseGame** m_games = BaseGame::m_pGames;
    std::array<GameCategory, GAME_GROUPS> m_groups;
    XPuzzle* m_pPuzzle = nullptr;

    GAME_MODE m_mode = mode_PLAY; // change it through setMode
    bool m_refresh = false;       // the board must be repainted
    bool m_soundOn = false, m_speechOn = false;
    bool m_showMoveTimes = false;                           // in the move list
    std::map<std::wstring, std::wstring> m_otherAttributes; // stored settings that nobody claims

    void setBoard(BaseBoard*);
    void setMode(GAME_MODE);
    void start();          // once: every game, the settings, the menus, the game to play
    std::wstring onStop(); // why games and settings couldn't be saved, empty: they are

    void setGame(BaseGame*);
    void chooseGame(BaseGame*); // from a menu: the one on the board begins anew if it is over
    BaseGame* getGame(GAME_CODE) const;
    BaseGame* getGame(PDN_GAME_TYPE) const;
    BaseGame* getGameForName(std::wstring const&) const;
    bool setGameForName(std::wstring const&);
    bool setGameForCode(GAME_CODE);

    // --- the game before: one with moves that another has replaced on the board
    std::shared_ptr<nuvik::GameAside const> m_gameBefore; // null: there is none, or the person has played on
    void rememberGame();                                  // before the one on the board is replaced
    bool offersGameBefore() const;                        // not in set-up, which has its own way back
    void bringBackGame();
    std::shared_ptr<nuvik::GameAside const> m_beforeSetup; // the game whose position is being edited
    void enterSetup(), leaveSetup();                       // and back to it

    bool advise();
    bool isRefresh(); // clears the request
    void sound(xSound);

    virtual void runSelectStoneDialog() {} // asks for a piece; the answer comes through turnSelectModeOff
    virtual void help() {}
    virtual void showEV() {}
    void turnSelectModeOff(STONE, STONE_TYPE);

    // --- commands and menus on the board
    int onClick(int x, int y);
    int onCommand(int code);
    void selectMenu(MENU_TYPE); // opens it; nothing opens for a game without options
    void setMenuItems();
    void setMenuLevel(BaseGame const*);
    int playersChoice() const; // 0 two people, 1 a person begins, 2 the computer; -1: two computers
    void beforeSelectMenu(MenuItem*, MyMenuP*) override;
    // 0: no limit. A move time that isn't below the game time is refused with a message.
    void setTime(bool perMove, int seconds);

    MyMenuP m_mainMenu, m_newGameMenu, m_controlsMenu, m_displayMenu, m_animationMenu, m_soundMenu,
        m_speechMenu, m_moveTimesMenu, m_coordinatesMenu, m_colourMenu, m_helpMenu, m_levelMenu,
        m_playersMenu, m_setupMenu, m_timeMenu, m_moveTimeMenu, m_gameTimeMenu, m_engineMenu;
    MenuItem *m_pLevelItem = nullptr, *m_pSetupItem = nullptr, *m_pPlayersItem = nullptr,
             *m_pTimeItem = nullptr, *m_pEngineItem = nullptr;

    // --- moves as text, separated by ",": comments in brackets, "@" and seconds behind a move
    std::wstring m_errorText;                         // why the last list stopped, empty: it didn't
    std::wstring movesToString(bool withTimes) const; // and with comments
    MoveCode doMoveFromString(std::wstring const& text, MoveNotation);
    // A move in the position of a request (GamePos). move_ERR: that can't be set up.
    MoveCode doMove(std::wstring const& request, std::wstring const& move);
    // By value: the game's own texts are handed over, and a new game empties them.
    bool movesFromString(std::wstring moves, std::wstring boardSetup, std::wstring gameSetup, MoveNotation,
                         bool restart, std::map<int, std::wstring> const* comments = nullptr);

    // --- texts
    std::wstring decode(std::wstring text) const; // "[game]", "[status]", ...
    std::wstring iconByName(std::wstring const&) const;

private:
    MoveCode playStep(std::wstring const& text, MoveNotation);
    void makeMenus();
    void makeGroups();
    void refreshGameMenus();
};

namespace nuvik {

struct TimeChoice {
    int seconds = 0; // unlimited
    std::wstring label;
};
std::vector<TimeChoice> const& timesPerMove();
std::vector<TimeChoice> const& timesPerGame();
int getIndexForMoveTime(); // -1: none of them
int getIndexForGameTime();

std::wstring getLevelName(int level);
std::wstring getLevelName(BaseGame const&, int index);
bool useLevelName(int levels);
std::wstring getLevelTitle(BaseGame const&, int index); // "3-Freshman"; of many levels, the number alone

bool isValidMove(BaseGame*, CELL* from, CELL* to);
bool isEqual(GAMEMOVE const&, XMove const&);

std::wstring urlForAppl();
std::wstring urlForGameInfo();

} // namespace nuvik
