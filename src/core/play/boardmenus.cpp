// The menus on the board: what stands in them, and the marks that follow the settings.
#include "base/applbase.h"
#include "base/messages.h"
#include "base/style.h"
#include "core/play/xbase.h"

#include <algorithm>

namespace {

struct Entry {
    MSGCode code = msg_NONE; // none: the label
    wchar_t const* label = nullptr;
    MyMenuP XBase::*submenu = nullptr;
    MenuItem* XBase::*item = nullptr; // kept, since it follows the game
    wchar_t const* page = nullptr;    // message key
};

struct Menu {
    MyMenuP XBase::*menu;
    int columns;
    std::vector<Entry> entries; // before "Back" and "Cancel"
};

// A menu stands after the one that opens it.
std::vector<Menu> const& menus() {
    static std::vector<Entry> const yesNo{{msg_YES}, {msg_NO}};
    static std::vector<Menu> const all{
        {&XBase::m_mainMenu,
         2,
         {{msg_ABOUT, nullptr, nullptr, nullptr, L"about_text"},
          {msg_MENU_NEW_GAME, nullptr, &XBase::m_newGameMenu},
          {msg_MENU_OPTIONS, nullptr, &XBase::m_displayMenu},
          {msg_MENU_LEVEL, nullptr, &XBase::m_levelMenu, &XBase::m_pLevelItem},
          {msg_MENU_PLAYERS, nullptr, &XBase::m_playersMenu, &XBase::m_pPlayersItem},
          {msg_SETUP_POS, nullptr, &XBase::m_setupMenu, &XBase::m_pSetupItem},
          {msg_NONE, L"Time per", &XBase::m_timeMenu, &XBase::m_pTimeItem},
          {msg_NONE, L"Engine", &XBase::m_engineMenu, &XBase::m_pEngineItem},
          {msg_HELP, nullptr, &XBase::m_helpMenu}}},
        {&XBase::m_controlsMenu,
         2,
         {{msg_TO_BEGIN}, {msg_UNDO}, {msg_FORWARD}, {msg_TO_END}, {msg_RESTART}, {msg_WHY}}},
        {&XBase::m_displayMenu,
         2,
         {{msg_ANIMATION, nullptr, &XBase::m_animationMenu},
          {msg_BOARD_COORDINATES, nullptr, &XBase::m_coordinatesMenu},
          {msg_COLOR_SCHEME, nullptr, &XBase::m_colourMenu},
          {msg_SOUNDS, nullptr, &XBase::m_soundMenu},
          {msg_SPEECH, nullptr, &XBase::m_speechMenu},
          {msg_SHOW_MOVE_TIME, nullptr, &XBase::m_moveTimesMenu}}},
        {&XBase::m_animationMenu, 1, yesNo},
        {&XBase::m_soundMenu, 1, yesNo},
        {&XBase::m_speechMenu, 1, yesNo},
        {&XBase::m_moveTimesMenu, 1, yesNo},
        {&XBase::m_coordinatesMenu, 1, {{msg_FROM_TOP}, {msg_FROM_BOTTOM}}},
        {&XBase::m_colourMenu,
         2,
         {{msg_CLRSH_DESERT},
          {msg_CLRSH_FOREST},
          {msg_CLRSH_ORANGE},
          {msg_CLRSH_SEA},
          {msg_CLRSH_SNOW},
          {msg_CLRSH_WOOD},
          {msg_CLRSH_NIGHT}}},
        {&XBase::m_helpMenu,
         2,
         {{msg_GENERAL_INFORMATION}, {msg_RULES}, {msg_GOAL}, {msg_GAME_APPL}, {msg_GAME_WEB}}},
        {&XBase::m_playersMenu, 1, {{msg_YOU_PARTNER}, {msg_YOU_COMPUTER}, {msg_COMPUTER_YOU}}},
        {&XBase::m_setupMenu, 1, {{msg_ON}, {msg_OFF}}},
        {&XBase::m_timeMenu,
         1,
         {{msg_NONE, L"Move", &XBase::m_moveTimeMenu}, {msg_NONE, L"Game", &XBase::m_gameTimeMenu}}},
    };
    return all;
}

// By group: title and the group it stands in.
struct Group {
    MSGCode title;
    GAME_GROUP parent;
};
constexpr GAME_GROUP top = GAME_GROUP(-1);
constexpr Group GROUPS[GAME_GROUPS] = {
    {msg_ARRANGE, top},
    {msg_FOUR_TO_ROW_GAMES, top},
    {msg_FIVE_TO_ROW_GAMES, top},
    {msg_CHESS_GAMES, top},
    {msg_CHECKERS_GAMES, top},
    {msg_RACE_GAMES, top},
    {msg_OTHELLO_GAMES, top},
    {msg_PUZZLES, top},
    {msg_STALEMATE_GAMES, top},
    {msg_TERRITORY, top},
    {msg_GAME_CHECKERS_2STEP, group_CHECKERS},
    {msg_GAME_CHECKERS_TOWER, group_CHECKERS},
    {msg_GAME_CHECKERS_HEX, group_CHECKERS},
    {msg_GAME_CHECKERS_GIVEAWAY, group_CHECKERS},
    {msg_CHECKERS_NON_DIAG_GAMES, group_CHECKERS},
    {msg_GAME_CHECKERS_LARGE_BOARD, group_CHECKERS},
    {msg_GAMES_CAMELOT, group_RACE},
    {msg_UNEQUAL_FORCE_GAMES, top},
    {msg_GAMES_TAFL, group_UNEQUAL_FORCE},
    {msg_MISC_GAMES, top},
};

void addTimes(MyMenuP& menu, std::vector<nuvik::TimeChoice> const& times) {
    menu.m_columns = 4;
    for (auto const& [seconds, label] : times) menu.addItem(label)->m_value = seconds;
    menu.addBackAndCancel();
}

void markOnly(MyMenuP& menu, int index) {
    menu.select(false);
    if (index >= 0 && index < menu.itemCount()) menu.m_items[index]->m_checked = true;
}

void markYesNo(MyMenuP& menu, bool on) { markOnly(menu, on ? 0 : 1); }

} // namespace

