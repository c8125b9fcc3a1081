#include "games/loa/foa.h"

#include "core/kinds/skippinggame.h"
#include "games/settings.h"

#include <utility>

using namespace nuvik;

FoaPosition FoaPosition::start() {
    constexpr int CELLS[STONES] = {20, 21, 22, 23, 4, 5, 6, 7, 8, 9, 10, 11}; // of the first side, by number
    FoaPosition position;
    for (int i = 0; i < STONES; ++i)
        for (STONE const side : {STONE_X, STONE_O}) {
            int const cell = side == STONE_X ? CELLS[i] : 63 - CELLS[i];
            position.men[side] |= bit(cell);
            position.numbers[cell] = uint8_t(i + 1);
        }
    return position;
}

int FoaPosition::moves(STONE side, XMove* list) const {
    return listMoves(list, men[side], [&](int from) {
        uint64_t targets = ACTION_LINES_8.targets(*this, side, from);
        if (LINES[from].king & occupied()) return targets;
        for (int const to : cellsOf((rookAttacks(from, 0) | bishopAttacks(from, 0)) & ~occupied()))
            if (std::popcount(LINES[to].king & occupied()) >= 2) targets |= bit(to);
        return targets;
    });
}

MoveCode FoaPosition::play(STONE side, XMove move) {
    if (numbers[move.to]) taken[side] |= 1u << numbers[move.to];
    numbers[move.to] = std::exchange(numbers[move.from], 0);
    carry(side, move);
    return bestRun(side) == RUN_TO_WIN ? move_WIN : move_OK;
}

uint64_t FoaPosition::key() const {
    uint64_t key = 0;
    for (int const cell : cellsOf(occupied())) key ^= hashKey(cell, stone(cell), STONE_TYPE(numbers[cell]));
    return key;
}

int FoaPosition::bestRun(STONE side) const {
    constexpr unsigned RUN = (1 << RUN_TO_WIN) - 1;
    int best = 0;
    for (unsigned rest = taken[side]; rest; rest >>= 1) best = std::max(best, std::popcount(rest & RUN));
    return best;
}

Foa::Foa()
    : PositionGame(settings::Foa) {
    m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
    m_minStoneType = m_maxStoneType = m_pieceType = type_STONE; // the numbers are the cells' tags
    m_showTags = true;
    m_offersSetup = false;
}

double Foa::judge(STONE side, FoaPosition const&, FoaPosition const& after, XMove) {
    constexpr int RUN = 10;
    auto const share = [&](STONE who) { return std::popcount(after.taken[who]) + RUN * after.bestRun(who); };
    return share(side) - share(otherSide(side));
}

// The prompt line tells what each side has taken: "Black:3,4/White:12".
void Foa::onNewPosition() {
    for (CELL& cell : m_pBoard->cells()) cell.m_tag = position().numbers[cell.m_index];
    std::wstring text;
    for (STONE const side : {STONE_X, STONE_O}) {
        std::wstring before = (text.empty() ? L"" : L"/") + getStoneName(side) + L':';
        for (int const number : cellsOf(position().taken[side]))
            text += std::exchange(before, L",") + std::to_wstring(number);
    }
    m_pBoard->setStandingPrompt(text);
}
