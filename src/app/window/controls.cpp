#include "app/window/controls.h"

#include "app/browsers/openings.h"
#include "app/start/qtappl.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"

bool hasAddress(Control control) {
    mylb::MyQTAppl const* const program = mylb::MyQTAppl::m_pMyQtAppl;
    if (!program) return true;
    switch (control) {
    case control_APPLICATION_SITE: return !program->m_webHome.empty();
    case control_GAME_SITE: return !program->m_webSite.empty();
    case control_ANDROID: return !program->m_addresses.android.isEmpty();
    case control_CHECK_VERSION: return !program->m_addresses.versionFile.isEmpty();
    case control_WIKIPEDIA: return !program->m_addresses.encyclopedia.isEmpty();
    case control_WEB_SEARCH: return !program->m_addresses.search.isEmpty();
    default: return true;
    }
}

WindowState lookAt(XBase const& base, ViewSettings const& view) {
    BaseGame const& game = *base.m_pGame;
    XEngine const& engine = base.m_engine;
    return {
        .mode = base.m_mode,
        .busy = engine.m_busy,
        .setup = base.m_pBoard->m_setupState == setup_EDITING,
        .page = MyMenuP::isTextPage(),
        .mayLeaveServer = nuvik::isOnServer() && MyNetClient::m_pNetClient->mayLeave(),
        .view = view,
        .puzzle = game.m_isPuzzle,
        .ownAdvice = game.m_ownAdvice,
        .canGiveUp = game.m_canGiveUp,
        .hasGameMenu = game.m_hasGameMenu,
        .hasMoveList = game.m_hasMoveList,
        .startOnlyNavigation = game.m_startOnlyNavigation,
        .hasHands = game.m_dropsFromHand,
        .hasArticle = !game.m_articleName.empty(),
        .hasOpenings = nuvik::offersOpenings(game),
        .allowPass = game.m_allowPass,
        .computerPlays = game.m_computerMayMove,
        .twoComputers = !base.m_pBoard->isManPlaying(),
        .lacksEngine = game.m_useExternalEngine && !game.externalEngine(),
        .offersEngines = game.m_offersEngines,
        .hasEngines = !game.m_engineNames.empty(),
        .takesMoveTime = game.isMoveTime(),
        .moveNumber = engine.m_moveNumber,
        .startMoveNumber = game.m_startMoveNumber,
        .historyLength = engine.m_historyLength,
    };
}

// The board is a chess server's: nothing else changes it, and nothing advises.
static void restrictToServer(ControlStates& all, WindowState const& s) {
    for (Control const control : {control_MENU,
                                  control_OPEN,
                                  control_RECENT_FILES,
                                  control_NEW_GAME_MENU,
                                  control_RESTART,
                                  control_UNDO,
                                  control_PASS,
                                  control_PROPERTIES,
                                  control_PLAYER_NAMES,
                                  control_ADVISE,
                                  control_EXPLAIN,
                                  control_EVALUATE,
                                  control_CHART,
                                  control_CANDIDATE_MOVES,
                                  control_SEARCH_OPTIONS,
                                  control_FIRST,
                                  control_PREV,
                                  control_NEXT,
                                  control_LAST,
                                  control_SHOW_MOVES,
                                  control_SHOW_CONTROLS,
                                  control_TWO_COMPUTERS,
                                  control_BROWSE_LOADED,
                                  control_BROWSE_DATABASE,
                                  control_SAVE_IN_DATABASE,
                                  control_SAVE_OPENING,
                                  control_BROWSE_OPENINGS,
                                  control_ENGINE_MANAGER,
                                  control_ADD_ENGINE})
        all[control].enabled = false;
    for (Control const control : {control_FIRST, control_PREV, control_NEXT, control_LAST, control_MOVE_LIST})
        all[control].visible &= s.mode == mode_LOBBY;
    all[control_PANEL].visible = true;
    all[control_CLOCKS].visible = s.mode != mode_LOBBY;
    all[control_GAME_SETTINGS].visible = false;
    all[control_CANCEL_BAR].visible = all[control_CANCEL].enabled = s.mayLeaveServer;
}