void GameCategory::setParent(GameCategory* parent) {
    m_pParent = parent;
    if (parent) m_depth = parent->m_depth + 1;
}

void XBase::makeMenus() {
    m_mainMenu.m_title = mylb::getMessage(msg_MENU_MAIN);
    for (Menu const& row : menus()) {
        MyMenuP& menu = this->*row.menu;
        menu.m_columns = row.columns;
        for (Entry const& entry : row.entries) {
            MyMenuP* const submenu = entry.submenu ? &(this->*entry.submenu) : nullptr;
            MenuItem* const item = entry.label ? menu.addItem(std::wstring(entry.label), submenu)
                                               : menu.addItem(entry.code, submenu);
            if (entry.page) item->m_text = entry.page;
            if (entry.item) this->*entry.item = item;
        }
        if (&menu == &m_mainMenu)
            menu.addItem(msg_CANCEL);
        else
            menu.addBackAndCancel();
    }
    addTimes(m_moveTimeMenu, nuvik::timesPerMove());
    addTimes(m_gameTimeMenu, nuvik::timesPerGame());
    m_helpMenu.getItemByCode(msg_GAME_APPL)->m_visible = !nuvik::urlForAppl().empty();
    makeGroups();
}

void XBase::makeGroups() {
    for (int i = 0; i < GAME_GROUPS; ++i) {
        m_groups[i].m_titleCode = GROUPS[i].title;
        if (GROUPS[i].parent != top) m_groups[i].setParent(&m_groups[GROUPS[i].parent]);
    }
    for (BaseGame** game = m_games; *game; ++game) {
        GameCategory& group = m_groups[(*game)->m_gameGroup];
        group.m_games.push_back(*game);
        group.m_menu.addItem((*game)->m_menuCode == msg_NONE ? (*game)->m_nameCode : (*game)->m_menuCode);
    }

    m_newGameMenu.m_columns = 2;
    // The groups that hold groups first, so that depths and titles come from above.
    auto const holdsGames = [this](GameCategory const& group) {
        return !group.m_games.empty() ||
               std::any_of(m_groups.begin(), m_groups.end(), [&](GameCategory const& other) {
                   return other.m_pParent == &group && !other.m_games.empty();
               });
    };
    for (int depth = 0; depth < 2; ++depth) {
        for (GameCategory& group : m_groups) {
            if (group.m_depth != depth || !holdsGames(group)) continue;
            MyMenuP& menu = group.m_menu;
            menu.addBackAndCancel();
            menu.m_columns = menu.itemCount() > 10 ? 3 : menu.itemCount() > 5 ? 2 : 1;
            if (depth == 0)
                m_newGameMenu.addItem(group.m_titleCode, &menu);
            else
                group.m_pParent->m_menu.insertItem(0, group.m_titleCode, &menu);
        }
    }
    m_newGameMenu.addBackAndCancel();
}

