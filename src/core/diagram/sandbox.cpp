#include "core/diagram/sandbox.h"

#include "base/messages.h"
#include "core/play/store.h"
#include "core/play/xbase.h"

#include <cassert>
#include <map>
#include <utility>

static std::map<GAME_CODE, Sandbox::Maker>& makers() {
    static std::map<GAME_CODE, Sandbox::Maker> byCode;
    return byCode;
}

struct Sandbox::Parts {
    BaseBoard board;
    XBase base;
    std::unique_ptr<BaseGame> game;
};

void Sandbox::enrol(GAME_CODE code, Maker maker) { makers()[code] = maker; }

bool Sandbox::knows(GAME_CODE code) { return makers().contains(code); }

Sandbox::Sandbox(GAME_CODE code)
    : Sandbox(code, nullptr) {}

Sandbox::Sandbox(GAME_CODE code, GameStore& store)
    : Sandbox(code, &store) {}

Sandbox::Sandbox(GAME_CODE code, GameStore* store)
    : m_pEnv(std::exchange(MyEnv::pMe, nullptr))
    , m_pAgent(MyMenuP::s_agent)
    , m_pStore(&GameStore::me()) {
    assert(!CurrentBase::t_inSandbox);
    CurrentBase::t_inSandbox = true;
    GameStore::use(store);

    m_pParts = std::make_unique<Parts>();
    auto& [board, base, game] = *m_pParts;
    game = makers().at(code)();
    game->m_displayName = mylb::getMessage(game->m_nameCode);
    board.m_players[STONE_O].kind = player_MAN;
    base.setBoard(&board);
    base.m_pGame = game.get();
    base.m_engine.setGame(game.get());
    base.m_engine.m_animate = base.m_engine.m_notify = base.m_engine.m_handleEnd = false;
    game->onInit();
}

Sandbox::Sandbox(BaseGame const& like)
    : Sandbox(like.m_gameCode) {
    BaseGame& game = *m_pParts->game;
    game.setSizes(like.m_rows, like.m_cols);
    game.setSubCode(like.getSubCode());
}

Sandbox::~Sandbox() {
    m_pParts.reset();
    GameStore::use(m_pStore);
    MyMenuP::s_agent = m_pAgent;
    MyEnv::pMe = m_pEnv;
    CurrentBase::t_inSandbox = false;
}

XBase& Sandbox::base() { return m_pParts->base; }
