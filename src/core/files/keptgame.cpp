// What a game holds of its last match while it is off the board, and which variant that match has.
#include "core/files/gamerecord.h"
#include "core/files/guestgames.h"
#include "core/play/xbase.h"

bool BaseGame::isPlayedGame() const {
    return !m_movesText.empty() || !m_boardSetup.empty() || !m_gameSetup.empty();
}

void BaseGame::saveGame(bool withTimes) { m_movesText = XBase::me()->movesToString(withTimes); }

void BaseGame::saveGameSetup() {
    m_boardSetup = m_pBoard->saveToString(m_pBoard->m_setupSide);
    keepGame();
}

void BaseGame::keepGame() {
    XEngine const& engine = *XEngine::pMe;
    m_movesText = nuvik::moveList(engine.m_historyLength, true, L",");
    m_shownMove = nuvik::shownMove();
}

void BaseGame::loadGame() {
    int const shown = m_shownMove; // the replay begins a game, which forgets these two
    auto const names = m_playerNames;
    bool const restored =
        XBase::me()->movesFromString(m_movesText, m_boardSetup, m_gameSetup, getMoveNotation(), true);
    if (!restored && XEngine::pMe->m_moveNumber == 0) return XEngine::pMe->startNewGame();
    m_playerNames = names;
    nuvik::showMove(shown);
}

// ----- the variant

void BaseGame::setChosenSubCode(int code) {
    m_chosenSubCode = code == getSubCode() ? std::nullopt : std::optional(code);
}

void BaseGame::setSubCodeOfThisGame(int code) {
    int const chosen = chosenSubCode();
    setSubCode(code);
    setChosenSubCode(chosen);
}

void BaseGame::returnToOwnChoices() {
    if (auto const chosen = std::exchange(m_chosenSubCode, std::nullopt)) setSubCode(*chosen);
    m_playerNames = {};
}

void BaseGame::chooseSubCode(int code) {
    setChosenSubCode(code);
    if (m_pBoard->m_setupState != setup_EDITING) nuvik::GuestGames().tryVariant(code); // else with "Done"
    keepGame();
}
