#include "games/bluegray/grayblue.h"

#include "core/play/endreason.h"
#include "games/settings.h"

#include <algorithm>
#include <cstdlib>

namespace {

using Position = GrayBluePosition;

// The pieces that stand on what is left of a side's path; each step farther halves their weight.
int blocks(Position const& position, STONE side, Position::Set pieces) {
    constexpr int AT_THE_CAPTAIN = 8192;
    int sum = 0;
    for (int step = position.steps[side]; step <= Position::LAST_STEP; ++step)
        if (pieces.has(Position::pathCell(side, step)))
            sum += std::max(AT_THE_CAPTAIN >> (step - position.steps[side]), 1);
    return sum;
}

int nearness(Position::Set guards, int cell) {
    constexpr int ON_THE_CELL = 128, SIZE = Position::SIZE;
    int sum = 0;
    for (int const guard : guards)
        sum += ON_THE_CELL >>
               std::max(std::abs(guard / SIZE - cell / SIZE), std::abs(guard % SIZE - cell % SIZE));
    return sum;
}

double share(Position const& position, STONE side, GrayBlueWeights const& w) {
    STONE const enemy = otherSide(side);
    int const escort = nearness(position.guards[side], position.captain(side));
    int const siege = nearness(position.guards[side], position.captain(enemy));
    return w.progress * position.steps[side] + w.captainCanGo * position.captainCanGo(side) +
           w.block * blocks(position, enemy, position.pieces(side)) -
           w.ownBlock * blocks(position, side, position.pieces(side)) +
           w.guards * position.guards[side].count() + w.escort * escort -
           w.balance * std::abs(escort - siege);
}

} // namespace

GrayBlue::GrayBlue()
    : SteppingGame(settings::GrayBlue) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_showsCaptures = true;
    m_pieceType = type_QUEEN;
    namePages(L"grayblue");
    setBeam({50, 30, 25, 20, 20, 20, 20, 15, 10, 8, 6, 4, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 4});
    addWeight(L"If captain has moves", m_weights.captainCanGo);
    addWeight(L"Progress", m_weights.progress);
    addWeight(L"To captain", m_weights.escort);
    addWeight(L"Total", m_weights.guards);
    addWeight(L"Balance", m_weights.balance);
    addWeight(L"Block", m_weights.block);
    addWeight(L"Invalid block", m_weights.ownBlock);
    offerRule(L"Captain 3 spaces advance is victory", TO_THE_CENTRE, {{msg_YES, 0}, {msg_NO, TO_THE_CENTRE}});
    offerMaxMoves();
}

// The painter draws the paths from the cells' links and groups.
void GrayBlue::onBegin(bool) {
    for (STONE const side : {STONE_X, STONE_O})
        for (int step = 0; step < Position::LAST_STEP; ++step) {
            CELL& cell = m_pBoard->m_cells[Position::pathCell(side, step)];
            cell.m_link = Position::pathCell(side, step + 1);
            cell.m_group = side;
        }
    startFrom(Position::start(!(m_subCode & TO_THE_CENTRE)));
}

double GrayBlue::judge(STONE side, Position const& before, Position const& after, XMove) {
    STONE const enemy = otherSide(side);
    // Only jumps are forcing: offers of a guard would never end.
    m_moveActive = before.guards[enemy] != after.guards[enemy] ? COMPULSORY : 0;
    double const value = share(after, side, m_weights) - share(after, enemy, m_weights);
    return std::clamp<double>(value, 1 - WIN_VALUE, WIN_VALUE - 1); // a heavy "Block" could outweigh a win
}

wchar_t const* GrayBlue::stuckText() const {
    if (position().jumper >= 0) return L"grayblue_go_on";
    return position().mustJump(XEngine::pMe->m_sideToMove) ? L"must_capture" : SteppingGame::stuckText();
}

wchar_t const* GrayBlue::refusalText(CELL const& from, CELL const& to) const {
    if (position().mustJump(m_pBoard->sideToMove())) return stuckText();
    return from.m_type == type_PAWN && to.m_index == Position::CENTRE ? L"grayblue_centre" : nullptr;
}

wchar_t const* GrayBlue::setupFault(Position const& position, STONE) const {
    if (!Position().read(*m_pBoard)) return L"grayblue_captains";
    if (!position.occupied().has(Position::CENTRE)) return nullptr;
    return position.type(Position::CENTRE) == type_QUEEN ? L"setup_over" : L"grayblue_centre";
}

std::wstring GrayBlue::whyEnded(MoveCode, STONE mover) const {
    if (position().hasArrived(mover)) return mylb::getText(L"grayblue_arrived");
    if (position().winsByLead(mover)) return mylb::getText(L"grayblue_ahead");
    return nuvik::whyStuck(*this, otherSide(mover));
}
