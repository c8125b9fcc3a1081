#include "core/files/gameaside.h"

#include "core/diagram/sandbox.h"
#include "core/files/replay.h"
#include "core/play/netclient.h"
#include "core/play/store.h"
#include "core/play/xbase.h"

namespace nuvik {

GameAside takeGame() {
    BaseGame& game = *XBase::me()->m_pGame;
    game.keepGame();
    return {&game, game};
}

void putGame(GameAside const& kept) {
    XBase& base = *XBase::me();
    base.setGame(kept.game);
    base.m_engine.interrupt();
    base.m_engine.endMatch();
    kept.game->putBack(kept.record);
    if (base.m_pEnv) base.m_pEnv->onNewGame(kept.game);
}

void restoreRecord(GameAside const& kept) {
    GameRecord const& record = kept.record;
    if (record.m_begunWith) configure(*kept.game, *record.m_begunWith, record.m_gameSetup);
    static_cast<GameRecord&>(*kept.game) = record;
}

bool fits(BaseGame const& game, GameRecord const& record) {
    Sandbox sandbox(game.m_gameCode, GameStore::me());
    XBase& base = sandbox.base();
    return configure(*base.m_pGame, *record.m_begunWith, record.m_gameSetup) &&
           base.movesFromString(record.m_movesText, record.m_boardSetup, record.m_gameSetup,
                                game.getMoveNotation(), true) &&
           (!base.m_pGame->m_isEnded || record.m_end);
}

} // namespace nuvik

// ----- the game before

void XBase::rememberGame() {
    if (m_beforeSetup) {
        m_gameBefore = std::exchange(m_beforeSetup, nullptr);
        if (m_gameBefore->record.m_movesText.empty()) m_gameBefore.reset();
    } else if (m_engine.m_notify && m_engine.m_historyLength && !nuvik::isOnServer()) {
        m_gameBefore = std::make_shared<nuvik::GameAside>(nuvik::takeGame());
    }
}

bool XBase::offersGameBefore() const { return m_gameBefore && m_pBoard->m_setupState != setup_EDITING; }

void XBase::bringBackGame() {
    if (auto const before = std::exchange(m_gameBefore, nullptr)) nuvik::putGame(*before);
}

void XBase::enterSetup() { m_beforeSetup = std::make_shared<nuvik::GameAside>(nuvik::takeGame()); }

void XBase::leaveSetup() {
    auto const before = std::exchange(m_beforeSetup, nullptr);
    if (!before) return;
    m_pBoard->m_setupState = setup_OFF;
    nuvik::putGame(*before);
}
