#include "games/puzzles/samegame.h"

#include "base/random.h"
#include "games/settings.h"

#include <algorithm>
#include <span>

namespace {

constexpr std::wstring_view COLOURS = L"1234";

void put(CELL& cell, int colour) {
    cell.m_mark = colour;
    cell.m_stone = colour ? STONE_O : STONE_FREE;
    cell.m_type = colour ? type_USER : type_STONE; // its mark is all that is drawn
}

auto sidesOf(CELL const& cell) { return std::span(cell.m_neighbours).first(settings::SameGame.dimension); }

bool isInGroup(CELL const& cell) {
    auto const isAlike = [&](CELL const* next) { return next && next->m_mark == cell.m_mark; };
    return cell.m_mark && std::ranges::any_of(sidesOf(cell), isAlike);
}

void removeGroup(CELL& cell) {
    int const colour = cell.m_mark;
    put(cell, 0);
    for (CELL* const next : sidesOf(cell))
        if (next && next->m_mark == colour) removeGroup(*next);
}

// Of two colours with an odd number of blocks, the rarer one gets a block of the other.
void balance(std::wstring& blocks) {
    auto const count = [&](wchar_t colour) { return std::ranges::count(blocks, colour); };
    wchar_t odd = 0;
    for (wchar_t colour : COLOURS) {
        if (count(colour) % 2 == 0) continue;
        if (odd) {
            if (count(colour) < count(odd)) std::swap(colour, odd);
            blocks[blocks.find(colour)] = odd;
        }
        odd = odd ? 0 : colour;
    }
}

} // namespace

SameGame::SameGame()
    : PuzzleGame(settings::SameGame) {
    m_readsFromTop = true;
    offerSizes();
}

std::wstring SameGame::makeStart() {
    std::wstring blocks(m_rows * m_cols, 0);
    for (wchar_t& block : blocks) block = COLOURS[mylb::getMyRandValue(COLOURS.size())];
    balance(blocks);
    return blocks;
}

bool SameGame::readStart(std::wstring const& blocks) {
    return std::ssize(blocks) == m_rows * m_cols && blocks.find_first_not_of(COLOURS) == blocks.npos;
}

void SameGame::layOut() {
    for (CELL& cell : m_pBoard->cells()) put(cell, start()[cell.m_index] - L'0');
}

int SameGame::legalMoves(XMove* list, STONE) {
    int count = 0;
    for (CELL const& cell : m_pBoard->cells())
        if (isInGroup(cell)) list[count++] = {-1, cell.m_index};
    return count;
}

MoveCode SameGame::play(XMove move, int) {
    removeGroup(m_pBoard->m_cells[move.to]);
    do {
        while (collapse(1, 0)) continue;
        while (collapse(0, -1)) continue;
    } while (collapse(1, 0));
    if (std::ranges::all_of(m_pBoard->cells(), &CELL::isFree)) return move_WIN;
    return std::ranges::any_of(m_pBoard->cells(), isInGroup) ? move_AGAIN : move_LOSE;
}

// One pass in which each block steps that way if there is room. False: none could.
bool SameGame::collapse(int rows, int cols) {
    bool moved = false;
    for (CELL& cell : m_pBoard->cells()) {
        CELL* const next = m_pBoard->cellAt(cell.m_row + rows, cell.m_col + cols);
        if (cell.isFree() || !next || !next->isFree()) continue;
        put(*next, cell.m_mark);
        put(cell, 0);
        moved = true;
    }
    return moved;
}
