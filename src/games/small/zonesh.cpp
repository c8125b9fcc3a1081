#include "games/small/zonesh.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

namespace {

constexpr int SIZE = ZoneshPosition::grid.rows, LAST_CELL = SIZE * SIZE - 1;
constexpr int GOAL[2] = {LAST_CELL, 0};

constexpr auto HOME = [] {
    std::array<uint64_t, 2> zones{};
    for (int cell = 0; cell <= LAST_CELL; ++cell)
        if (cell / SIZE + cell % SIZE < SIZE - 2) {
            zones[STONE_X] |= bit(cell);
            zones[STONE_O] |= bit(LAST_CELL - cell);
        }
    return zones;
}();

int sizeToGoal(int cell, STONE side) {
    int const fromGoal = side == STONE_X ? LAST_CELL - cell : cell;
    return std::max(fromGoal / SIZE, fromGoal % SIZE);
}

bool hasWon(ZoneshPosition const& position, STONE side) {
    return position.men[side] & bit(GOAL[side]) || !position.men[otherSide(side)];
}

} // namespace

int ZoneshPosition::moves(STONE side, XMove* list) const {
    return listMoves(list, men[side], [&](int from) {
        uint64_t const steps = HOME[side] & bit(from) ? grid.beside(bit(from)) : grid.around(bit(from));
        return steps & ~men[side] & ~blocked;
    });
}

MoveCode ZoneshPosition::play(STONE side, XMove move) {
    carry(side, move);
    return hasWon(*this, side) ? move_WIN : move_OK;
}

Zonesh::Zonesh()
    : PositionGame(settings::Zonesh) {
    m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
    m_markStyle = mark_CELL; // the zones are seen under their stones, too
}

void Zonesh::onBegin(bool) {
    startFrom({{{HOME[STONE_X], HOME[STONE_O]}}});
    for (CELL& cell : m_pBoard->cells()) cell.m_mark = isSide(cell.m_stone) ? cell.m_stone + 1 : 0;
}

std::wstring Zonesh::whyEnded(MoveCode, STONE mover) const {
    return position().men[mover] & bit(GOAL[mover]) ? mylb::getText(L"zonesh_corner") : L"";
}

double Zonesh::judge(STONE side, ZoneshPosition const&, ZoneshPosition const& after, XMove) {
    constexpr double STONE_VALUE = 100, MEAN_DISTANCE = 20;
    auto const share = [&](STONE who) {
        int const count = std::popcount(after.men[who]);
        int distance = 0;
        for (int const cell : cellsOf(after.men[who])) distance += sizeToGoal(cell, who);
        return STONE_VALUE * count - MEAN_DISTANCE * distance / std::max(count, 1) -
               std::popcount(after.men[who] & HOME[who]);
    };
    return share(side) - share(otherSide(side));
}

wchar_t const* Zonesh::setupFault(ZoneshPosition const& position, STONE) const {
    return hasWon(position, STONE_X) || hasWon(position, STONE_O) ? L"setup_over" : nullptr;
}