static void showThoseOfTheGame(ControlStates& all, WindowState const& s) {
    auto const show = [&](bool on, auto... controls) { ((all[controls].visible = on), ...); };

    for (int i = 0; i < controls_TOTAL; ++i) all[i].visible = hasAddress(Control(i));
    all[control_WIKIPEDIA].visible &= s.hasArticle;

    show(!s.puzzle || s.ownAdvice, control_ADVISE);
    show(!s.puzzle, control_EXPLAIN, control_CHART, control_CANDIDATE_MOVES, control_WEIGHTS,
         control_SEARCH_OPTIONS, control_SEARCH_TRACE);
    show(!s.puzzle, control_BROWSE_DATABASE, control_SAVE_IN_DATABASE);
    show(s.view.loadedGames, control_BROWSE_LOADED);
    show(s.hasOpenings, control_OPENINGS_MENU, control_SAVE_OPENING, control_BROWSE_OPENINGS);
    show(s.hasEngines, control_ENGINE, control_ENGINE_MANAGER);
    show(s.canGiveUp, control_GIVE_UP);
    show(s.hasGameMenu, control_PROPERTIES);
    show(s.allowPass, control_PASS);
    bool const navigates = s.hasMoveList || s.puzzle; // a puzzle is solved by trying and taking back
    show(navigates || s.startOnlyNavigation, control_FIRST);
    show(navigates, control_PREV, control_NEXT, control_LAST);

    // A page, a menu or the result covers the board, and there is only a way back from it.
    bool const covered = s.page || s.mode == mode_GAME_OVER || s.mode == mode_MENU;
    bool const isPage = covered && s.mode != mode_MENU; // to be zoomed and spoken
    show(s.setup, control_SETUP_BAR);
    show(isPage && !s.setup, control_TEXT_BAR);
    show((s.mode == mode_MENU || s.twoComputers) && !isPage && !s.setup, control_CANCEL_BAR);
    show(!covered && !s.setup, control_FILE_BAR);
    show(s.hasHands && !s.page && s.mode != mode_MENU, control_HANDS);

    show(s.view.controls && !s.puzzle, control_PANEL, control_GAME_SETTINGS);
    show(s.view.moves && s.hasMoveList, control_MOVE_LIST);
    show(s.view.gameTime, control_CLOCKS);
    show(s.view.summary, control_SUMMARY);
}

static void enableThoseOfTheMoment(ControlStates& all, WindowState const& s) {
    auto const enable = [&](bool on, auto... controls) { ((all[controls].enabled = on), ...); };

    // New Game, Restart and Undo end a long think; the rest waits for it, and for the end of a match.
    bool const idle = !s.busy && !s.twoComputers;
    enable(idle, control_MENU, control_OPEN, control_SAVE, control_EXPLAIN, control_PROPERTIES,
           control_COMMENT, control_EVALUATE, control_GIVE_UP, control_CLEAR, control_CHANGE_PLAYER,
           control_DONE, control_RECENT_FILES, control_PLAYERS, control_GAME_TIME, control_CLEAR_SUMMARY);
    enable(idle && !s.puzzle, control_PLAYER_NAMES);
    enable(idle, control_CANDIDATE_MOVES, control_SEARCH_OPTIONS, control_LEVEL);
    enable(idle && s.takesMoveTime, control_MOVE_TIME);
    enable(!s.twoComputers, control_ENGINE); // choosing another ends the wait for a silent one
    enable(s.offersEngines, control_ADD_ENGINE);
    enable(s.hasMoveList, control_SHOW_MOVES);
    enable(s.computerPlays, control_SHOW_CONTROLS);

    // Nothing is played while a position is set up.
    enable(idle && !s.setup, control_ADVISE, control_PASS);
    enable(idle && !s.setup, control_SAVE_IN_DATABASE, control_OPENINGS_MENU, control_SAVE_OPENING,
           control_BROWSE_OPENINGS);
    enable(idle && !s.setup && s.computerPlays && !s.puzzle && !s.lacksEngine, control_TWO_COMPUTERS);
    bool const isCovered = s.page || s.mode == mode_MENU; // then a key is for what covers the board
    bool const atStart = s.setup || s.moveNumber == s.startMoveNumber;
    bool const atEnd = s.setup || s.moveNumber == s.historyLength;
    enable(idle && !atStart && !isCovered, control_FIRST, control_PREV);
    enable(idle && !atEnd && !isCovered, control_NEXT, control_LAST);
    enable(!atStart || isCovered, control_UNDO);
}

ControlStates controlStates(WindowState const& s) {
    ControlStates all;
    showThoseOfTheGame(all, s);
    enableThoseOfTheMoment(all, s);
    if (s.mode >= mode_LOBBY) restrictToServer(all, s);
    return all;
}
