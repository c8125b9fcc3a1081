#include "games/puzzles/puzzle15.h"

#include "base/random.h"
#include "games/settings.h"

#include <algorithm>

namespace {

constexpr int SHUFFLE_STEPS = 1000;

} // namespace

Puzzle15::Puzzle15()
    : PuzzleGame(settings::Puzzle15) {
    namePages(L"puzle_15");
    m_showTags = m_readsFromTop = true;
    std::swap(m_notation, m_otherNotations[0]); // shown as the board is labelled
    m_availableMarkFlags = show_FREE_TARGETS;
    offerSizes();
}

// ----- the start

std::wstring Puzzle15::inOrder() const {
    std::wstring tiles;
    for (int tile = 1; tile <= m_rows * m_cols; ++tile) tiles += wchar_t(L'a' + tile);
    return tiles;
}

// By slides, so that it can be solved; none goes straight back.
std::wstring Puzzle15::shuffled() const {
    std::wstring tiles = inOrder();
    CELL const* empty = &m_pBoard->cells().back();
    int back = -1;
    for (int step = 0; step < SHUFFLE_STEPS || tiles == inOrder();) {
        int const direction = mylb::getMyRandValue(m_dimension);
        if (direction == back) continue;
        if (CELL const* const next = empty->m_neighbours[direction]) {
            std::swap(tiles[empty->m_index], tiles[next->m_index]);
            empty = next;
        }
        back = m_pBoard->relatedIndex(direction);
        ++step;
    }
    return tiles;
}

bool Puzzle15::readStart(std::wstring const& tiles) { return std::ranges::is_permutation(tiles, inOrder()); }

void Puzzle15::layOut() {
    std::wstring const tiles = isShuffled() ? start() : inOrder();
    for (CELL& cell : m_pBoard->cells()) put(cell, tiles[cell.m_index] - L'a');
    note(isShuffled() ? L"" : L"Click to generate puzzle");
}

bool Puzzle15::takesClick() {
    if (isShuffled()) return false;
    beginWith(shuffled());
    return true;
}

// ----- moves

void Puzzle15::put(CELL& cell, int tile) const {
    cell.m_tag = tile;
    cell.m_stone = tile == m_pBoard->m_cellCount ? STONE_FREE : STONE_X;
}

CELL& Puzzle15::emptyPlace() const { return *std::ranges::find_if(m_pBoard->cells(), &CELL::isFree); }

int Puzzle15::legalMoves(XMove* list, STONE) {
    if (!isShuffled()) return 0;
    CELL const& empty = emptyPlace();
    int count = 0;
    for (CELL const* tile : std::span(empty.m_neighbours).first(m_dimension))
        if (tile) list[count++] = {tile->m_index, empty.m_index};
    return count;
}

MoveCode Puzzle15::play(XMove move, int) {
    CELL& from = m_pBoard->m_cells[move.from];
    put(m_pBoard->m_cells[move.to], from.m_tag);
    put(from, m_pBoard->m_cellCount);
    return std::ranges::is_sorted(m_pBoard->cells(), {}, &CELL::m_tag) ? move_WIN : move_AGAIN;
}

bool Puzzle15::onDoubleSelectCell(CELL* tile, STONE side) {
    return hasMove(side, tile, nullptr) && doMove(&emptyPlace(), tile) != move_INVALID;
}
