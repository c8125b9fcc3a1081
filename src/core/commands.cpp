// What the items of the board menus and the window's commands do.
#include "base/style.h"
#include "core/xbase.h"

#include <algorithm>
#include <cassert>
#include <map>

namespace {

void setPlayers(XBase& base, GAME_PLAYER x, GAME_PLAYER o) {
    base.m_engine.interrupt();
    base.m_pBoard->m_players[0].kind = x;
    base.m_pBoard->m_players[1].kind = o;
    if (!base.m_engine.isOponentHuman()) base.m_engine.runComputer(mtype_PERMANENT);
}

void showPage(std::wstring const& key) { MyMenuP::s_textCode = key; }

void turnBoard(XBase& base, bool rowsFromTop) {
    MyMenuP::s_me->selectChoosenOnly();
    base.m_pBoard->setRowStartFromTop(rowsFromTop);
}

// "Yes" or "No" in the menu that one of these opened.
void setOption(XBase& base, int option, bool on) {
    switch (option) {
    case msg_ANIMATION: base.m_engine.m_animate = on; break;
    case msg_SHOW_MOVE_TIME: base.m_showMoveTimes = on; break;
    case msg_SOUNDS: base.m_soundOn = on; break;
    case msg_SPEECH: base.m_speechOn = on; break;
    default: break;
    }
}

void restart(XBase& base) {
    base.m_pBoard->m_setupState = setup_OFF;
    base.m_engine.startNewGame(false);
    if (base.m_pGame->m_computerMayMove && !base.m_engine.isOponentHuman())
        base.m_engine.runComputer(mtype_PERMANENT);
}

void whileEditing(XBase& base, void (*change)(BaseBoard&)) {
    if (base.m_pBoard->m_setupState != setup_EDITING) return;
    change(*base.m_pBoard);
    base.m_pBoard->refresh();
}

using Command = void (*)(XBase&);
std::map<int, Command> const COMMANDS{
    {msg_CHANGE_PLAYER,
     [](XBase& b) {
         whileEditing(b, [](BaseBoard& board) { board.m_setupSide = otherSide(board.m_setupSide); });
     }},
    {msg_CLEAR, [](XBase& b) { whileEditing(b, [](BaseBoard& board) { board.setBoardTo(STONE_FREE); }); }},
    {msg_COMPUTER_YOU, [](XBase& b) { setPlayers(b, player_COMPUTER, player_MAN); }},
    {msg_YOU_COMPUTER, [](XBase& b) { setPlayers(b, player_MAN, player_COMPUTER); }},
    {msg_YOU_PARTNER, [](XBase& b) { setPlayers(b, player_MAN, player_MAN); }},
    {msg_CLRSH_DESERT, [](XBase&) { selectStyle(0); }},
    {msg_CLRSH_FOREST, [](XBase&) { selectStyle(1); }},
    {msg_CLRSH_ORANGE, [](XBase&) { selectStyle(2); }},
    {msg_CLRSH_SEA, [](XBase&) { selectStyle(3); }},
    {msg_CLRSH_SNOW, [](XBase&) { selectStyle(4); }},
    {msg_CLRSH_WOOD, [](XBase&) { selectStyle(5); }},
    {msg_CLRSH_NIGHT, [](XBase&) { selectStyle(6); }},
    {msg_FORWARD, [](XBase& b) { b.m_engine.forward(true, 1); }},
    {msg_UNDO, [](XBase& b) { b.m_engine.back(true, 1); }},
    {msg_TO_BEGIN, [](XBase& b) { b.m_engine.takeBackAll(true); }},
    {msg_TO_END, [](XBase& b) { b.m_engine.toLastMove(); }},
    {msg_RESTART, restart},
    {msg_WHY, [](XBase& b) { MyMenuP::s_text = b.m_engine.why(); }},
    {msg_FROM_BOTTOM, [](XBase& b) { turnBoard(b, false); }},
    {msg_FROM_TOP, [](XBase& b) { turnBoard(b, true); }},
    {msg_GENERAL_INFORMATION, [](XBase& b) { showPage(b.m_pGame->m_historyKey); }},
    {msg_RULES, [](XBase& b) { showPage(b.m_pGame->m_rulesKey); }},
    {msg_GOAL, [](XBase& b) { showPage(b.m_pGame->m_goalKey); }},
    {msg_ON, [](XBase& b) { b.m_pBoard->setSetupMode(setup_EDITING); }},
    {msg_OFF,
     [](XBase& b) {
         if (b.m_pBoard->m_setupState == setup_EDITING) b.m_pBoard->setSetupMode(setup_PLAYED);
     }},
};

} // namespace

