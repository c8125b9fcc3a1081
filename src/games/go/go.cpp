#include "games/go/go.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game/engineprotocol.h"
#include "core/play/env.h"
#include "core/play/missingengine.h"
#include "games/settings.h"

#include <algorithm>
#include <cctype>
#include <utility>

using mylb::fillParts;
using mylb::getText;
using std::to_wstring;

namespace {

std::wstring komiText(float komi) { return mylb::doubleToStr(komi, komi == 0 ? 0 : 1); }
std::wstring komiSetup(float komi) { return L"komi=" + komiText(komi); }
std::wstring handicapName(BoardSize size) { return L"handicap" + to_wstring(size.rows); }

} // namespace

GoBase::GoBase(GameSettings const& settings)
    : SkippingGame(settings) {
    m_availableMarkFlags = show_CLOSED_CELLS;
    m_showsCaptures = true;
    m_offersEngines = true;
}

int GoBase::getSizeIndex() const {
    return int(std::ranges::find(sizes(), m_rows, &BoardSize::rows) - sizes().begin());
}

void GoBase::onBegin(bool) {
    auto const recorded = std::ranges::find(KOMIS, m_gameSetup, komiSetup);
    m_komi = recorded == KOMIS.end() ? m_chosenKomi : int(recorded - KOMIS.begin());
    m_gameSetup = komiSetup(getKomi());

    m_first = GoPosition::start(m_rows, getSubCode(), int(getKomi()));
    startFrom(m_first);
    if (getSubCode() != 0) XEngine::pMe->m_sideToMove = STONE_O;
}

std::optional<XMove> GoBase::legalMove(STONE side, XMove wanted) const {
    if (wanted.from >= 0 || (wanted.to >= 0 && !position().isLegal(side, wanted.to))) return std::nullopt;
    return XMove{-1, wanted.to};
}

MoveCode GoBase::onMove(MOVE_TYPE type, CELL* to, CELL* from) {
    if (m_isEnded) return move_INVALID; // a third pass
    MoveCode const code = SkippingGame::onMove(type, to, from);
    if (isEnd(code) && type != mtype_PRE_MOVE) XEngine::pMe->m_endReason = scoreText();
    return code;
}

wchar_t const* GoBase::setupFault(GoPosition const& position, STONE) const {
    return position.hasDeadGroup() ? L"go_no_liberty" : nullptr;
}

// ----- texts

std::wstring GoBase::scoreText() const {
    int const black = position().area(STONE_X), white = position().area(STONE_O), komi = position().komi;
    return fillParts(getText(komi ? L"go_score_komi" : L"go_score"),
                     {to_wstring(black), to_wstring(white + komi), to_wstring(komi)});
}

std::wstring GoBase::turnText() const {
    if (!position().hasPassed) return SkippingGame::turnText();
    return fillParts(getText(L"go_passed"), {getStoneName(otherSide(XEngine::pMe->m_sideToMove))});
}

void GoBase::moveToSetPos(std::string& out, XMoveH const& move) const {
    CELL const* const point = m_pBoard->cell(move.to);
    std::string name = point ? mylb::unicodeStringToStdString(point->toString(notation_AN_NO_I)) : "pass";
    if (point) name[0] = char(std::toupper(name[0]));
    out += name;
}

// ----- what is kept

std::wstring GoBase::saveGameAttr() const {
    std::wstring lines = L"komi=" + to_wstring(m_chosenKomi) + L'\n';
    for (size_t i = 0; i < m_handicaps.size(); ++i)
        lines += handicapName(sizes()[i]) + L'=' + to_wstring(m_handicaps[i]) + L'\n';
    return lines;
}

void GoBase::loadGameAttr(std::wstring const& name, std::wstring const& value) {
    int const number = mylb::toInt(value);
    if (name == L"komi" && number >= 0 && number < std::ssize(KOMIS)) m_chosenKomi = number;
    // The handicap of the present size has come with the moves, as their sub-code.
    auto const size = std::ranges::find(sizes(), name, handicapName);
    if (size != sizes().end() && size->rows != m_rows) m_handicaps[size - sizes().begin()] = number;
}

// ----- the menu

Go::Go()
    : GoBase(settings::Go) {
    m_hasGameMenu = true;
}

MyMenuP* Go::getGameMenu() {
    if (m_gameMenu.itemCount()) return &m_gameMenu;
    m_gameMenu.addItem(msg_BOARD_SIZE, &m_sizeMenu);
    m_gameMenu.addItem(msg_HANDICAP, &m_handicapMenu);
    m_gameMenu.addItem(L"Komi", &m_komiMenu);
    m_gameMenu.addItem(L"Information", &m_informationMenu);
    m_gameMenu.addItem(msg_CANCEL);

    createSizeMenu(m_sizeMenu, true, true);
    for (float const komi : KOMIS) m_komiMenu.addItem(komiText(komi));
    m_komiMenu.addBackAndCancel();
    m_informationMenu.addItem(msg_ESTIMATE_SCORE);
    m_informationMenu.addBackAndCancel();
    setGameMenu();
    return &m_gameMenu;
}

void Go::setGameMenu() {
    createSizeMenu(m_sizeMenu, false, true);
    for (auto const& item : m_komiMenu.m_items) item->m_checked = item->m_index == m_chosenKomi;

    m_handicapMenu.clear();
    for (int stones = 0; stones <= GoPosition::mostHandicap(m_rows); ++stones) {
        if (stones == 1) continue; // that is the first move
        MenuItem& item = *m_handicapMenu.addItem(stones ? to_wstring(stones) : L"None");
        item.m_value = stones;
        item.m_checked = stones == chosenSubCode();
    }
    m_handicapMenu.m_columns = m_handicapMenu.itemCount() < 6 ? 1 : 2;
    m_handicapMenu.addBackAndCancel();
}

CommandAnswer Go::onCommand(int, MenuItem* item) {
    if (item->m_pOwner == &m_informationMenu) {
        estimateScore();
    } else if (item->m_pOwner == &m_handicapMenu) {
        if (item->m_value == chosenSubCode()) return command_CLOSE;
        setChosenSubCode(item->m_value);
        XEngine::pMe->startNewGame();
    } else if (item->m_pOwner == &m_komiMenu) {
        if (std::exchange(m_chosenKomi, item->m_index) != item->m_index) XEngine::pMe->startNewGame();
    } else {
        return command_UNKNOWN;
    }
    return command_CLOSE;
}

void Go::estimateScore() {
    if (nuvik::refusedWithoutEngine(*this) || !MyEnv::pMe) return;
    MyEnv::pMe->command(externalEngine(), nuvik::ENGINE_ESTIMATE, {}, 1);
}
