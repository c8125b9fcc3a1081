#include "games/small/bluenile.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

uint64_t BluenilePosition::places() const {
    if (head < 0) return all & ~occupied();
    uint64_t const banks = (men[0] | men[1]) & ~bit(head);
    uint64_t open = 0;
    for (int const cell : cellsOf((*neighbours)[head] & ~occupied()))
        if (!((*neighbours)[cell] & banks)) open |= bit(cell);
    return open;
}

MoveCode BluenilePosition::play(STONE side, XMove move) {
    men[side] |= bit(move.to);
    head = move.to;
    return places() ? move_OK : move_WIN;
}

bool BluenilePosition::read(BaseBoard const& board) {
    uint64_t heads = 0;
    for (CELL const& cell : board.cells())
        if (isSide(cell.m_stone) && cell.m_type == type_KING) heads |= bit(cell.m_index);
    head = std::has_single_bit(heads) ? std::countr_zero(heads) : -1;
    return StoneSets::read(board);
}

// The most stones that can still be laid, looking no further than the limit.
static int longestRiver(BluenilePosition const& position, int limit) {
    int longest = 0;
    for (uint64_t rest = position.places(); rest && longest < limit;) {
        BluenilePosition next = position;
        next.play(STONE_X, {-1, pop(rest)});
        longest = std::max(longest, 1 + longestRiver(next, limit - 1));
    }
    return longest;
}

Bluenile::Bluenile()
    : PositionGame(settings::Bluenile) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_useBlocks = true;
    m_maxStoneType = type_KING;
}

void Bluenile::onBegin(bool) {
    m_neighbours = {};
    for (CELL const& cell : m_pBoard->cells())
        m_neighbours[cell.m_index] = setOfLinks(std::span(cell.m_neighbours).first(m_dimension));
    BluenilePosition start{{}, &m_neighbours, bit(m_pBoard->m_cellCount) - 1};
    start.read(*m_pBoard); // for its blocks
    startFrom(start);
}

// Good, if the mover would lay the last stone of the longest way on.
double Bluenile::judge(STONE, BluenilePosition const&, BluenilePosition const& after, XMove) {
    constexpr int FORESEEN = 4;
    return longestRiver(after, FORESEEN) % 2 == 0 ? 1 : -1;
}

wchar_t const* Bluenile::setupFault(BluenilePosition const& position, STONE) const {
    return position.head < 0 && (position.men[STONE_X] || position.men[STONE_O]) ? L"bluenile_head" : nullptr;
}
