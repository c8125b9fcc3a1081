#include "core/kinds/puzzlegame.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/play/engine.h"
#include "core/play/env.h"
#include "core/play/shownote.h"

void PuzzleGame::beforeBoard() {
    size_t const comma = m_gameSetup.rfind(L',');
    m_start = m_gameSetup.substr(0, comma);
    m_values.clear();
    m_isReplaced = m_start.empty() || !readStart(m_start);
    if (m_isReplaced) {
        m_start = makeStart();
        readStart(m_start);
    } else if (comma != m_gameSetup.npos) {
        for (std::wstring const& value : mylb::splitByWords(m_gameSetup.substr(comma + 1), L" "))
            m_values.push_back(mylb::toInt(value));
    }
    writeSetup();
}

void PuzzleGame::onBegin(bool) { layOut(); }

MoveCode PuzzleGame::onMove(MOVE_TYPE type, CELL* to, CELL* from) {
    XEngine const& engine = *XEngine::pMe;
    if (!to || !hasMove(engine.m_sideToMove, from, to)) return move_INVALID;
    if (type == mtype_PRE_MOVE || type == mtype_TEMP_MOVE) return move_AGAIN;

    XMove const move{from ? from->m_index : -1, to->m_index};
    bool const isLoaded = type == mtype_PERMANENT && !engine.m_notify;
    if (isLoaded && m_isReplaced) return move_INVALID;
    m_moveValue = 0;
    if (isLoaded || type == mtype_BACK) return play(move, keptValue(engine.m_moveNumber));

    int const value = chosenValue(move);
    MoveCode const code = play(move, value);
    if (code == move_INVALID) return code;
    m_values.resize(engine.m_moveNumber);
    m_values.push_back(value);
    m_isReplaced = false;
    writeSetup();
    return code;
}

int PuzzleGame::getMoveValue(XMoveH const*) { return keptValue(XEngine::pMe->m_moveNumber); }

void PuzzleGame::setMoveHCode(XMoveH& move) {
    std::wstring cells;
    m_pBoard->toString(cells, m_notation, move, false, L'-');
    move.text = moveText(cells, move.moveValue);
}

void PuzzleGame::beginWith(std::wstring const& start) {
    XEngine::pMe->startNewGame({}, start + L',');
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
}

void PuzzleGame::showChange() {
    m_pBoard->refresh();
    if (!MyEnv::pMe) return;
    MyEnv::pMe->repaint();
    MyEnv::pMe->refreshControls();
}

void PuzzleGame::note(std::wstring const& text) {
    if (MyEnv::pMe && MyEnv::pMe->m_windowReady) nuvik::showNote(text);
}

int PuzzleGame::keptValue(int moveNumber) const {
    return size_t(moveNumber) < m_values.size() ? m_values[moveNumber] : 0;
}

void PuzzleGame::writeSetup() {
    while (!m_values.empty() && m_values.back() == 0) m_values.pop_back();
    m_gameSetup = m_start.empty() ? L"" : m_start + L',';
    for (size_t i = 0; i < m_values.size(); ++i)
        m_gameSetup += (i ? L" " : L"") + std::to_wstring(m_values[i]);
}