// Levels, engines, and the entries that only some games have.
void XBase::refreshGameMenus() {
    BaseGame const& game = *m_pGame;
    m_controlsMenu.m_title = game.m_displayName;
    m_pLevelItem->m_visible = game.m_computerMayMove;
    m_pPlayersItem->m_visible = m_pTimeItem->m_visible = !game.m_isPuzzle;
    m_pSetupItem->m_visible = game.m_offersSetup;
    m_pEngineItem->m_visible = !game.m_isPuzzle && game.m_offersEngines && !game.m_engineNames.empty();
    m_helpMenu.getItemByCode(msg_GAME_WEB)->m_visible = !nuvik::urlForGameInfo().empty();

    m_levelMenu.clear();
    for (int i = 0; i < game.levelCount(); ++i) {
        bool const isNamed = game.levelCount() == game.m_levelCount; // else they are an engine's depths
        MenuItem& item =
            *m_levelMenu.addItem(isNamed ? nuvik::getLevelName(game, i) : std::to_wstring(i + 1));
        item.m_code = item_LEVEL;
        item.m_value = i;
        if (isNamed) item.m_icon = L"n" + std::to_wstring(i + 1) + L".png";
    }
    m_levelMenu.addBackAndCancel();
    m_levelMenu.m_columns = m_levelMenu.itemCount() < 6 ? 1 : m_levelMenu.itemCount() < 24 ? 2 : 4;

    m_engineMenu.clear();
    if (!game.m_useExternalEngine)
        m_engineMenu.addItem(mylb::MyApplBase::_current->m_name)->m_icon = L"nuvik.png";
    for (std::wstring const& name : game.m_engineNames)
        if (ExternalEngine::findByName(&game, name)) m_engineMenu.addItem(name)->m_icon = L"engine.png";
    m_engineMenu.addBackAndCancel();
    m_engineMenu.m_columns = game.m_engineNames.size() < 4 ? 1 : 2;
}

void XBase::beforeSelectMenu(MenuItem*, MyMenuP*) {
    markYesNo(m_animationMenu, m_engine.m_animate);
    markYesNo(m_moveTimesMenu, m_showMoveTimes);
    markYesNo(m_coordinatesMenu, m_pBoard->m_rowsFromTop);
    markOnly(m_colourMenu, std::min(getStyleIndex(), 6));
    markOnly(m_moveTimeMenu, nuvik::getIndexForMoveTime());
    markOnly(m_gameTimeMenu, nuvik::getIndexForGameTime());

    std::wstring const engine = m_pGame->m_pExternalEngine ? m_pGame->m_pExternalEngine->m_name : L"";
    auto const chosen = std::ranges::find(m_engineMenu.m_items, engine, &MenuItem::m_label);
    markOnly(m_engineMenu, chosen == m_engineMenu.m_items.end() ? 0 : (*chosen)->m_index);
    setMenuItems();
}

int XBase::playersChoice() const {
    GAME_PLAYER const x = m_pBoard->m_players[0].kind, o = m_pBoard->m_players[1].kind;
    if (x == player_MAN) return o == player_MAN ? 0 : o == player_COMPUTER ? 1 : -1;
    return x == player_COMPUTER && o == player_MAN ? 2 : -1;
}

void XBase::setMenuItems() {
    markOnly(m_playersMenu, playersChoice());
    markYesNo(m_soundMenu, m_soundOn);
    markYesNo(m_speechMenu, m_speechOn);
    markOnly(m_setupMenu, m_pBoard->m_setupState == setup_EDITING ? 0 : 1);
    setMenuLevel(m_pGame);
}

void XBase::setMenuLevel(BaseGame const* game) { markOnly(m_levelMenu, game->m_computerLevel); }
