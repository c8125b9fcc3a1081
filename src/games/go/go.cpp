#include "games/go/go.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game/engineprotocol.h"
#include "core/play/env.h"
#include "core/play/missingengine.h"
#include "games/settings.h"

#include <algorithm>
#include <cctype>

using mylb::fillParts;
using mylb::getText;
using std::to_wstring;

namespace {

std::wstring komiSetup(float komi) { return L"komi=" + mylb::doubleToStr(komi, komi == 0 ? 0 : 1); }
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

    startFrom(GoPosition::start(m_rows, getSubCode(), int(getKomi())));
    if (getSubCode() != 0) XEngine::pMe->m_sideToMove = STONE_O;
}

std::optional<XMove> GoBase::legalMove(STONE side, XMove wanted) const {
    if (wanted.from >= 0 || (wanted.to >= 0 && !position().isLegal(side, wanted.to))) return std::nullopt;
    return XMove{-1, wanted.to};
}

MoveCode GoBase::onMove(MOVE_TYPE type, CELL* to, CELL* from) {
    if (m_isEnded) return move_INVALID; // a third pass
    return SkippingGame::onMove(type, to, from);
}

wchar_t const* GoBase::refusalText(CELL const&, CELL const& to) const {
    return position().isSuicide(XEngine::pMe->m_sideToMove, to.m_index) ? L"go_no_liberty" : L"go_ko";
}

wchar_t const* GoBase::setupFault(GoPosition const& position, STONE) const {
    return position.hasDeadGroup() ? L"go_no_liberty" : nullptr;
}

// ----- texts

std::wstring GoBase::whyEnded(MoveCode, STONE) const {
    int const black = position().area(STONE_X), white = position().area(STONE_O), komi = position().komi;
    return fillParts(getText(komi ? L"go_score_komi" : L"go_score"),
                     {to_wstring(black), to_wstring(white + komi), to_wstring(komi)});
}

std::wstring GoBase::turnText() const {
    auto const& [x, o] = position().stones;
    if (position().hasPassed)
        return fillParts(getText(L"go_passed"), {getStoneName(otherSide(XEngine::pMe->m_sideToMove))});
    std::wstring const skipped = SkippingGame::turnText();
    bool const isLate = 3 * (x.count() + o.count()) > m_rows * m_cols; // passing comes into question
    return skipped.empty() && isLate ? getText(L"go_before_passing") : skipped;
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
    constexpr int ALL_BITS = ~0;
    offerSizes(msg_BOARD_SIZE);
    // One stone would be the first move.
    offerRule(msg_HANDICAP, ALL_BITS,
              {{L"None", 0},
               {L"2", 2},
               {L"3", 3},
               {L"4", 4},
               {L"5", 5},
               {L"6", 6},
               {L"7", 7},
               {L"8", 8},
               {L"9", 9}});
    offer(
        L"Komi", {{L"0", 0}, {L"1.5", 1}, {L"5.5", 2}, {L"6.5", 3}}, [this] { return m_chosenKomi; },
        [this](int index) {
            m_chosenKomi = index;
            XEngine::pMe->followOptions();
        });
    offer(
        L"Information", {{msg_ESTIMATE_SCORE, 1}}, [] { return 0; }, [this](int) { estimateScore(); });
    offerMaxMoves();
}

// Only the handicaps that the board has room for.
void Go::setGameMenu() {
    constexpr int MOST_IN_ONE_COLUMN = 5;
    GoBase::setGameMenu();
    int const most = GoPosition::mostHandicap(m_rows);
    MyMenuP& handicaps = *getGameMenu()->getItemByCode(msg_HANDICAP)->m_pSubmenu;
    for (auto const& item : handicaps.m_items) item->m_visible = item->m_value <= most;
    handicaps.m_columns = most <= MOST_IN_ONE_COLUMN ? 1 : 2;
}

void Go::estimateScore() {
    if (nuvik::refusedWithoutEngine(*this) || !MyEnv::pMe) return;
    MyEnv::pMe->command(externalEngine(), nuvik::ENGINE_ESTIMATE, {}, 1);
}
