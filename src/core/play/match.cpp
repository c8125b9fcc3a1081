// A match: two computers play each other, each at a level of its own, and the person watches.
#include "core/play/engine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"

#include <algorithm>

void XEngine::beginMatch(std::array<MatchPlayer, 2> const& players) {
    if (nuvik::refusedOnServer()) return;
    interrupt();
    endMatch();
    m_savedPlayers = PlayerEnv{m_pGame->m_computerLevel,
                               m_pGame->m_pGameEngine,
                               {m_pBoard->m_players[0].computerName, m_pBoard->m_players[1].computerName}};
    for (STONE const side : {STONE_X, STONE_O}) {
        BoardPlayer& player = m_pBoard->m_players[side];
        player.kind = players[side].kind;
        player.level = players[side].level;
        player.setName(players[side].name);
    }
    if (m_pGame->m_isEnded) startNewGame();
    MyMenuP::closeTextPage();
    XBase::me()->setMode(mode_PLAY);
    playOn();
}

void XEngine::cancelMatch() {
    if (!isMatch()) return;
    m_isMatchCancelled = true;
    if (!m_busy && !m_pBoard->m_animationRunning) endMatch();
}

void XEngine::endMatch() {
    if (!isMatch()) return;
    m_pGame->setLevel(m_savedPlayers->level);
    m_pGame->m_pGameEngine = m_savedPlayers->plugIn;
    for (STONE const side : {STONE_X, STONE_O}) {
        BoardPlayer& player = m_pBoard->m_players[side];
        player.kind = player_MAN;
        player.level = -1;
        player.computerName = m_savedPlayers->computerNames[side];
    }
    m_savedPlayers.reset();
    m_isMatchCancelled = false;
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
}

int XEngine::levelOf(STONE side) const {
    if (isMatch()) return std::max(m_pBoard->m_players[side].level, 0);
    bool const isAdvised = m_busy && m_isAdvice && side == m_computerSide;
    return std::max(m_pGame->m_computerLevel, isAdvised ? m_pGame->m_levelCount / 2 : 0);
}
