#include "games/small/catsdogs.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

MoveCode CatsDogsPosition::play(STONE side, XMove move) {
    men[side] |= bit(move.to);
    if (places(otherSide(side))) return places(side) ? move_OK : move_LOSE;
    return places(side) ? move_WIN : move_NULL;
}

CatsDogs::CatsDogs()
    : PositionGame(settings::CatsDogs) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_markStyle = mark_ROUND;
    m_useBlocks = true;
}

void CatsDogs::onBegin(bool) {
    CatsDogsPosition start;
    start.read(*m_pBoard); // for its blocks
    startFrom(start);
}

double CatsDogs::judge(STONE side, CatsDogsPosition const&, CatsDogsPosition const& after, XMove) {
    return std::popcount(after.places(side)) - std::popcount(after.places(otherSide(side)));
}

// At the end the places that the winner still has are marked.
void CatsDogs::onNewPosition() {
    uint64_t const x = position().places(STONE_X), o = position().places(STONE_O);
    mark(x && o ? 0 : x | o);
}

void CatsDogs::mark(uint64_t cells) {
    for (CELL& cell : m_pBoard->cells()) cell.m_mark = (cells & bit(cell.m_index)) != 0;
}
