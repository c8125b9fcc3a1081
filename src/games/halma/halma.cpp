#include "games/halma/halma.h"

#include "base/text.h"
#include "core/game/sidenames.h"
#include "games/settings.h"

#include <algorithm>

using enum HalmaField::Option;

Halma::Halma()
    : TravellingGame(settings::Halma) {
    setBeam({50, 25, 15, 15, 10, 10, 10, 6, 2});
    addWeight(L"Home Size", m_arrived);
    addWeight(L"Camp Size", m_atHome);
    addWeight(L"Move to home", m_distance);

    offerSizes(msg_BOARD_SIZE);
    // No rule shuts out another: each item switches its own.
    offer(
        msg_RULES,
        {{msg_HALMA_RULE_1, FULL_CAMP_WINS},
         {msg_HALMA_RULE_2, MUST_EXIT},
         {msg_HALMA_RULE_3, MUST_JUMP},
         {msg_HALMA_RULE_4, DEADLINE}},
        [] { return 0; },
        [this](int rule) {
            setChosenSubCode(chosenSubCode() ^ rule);
            XEngine::pMe->followOptions();
        });
    offerRule(msg_SETUP, SQUARE_CAMPS, {{msg_TRIANGLE, 0}, {msg_SQUARE, SQUARE_CAMPS}});
    offerMaxMoves();
}

void Halma::setSubCode(int code) {
    m_subCode = code & (FULL_CAMP_WINS | MUST_EXIT | MUST_JUMP | DEADLINE | SQUARE_CAMPS);
}

void Halma::setGameMenu() {
    TravellingGame::setGameMenu();
    MyMenuP& rules = *m_gameMenu.getItemByCode(msg_RULES)->m_pSubmenu;
    for (auto const& item : rules.m_items) item->m_checked = chosenSubCode() & item->m_value;
}

void Halma::onBegin(bool) {
    std::ranges::fill(m_records, Record{});
    m_field = HalmaField(m_rows, m_subCode);
    startFrom(HalmaPos(&m_field));
    for (STONE const side : {STONE_X, STONE_O})
        for (int const cell : m_field.goal(side)) m_pBoard->m_cells[cell].m_mark = side + 1;
}

wchar_t const* Halma::setupFault(HalmaPos const& position, STONE) const {
    for (STONE const side : {STONE_X, STONE_O}) {
        if (position.pieces[side].empty()) return L"setup_no_piece";
        if (position.pieces[side].count() > m_field.home[side].count()) return L"setup_too_many";
        if (position.hasWon(side)) return L"setup_over";
    }
    return nullptr;
}

// ----- what the person is told

wchar_t const* Halma::stuckText() const {
    STONE const side = m_pBoard->sideToMove();
    if (position().mustJump(side)) return L"halma_must_jump";
    return position().mustExit(side) ? L"halma_must_exit" : TravellingGame::stuckText();
}

wchar_t const* Halma::refusalText(CELL const&, CELL const&) const {
    STONE const side = m_pBoard->sideToMove();
    return position().mustJump(side) || position().mustExit(side) ? stuckText() : nullptr;
}

std::wstring Halma::getStoneInfoText() const {
    return L"Moves to free camp:" + std::to_wstring(std::max(position().movesToDeadline(), 0));
}

std::wstring Halma::whyEnded(MoveCode code, STONE mover) const {
    return code == move_LOSE
               ? mylb::fillParts(mylb::getText(L"halma_too_late"), {nuvik::nameInTexts(*this, mover)})
               : L"";
}
