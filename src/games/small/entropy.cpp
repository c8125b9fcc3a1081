#include "games/small/entropy.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

uint64_t EntropyPosition::landings(STONE side) const {
    uint64_t const alone = isolated(side);
    return alone ? grid.around(bit(std::countr_zero(alone))) : grid.all;
}

int EntropyPosition::moves(STONE side, XMove* list) const {
    uint64_t const allowed = landings(side);
    return listMoves(list, movable(side),
                     [&](int from) { return grid.queenMoves(from, ~occupied()) & allowed; });
}

bool EntropyPosition::canMove(STONE side) const {
    for (int const from : cellsOf(movable(side)))
        if (grid.queenMoves(from, ~occupied()) & landings(side)) return true;
    return false;
}

MoveCode EntropyPosition::play(STONE side, XMove move) {
    carry(side, move);
    STONE const enemy = otherSide(side);
    if (!movable(side)) return movable(enemy) ? move_WIN : move_NULL;
    if (!movable(enemy)) return move_LOSE;
    return nextTurn(*this, side);
}

Entropy::Entropy()
    : SkippingGame(settings::Entropy) {
    m_availableMarkFlags = show_FREE_TARGETS;
}

void Entropy::onBegin(bool) {
    constexpr Grid64 grid = EntropyPosition::grid;
    uint64_t const sides = grid.firstColumn | grid.lastColumn;
    startFrom({{{grid.row(0) | (grid.row(1) & sides), grid.row(4) | (grid.row(3) & sides)}}});
}

wchar_t const* Entropy::stuckText() const {
    return position().isolated(XEngine::pMe->m_sideToMove) ? L"entropy_reconnect" : SkippingGame::stuckText();
}

wchar_t const* Entropy::refusalText(CELL const&, CELL const& to) const {
    return position().landings(XEngine::pMe->m_sideToMove) & bit(to.m_index) ? nullptr : L"entropy_reconnect";
}

double Entropy::judge(STONE side, EntropyPosition const&, EntropyPosition const& after, XMove) {
    constexpr int APART = 10; // a stone without a friend beside it
    auto const share = [&](STONE who) {
        uint64_t const apart = after.men[who] & ~after.movable(who);
        return APART * std::popcount(apart) -
               std::popcount(apart & after.grid.around(after.men[otherSide(who)]));
    };
    return share(side) - share(otherSide(side));
}

wchar_t const* Entropy::setupFault(EntropyPosition const& position, STONE) const {
    return position.movable(STONE_X) && position.movable(STONE_O) ? nullptr : L"setup_over";
}