int XBase::onCommand(int code) {
    if (code == msg_GAME_APPL || code == msg_GAME_WEB) return code;
    if (code == msg_YES || code == msg_NO) {
        MenuItem const* const opener = MyMenuP::s_me ? MyMenuP::s_me->m_pParentItem : nullptr;
        int const option = opener ? opener->m_code : 0;
        if (opener) MyMenuP::s_me->selectChoosenOnly();
        setOption(*this, option, code == msg_YES);
        code = option;
    } else if (auto const command = COMMANDS.find(code); command != COMMANDS.end()) {
        command->second(*this);
    } else {
        BaseGame** const end = m_games + BaseGame::m_totalGames;
        BaseGame** const game = std::find_if(
            m_games, end, [&](BaseGame const* g) { return g->m_nameCode == code || g->m_menuCode == code; });
        if (game != end) {
            setGame(*game); // the one-second timer starts the computer if it begins
            return menu_CLOSE;
        }
        setMenuItems();
    }
    if (MyEnv::pMe) MyEnv::pMe->onCommand(code);
    return menu_CLOSE;
}

int XBase::onClick(int x, int y) {
    if (m_mode == mode_WHY) {
        MyMenuP::s_text.clear();
        MyMenuP::s_textCode.clear();
        m_mode = mode_PLAY;
        return menu_CLOSE;
    }
    MyMenuP* const menu = MyMenuP::s_me;
    assert(menu);
    int const code = sg::onMenuClick(x, y);
    if (code == menu_SUBMENU || code == menu_MOVED || code == menu_NOTHING) return code;
    if (code == menu_CLOSE) {
        selectMenuProperty(false);
        return code;
    }

    MenuItem& item = *MyMenuP::s_selectedMenu;
    int const stay = MyMenuP::s_isDoubleClick || menu->m_pressDuration >= 1 ? int(menu_CLOSE) : 0;
    if (code == item_MAX_MOVES) {
        m_pGame->m_maxMoves = item.m_value;
        menu->selectChoosenOnly();
        return menu_CLOSE;
    }
    if (code == item_LEVEL) {
        menu->selectChoosenOnly();
        if (item.m_value != m_pGame->m_computerLevel) m_pGame->setLevel(item.m_value);
        return stay;
    }
    if (code == item_SIZE) {
        m_engine.interrupt();
        if (!m_pGame->setSizes(int(std::find_if(menu->m_items.begin(), menu->m_items.end(),
                                                [&](auto& i) { return i.get() == &item; }) -
                                   menu->m_items.begin())))
            return stay;
        m_engine.startNewGame();
        menu->selectChoosenOnly();
        return menu_CLOSE;
    }
    if (m_menuType == menu_GAME) {
        int const answer = m_pGame->onCommand(code, &item);
        selectMenuProperty(false);
        if (answer == 2) return menu_CLOSE;
        if (answer == 1) return stay;
    }
    if (menu == &m_engineMenu) {
        if (MyEnv::pMe) MyEnv::pMe->setIndexForEngine(item.m_index);
        return menu_CLOSE;
    }
    if (menu == &m_moveTimeMenu || menu == &m_gameTimeMenu) {
        setTime(menu == &m_moveTimeMenu, item.m_value);
        return menu_CLOSE;
    }
    int const answer = onCommand(code);
    return answer < 0 || !stay ? answer : stay;
}

void XBase::setTime(bool perMove, int seconds) {
    int const move = perMove ? seconds : m_engine.m_moveTimeLimit;
    int const game = perMove ? int(m_pGame->m_gameTimeLimit) : seconds;
    if (move > 0 && game > 0 && move >= game) {
        if (MyEnv::pMe) MyEnv::pMe->message(L"Move time >= game time");
        return;
    }
    m_engine.m_moveTimeLimit = move;
    m_pGame->m_gameTimeLimit = m_pGame->m_isPuzzle ? 0 : game;
    if (!MyEnv::pMe) return;
    if (perMove)
        MyEnv::pMe->setIndexForMoveTime();
    else
        MyEnv::pMe->setIndexForGameTime();
}

void XBase::selectMenu(MENU_TYPE type) {
    m_menuType = type;
    if (type == menu_MAIN) MyMenuP::s_me = &m_mainMenu;
    setMode(mode_MENU);
}

void XBase::selectMenuProperty(bool on) {
    MyMenuP* const menu = on ? m_pGame->getGameMenu() : nullptr;
    m_propertyMenu = menu != nullptr;
    m_menuType = menu ? menu_GAME : menu_MAIN;
    MyMenuP::s_me = menu ? menu : &m_mainMenu;
    if (!menu) return;
    m_pGame->setGameMenu();
    setMode(mode_MENU);
}

void XBase::turnSelectModeOff(STONE, STONE_TYPE type) {
    if (m_mode == mode_PICK_PIECE) setMode(mode_PLAY); // before the move, which may end the game
    m_engine.m_chosenType = type;
    m_engine.doMove(mtype_PERMANENT, m_pBoard->m_pSelectedTo, m_pBoard->m_pSelectedFrom);
}
