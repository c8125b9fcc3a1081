#include "games/amazons/amazons.h"

#include "core/search/beam.h"
#include "games/settings.h"

Amazons::Amazons()
    : SkippingGame(settings::Amazons) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_showStrongerSide = true;
    namePages(L"amazon");

    addWeight(L"Queen ownerships adjustment", m_weights.queen.nearness);
    addWeight(L"Queen ownerships", m_weights.queen.cells);
    addWeight(L"Queen ownerships block adjustment", m_weights.queen.perArrow);
    addWeight(L"Queen balance", m_weights.queen.balance);
    addWeight(L"King ownerships  adjustment", m_weights.king.nearness);
    addWeight(L"King ownerships", m_weights.king.cells);
    addWeight(L"King ownerships block adjustment", m_weights.king.perArrow);
    addWeight(L"King balance", m_weights.king.balance);
    addWeight(L"My cell only", m_weights.ownCells);
    addWeight(L"Inactive amazons", m_weights.cramped[0]);
    for (size_t steps = 1; steps < m_weights.cramped.size(); ++steps)
        addWeight(L"Weak amazons - " + std::to_wstring(steps), m_weights.cramped[steps]);
    addWeight(L"Total moves", m_weights.moves);
    addWeight(L"Square balance", m_weights.quarters);

    for (auto const& [name, move] : {std::pair{L"D1D7", L"d1-d7"}, {L"D1D8", L"d1-d8"}, {L"D1D9", L"d1-d9"}})
        Opening::add(*this, name, move).goodForO = false;

    offer(
        L"Show ownership", {{L"Nothing", NOTHING}, {L"Ownership", OWNERSHIP}, {L"Range", RANGE}},
        [this] { return m_showOwnership; },
        [this](int numbers) {
            m_showOwnership = numbers;
            writeNumbers();
        });
    offerMaxMoves();
}

void Amazons::onBegin(bool) { startFrom(AmazonsPosition::start()); }

int Amazons::getMaxMovesForSearch(int level) const {
    static constexpr int EARLY[] = {40, 15, 48, 7, 6, 5, 5, 4, 4, 2};
    static constexpr int LATE[] = {40, 15, 10, 10, 10, 10, 10, 4, 4, 2};
    return nuvik::beamWidth(position().arrows.count() < amazons::END_GAME ? EARLY : LATE, level);
}

double Amazons::judge(STONE side, AmazonsPosition const&, AmazonsPosition const& after, XMove) {
    auto const [value, leavesFight] = amazons::judge(after, side, m_weights);
    if (leavesFight) m_moveClass = class_POOR;
    return value;
}

std::wstring Amazons::turnText() const {
    return position().shooter >= 0 ? nuvik::textForPerson(L"amazon_shoot") : L"";
}

wchar_t const* Amazons::stuckText() const {
    return position().shooter >= 0 ? L"amazon_same" : PositionGame::stuckText();
}

wchar_t const* Amazons::setupFault(AmazonsPosition const& position, STONE side) const {
    for (auto const& amazons : position.amazons)
        if (amazons.count() != AmazonsPosition::AMAZONS) return L"amazon_four";
    return position.isShutIn(otherSide(side)) ? L"setup_over" : nullptr;
}

// ----- the numbers on the cells

void Amazons::onNewPosition() {
    m_lastMover = XEngine::pMe->m_sideToMove; // the turn has not passed yet
    writeNumbers();
}

void Amazons::clearNumbers() {
    for (CELL& cell : m_pBoard->cells()) cell.m_mark = cell.m_mark2 = 0;
}

// A king's steps from the nearest amazon. For ownership, in the second colour where the enemy is no farther.
void Amazons::writeNumbers() {
    clearNumbers();
    if (m_showOwnership == NOTHING) return;
    auto const own = amazons::kingDistances(position(), m_lastMover);
    auto const enemy = amazons::kingDistances(position(), otherSide(m_lastMover));
    AmazonsPosition::Set contested;
    for (size_t i = 0; i < own.size(); ++i) {
        if (m_showOwnership == OWNERSHIP) contested = contested | enemy[i];
        for (int const index : own[i]) {
            CELL& cell = m_pBoard->m_cells[index];
            (contested.has(index) ? cell.m_mark2 : cell.m_mark) = int(i + 1);
        }
    }
}
