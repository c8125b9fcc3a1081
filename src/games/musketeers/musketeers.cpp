#include "games/musketeers/musketeers.h"

#include "games/settings.h"

using namespace nuvik;

namespace {

constexpr Grid64 GRID = MusketeersPosition::grid;
constexpr int MUSKETEERS = 3;

// How many rows or columns lie between the outermost of the cells, whichever is less.
int thickness(uint64_t cells) {
    uint64_t rows = 0, cols = 0;
    for (int const cell : cellsOf(cells)) {
        rows |= bit(cell / GRID.cols);
        cols |= bit(cell % GRID.cols);
    }
    auto const span = [](uint64_t set) { return 63 - std::countl_zero(set) - std::countr_zero(set); };
    return std::min(span(rows), span(cols));
}

} // namespace

// The three distances between them add up to twice the largest.
int MusketeersPosition::spread() const { return 2 * thickness(musketeers()); }

int MusketeersPosition::moves(STONE side, XMove* list) const {
    uint64_t const open = side == STONE_X ? soldiers() : free();
    return listMoves(list, men[side], [&](int from) { return grid.beside(bit(from)) & open; });
}

MoveCode MusketeersPosition::play(STONE side, XMove move) {
    carry(side, move);
    uint64_t const near = grid.beside(musketeers());
    if (side == STONE_O) return near & soldiers() && std::popcount(soldiers()) > 1 ? move_OK : move_LOSE;
    if (spread() == 0) return move_LOSE;
    uint64_t const steps = grid.beside(soldiers()) & free();
    if (!(near & (soldiers() | steps))) return move_WIN;
    return steps ? move_OK : move_AGAIN;
}

// ----- what a position is worth

namespace {

// The cells through which a musketeer has no choice of way. None: it runs into the way of another.
uint64_t forcedWay(MusketeersPosition const& position, int cell, uint64_t otherWays) {
    uint64_t const others = position.musketeers() & ~bit(cell);
    for (uint64_t way = 0, next = bit(cell);;) {
        way |= next;
        uint64_t const beside = GRID.beside(next);
        if (beside & others) return way;
        if (beside & otherWays) return 0;
        next = beside & position.soldiers() & ~way;
        if (!std::has_single_bit(next)) return way;
    }
}

bool waysMeetInLine(MusketeersPosition const& position) {
    uint64_t ways[MUSKETEERS], all = 0, rest = position.musketeers();
    for (uint64_t& way : ways) {
        way = forcedWay(position, pop(rest), all);
        all |= way;
    }
    for (int i = 0; i < GRID.rows; ++i)
        for (uint64_t const line : {GRID.row(i), GRID.firstColumn << i})
            if (std::ranges::all_of(ways, [&](uint64_t way) { return way & line; })) return true;
    return false;
}

} // namespace

Musketeers::Musketeers()
    : SkippingGame(settings::Musketeers) {
    m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
    setBeam({30});
}

void Musketeers::onBegin(bool) {
    constexpr uint64_t DIAGONAL = bit(0) | bit(12) | bit(24);
    startFrom({{{DIAGONAL, GRID.all & ~DIAGONAL}}});
}

std::wstring Musketeers::getStoneName(STONE side) const {
    return side == STONE_X ? L"Musketeers" : side == STONE_O ? L"Soldiers" : L"";
}

// The soldiers want the musketeers close to one line, and with few captures to choose from.
double Musketeers::judge(STONE side, MusketeersPosition const&, MusketeersPosition const& after, XMove) {
    constexpr int SPREAD = 100, ONE_CAPTURE = 5, IDLE = 500, TWO_IDLE_IN_LINE = 2000;
    int captures = 0;
    bool anyForced = false;
    uint64_t idle = 0;
    for (int const cell : cellsOf(after.musketeers())) {
        uint64_t const musketeer = bit(cell);
        int const prey = std::popcount(GRID.beside(musketeer) & after.soldiers());
        captures += prey;
        anyForced |= prey == 1;
        if (prey == 0) idle |= musketeer;
    }
    m_moveActive = captures == 1 && !waysMeetInLine(after);
    int const spread = after.spread();
    int const value = ONE_CAPTURE * anyForced + IDLE * std::popcount(idle) - SPREAD * spread * spread -
                      captures + TWO_IDLE_IN_LINE * (std::popcount(idle) == 2 && thickness(idle) == 0);
    return side == STONE_O ? value : -value;
}

wchar_t const* Musketeers::setupFault(MusketeersPosition const& position, STONE) const {
    if (std::popcount(position.musketeers()) != MUSKETEERS) return L"musketeers_three";
    return position.spread() == 0 ? L"setup_over" : nullptr;
}

std::wstring Musketeers::whyEnded(MoveCode, STONE) const {
    return position().spread() == 0 ? mylb::getText(L"musketeers_in_line") : L"";
}
