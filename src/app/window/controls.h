// Which controls the window offers, decided in one place from one look at the game.
#pragma once
#include "app/widgets/viewsettings.h"
#include "core/board/codes.h"

#include <array>

class XBase;

// Every command and every part of the window that comes and goes.
enum Control {
    control_EXIT,
    control_MENU,
    control_OPEN,
    control_SAVE,
    control_RESTART,
    control_ADVISE,
    control_FIRST,
    control_PREV,
    control_NEXT,
    control_LAST,
    control_PASS,
    control_EXPLAIN,
    control_UNDO,
    control_HELP,
    control_ABOUT,
    control_SHOW_MOVES,
    control_SHOW_CONTROLS,
    control_PROPERTIES,
    control_PLAYER_NAMES,
    control_COMMENT,
    control_EVALUATE,
    control_COPY_MOVES,
    control_CANCEL,
    control_DONE,
    control_GIVE_UP,
    control_SAY,
    control_CLEAR,
    control_CHANGE_PLAYER,
    control_SAVE_IMAGE,
    control_PREFERENCES,
    control_TWO_COMPUTERS,
    control_BROWSE_LOADED,
    control_BROWSE_DATABASE,
    control_SAVE_IN_DATABASE,
    control_SAVE_OPENING,
    control_BROWSE_OPENINGS,
    control_CHART,
    control_CANDIDATE_MOVES,
    control_WEIGHTS,
    control_SEARCH_OPTIONS,
    control_SEARCH_TRACE,
    control_ENGINE_MANAGER,
    control_ADD_ENGINE,
    control_TALK,
    control_CHESS_SERVERS,
    control_PRODUCT_INFO,
    control_GAME_SITE,
    control_WIKIPEDIA,
    control_WEB_SEARCH,
    control_APPLICATION_SITE,
    control_ANDROID,
    control_CHECK_VERSION,

    control_NEW_GAME_MENU,
    control_OPENINGS_MENU,
    control_RECENT_FILES,
    control_FILE_BAR,
    control_CANCEL_BAR,
    control_SETUP_BAR,
    control_TEXT_BAR,
    control_PANEL, // players, clocks, settings of the game and its score
    control_HANDS, // of shogi
    control_MOVE_LIST,
    control_CLOCKS,
    control_GAME_SETTINGS, // level, players, times and score
    control_LEVEL,
    control_PLAYERS,
    control_ENGINE,
    control_MOVE_TIME,
    control_GAME_TIME,
    control_SUMMARY,
    control_CLEAR_SUMMARY,

    controls_TOTAL
};

struct WindowState {
    GAME_MODE mode = mode_PLAY;
    bool busy = false;
    bool setup = false;
    bool page = false;           // a text covers the board
    bool mayLeaveServer = false; // its game on the board isn't one that the person is playing
    ViewSettings view;

    bool puzzle = false, ownAdvice = false, canGiveUp = false, hasGameMenu = false;
    bool hasMoveList = true, startOnlyNavigation = false;
    bool hasHands = false, hasArticle = false, hasOpenings = false;
    bool allowPass = false, computerPlays = true, twoComputers = false;
    bool lacksEngine = false; // only an outside engine plays the game, and there is none
    bool offersEngines = true, hasEngines = true;
    bool takesMoveTime = true; // whoever plays for the computer
    int moveNumber = 0, startMoveNumber = 0, historyLength = 0;
};

// False for a command that would lead to the web, but has no address to go to.
bool hasAddress(Control);

WindowState lookAt(XBase const&, ViewSettings const&);

struct ControlState {
    bool visible = true, enabled = true;

    bool operator==(ControlState const&) const = default;
};
using ControlStates = std::array<ControlState, controls_TOTAL>;

ControlStates controlStates(WindowState const&);
