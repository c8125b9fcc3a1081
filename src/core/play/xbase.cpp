#include "core/play/xbase.h"

#include "base/logger.h"
#include "base/messages.h"
#include "base/style.h"
#include "base/text.h"
#include "core/game/engineprotocol.h"
#include "core/play/netclient.h"
#include "core/play/store.h"
#include "core/search/transposition.h"

#include <algorithm>
#include <cassert>

static Current<XBase*> current{nullptr};

XBase::XBase() {
    current = this;
    MyMenuP::s_agent = this;
}

XBase::~XBase() {
    if (MyMenuP::s_agent == this) MyMenuP::s_agent = nullptr;
    if (current == this) current = nullptr;
}

XBase* XBase::me() { return current; }

void XBase::setBoard(BaseBoard* board) {
    m_pBoard = board;
    m_engine.m_pBoard = board;
}

void XBase::setMode(GAME_MODE mode) {
    if (m_mode == mode) return;
    if (nuvik::isOnServer() && mode < mode_LOBBY) return; // no menu or page covers a server's game
    m_mode = mode;
    if (m_pEnv) m_pEnv->onNewMode(mode);
}

void XBase::start() {
    if (!g_myTranspositionTable.m_ready) g_myTranspositionTable.init(MyTranspositionTable::DEFAULT_BITS);
    for (BaseGame** game = m_games; *game; ++game) {
        (*game)->onInit();
        assert((*game)->m_gameGroup <= group_MISC);
        (*game)->m_gameMenu.m_pParent = &m_controlsMenu;
        (*game)->m_gameMenu.m_depth = 1;
        (*game)->m_displayName = mylb::getMessage((*game)->m_nameCode);
    }
    makeMenus();
    MyMenuP::s_me = &m_mainMenu;

    GameStore& store = GameStore::me();
    bool const hasStore = store.connect();
    store.loadEngines(); // the settings name some of them
    BaseGame* game = store.setCurrentGame();
    store.loadAttributes();
    if (hasStore) store.disconnect();

    if (!game) game = getGame(game_CHESS);
    if (!game) game = m_games[0];
    if (!game) return;
    bool const played = game->isPlayedGame();
    setGame(game);
    if (!played) m_engine.startNewGame();
}

std::wstring XBase::onStop() {
    m_engine.interrupt();
    leaveSetup();
    if (m_pEnv) m_pEnv->command(nullptr, nuvik::ENGINE_QUIT, {}, 0);
    return GameStore::me().saveAttributes();
}

void XBase::setGame(BaseGame* game) {
    if (game == m_pGame || nuvik::refusedOnServer()) return;
    m_engine.interrupt();
    m_engine.endMatch();
    leaveSetup();
    m_gameBefore.reset();
    BaseGame* const left = m_pGame;
    if (left) left->keepGame();
    if (left && left->m_gameCode == game->m_gameCode) return;

    m_pGame = game;
    if (left) GameStore::me().saveChanges(); // after a failure the window tries again, and tells
    MyMenuP::s_me = &m_mainMenu;
    refreshGameMenus();
    m_engine.setGame(game);

    game->loadGame();

    setStoneAlpha(game->m_boardKind == field_LINES ? 0.8f : 1.0f); // which shine through
    if (m_pEnv) m_pEnv->onNewGame(game);
}

void XBase::chooseGame(BaseGame* game) {
    if (game == m_pGame && m_pGame->m_isEnded) return m_engine.startNewGame();
    setGame(game);
}

template<class Test>
static BaseGame* findGame(BaseGame** games, Test test) {
    while (*games && !test(**games)) ++games;
    return *games;
}

BaseGame* XBase::getGame(GAME_CODE code) const {
    return findGame(m_games, [&](BaseGame const& game) { return game.m_gameCode == code; });
}

BaseGame* XBase::getGame(PDN_GAME_TYPE type) const {
    return findGame(m_games, [&](BaseGame const& game) { return game.m_pdnGameType == type; });
}

BaseGame* XBase::getGameForName(std::wstring const& name) const {
    return findGame(m_games, [&](BaseGame const& game) {
        return mylb::cmpi(game.m_displayName, name) == 0 || game.isHasName(mylb::lowerCase(name));
    });
}

bool XBase::setGameForName(std::wstring const& name) {
    BaseGame* const game = getGameForName(name);
    if (game) setGame(game);
    return game;
}

bool XBase::setGameForCode(GAME_CODE code) {
    BaseGame* const game = getGame(code);
    if (game) setGame(game);
    return game;
}

bool XBase::advise() {
    if (nuvik::refusedOnServer()) return false;
    if (m_pGame->m_isEnded) {
        if (m_pEnv) m_pEnv->message(L"Game ended");
        return false;
    }
    if (m_pGame->m_ownAdvice)
        m_pGame->advise();
    else
        m_engine.advise();
    return true;
}

bool XBase::isRefresh() { return std::exchange(m_refresh, false); }

void XBase::sound(xSound sound) {
    if (m_soundOn && MyEnv::pMe) MyEnv::pMe->onSound(sound);
}
