#include "games/ataxx/ataxx.h"

#include "core/sets/grid64.h"
#include "games/settings.h"

#include <bit>

using namespace nuvik;

AtaxxBase::AtaxxBase(GameSettings const& settings)
    : SkippingGame(settings) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_markStyle = mark_ROUND;
    m_flipsStones = true;
    addWeight(L"Non Jump Moves", m_weights.clones);
    addWeight(L"Total Stones", m_weights.stones);
    addEA(L"Holes", 1); // counts for nothing, but stored sets of weights have it in this place
    addWeight(L"Free Cells", m_weights.freeCells);
    addWeight(L"Jump moves", m_weights.jumps);
}

void AtaxxBase::setSubCode(int code) {
    m_subCode = code & (ataxx_NO_DIAGONALS | ataxx_MOST_WIN | ataxx_NO_KNIGHT_JUMPS | ataxx_NO_JUMPS);
}

void AtaxxBase::startWith(uint64_t x, uint64_t o) {
    m_rules = AtaxxRules(*m_pBoard, m_subCode, m_dropsAndSlides);
    startFrom({{{x, o}}, &m_rules});
}

bool AtaxxBase::selectMovesFromCell(CELL* from, CELL* only, STONE side) {
    bool const canMove = SkippingGame::selectMovesFromCell(from, only, side);
    markClones(from);
    return canMove;
}

// Targets on which a new stone would grow are marked, and so get a ring in place of the dot.
void AtaxxBase::markClones(CELL const* from) {
    for (CELL& cell : m_pBoard->cells())
        cell.m_mark =
            from && cell.m_available == available_YES && position().isClone({from->m_index, cell.m_index});
}

// ----- the computer

int AtaxxBase::getListMoves(GAMEMOVE* list, STONE side) {
    return admit(list, std::span(s_moves, position().distinctMoves(side, s_moves)));
}

double AtaxxBase::judge(STONE side, AtaxxPosition const&, AtaxxPosition const& after, XMove) {
    uint64_t const free = after.free();
    auto const mobility = [&](STONE whose) {
        int clones = 0, jumps = 0;
        for (int const cell : cellsOf(after.men[whose])) {
            AtaxxRules::Reach const& reach = m_rules.from[cell];
            clones += std::popcount(reach.around & free);
            jumps += std::popcount(reach.jumps & free);
        }
        return m_weights.clones * clones + m_weights.jumps * jumps;
    };
    int const lead = after.lead(side), stones = std::popcount(after.men[STONE_X] | after.men[STONE_O]);
    double const value =
        lead * (m_weights.stones * stones + m_weights.freeCells / (std::popcount(free) + 1)) +
        mobility(side) - mobility(otherSide(side));
    return m_rules.reverse ? -value : value;
}

// ----- the games

Ataxx::Ataxx()
    : AtaxxBase(settings::Ataxx) {}

void Ataxx::onBegin(bool) { startWith(bit(0) | bit(48), bit(6) | bit(42)); }

Hexagon::Hexagon()
    : AtaxxBase(settings::Hexagon) {}

void Hexagon::onBegin(bool) { startWith(bit(0) | bit(34) | bit(56), bit(4) | bit(26) | bit(60)); }

QuadWrangle::QuadWrangle()
    : AtaxxBase(settings::QuadWrangle) {
    m_dropsAndSlides = true;
    namePages(L"quad_wrangle");
}

void QuadWrangle::onBegin(bool) {
    Grid64 const grid(m_rows, m_cols);
    uint64_t const first = grid.row(0), last = grid.row(m_rows - 1);
    uint64_t const corners = (first | last) & (grid.firstColumn | grid.lastColumn);
    startWith((first | grid.firstColumn) & ~corners, (last | grid.lastColumn) & ~corners);
}
