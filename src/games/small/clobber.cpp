#include "games/small/clobber.h"

#include "games/settings.h"

#include <bit>

using namespace nuvik;

int ClobberPosition::moves(STONE side, XMove* list) const {
    return listMoves(list, men[side], [&](int from) { return grid.beside(bit(from)) & prey(side); });
}

MoveCode ClobberPosition::play(STONE side, XMove move) {
    carry(side, move);
    STONE const enemy = otherSide(side);
    return grid.beside(men[enemy]) & prey(enemy) ? move_OK : move_WIN;
}

Clobber::Clobber()
    : PositionGame(settings::Clobber) {
    m_availableMarkFlags = show_OCCUPIED_TARGETS;
    offerSizes(msg_BOARD_SIZE);
    offerRule(msg_RULES, FACE_OFF, {{L"Alternate", 0}, {L"FaceOff", FACE_OFF}});
    offerRule(L"Cannibal Clobber", CANNIBAL, {{msg_YES, CANNIBAL}, {msg_NO, 0}});
    offerMaxMoves();
}

void Clobber::onBegin(bool) {
    ClobberPosition start{{}, Grid64(m_rows, m_cols), (m_subCode & CANNIBAL) != 0};
    for (CELL const& cell : m_pBoard->cells())
        start.men[(cell.m_col + (m_subCode & FACE_OFF ? 0 : cell.m_row)) % 2] |= bit(cell.m_index);
    startFrom(start);
}

double Clobber::judge(STONE side, ClobberPosition const&, ClobberPosition const& after, XMove) {
    constexpr int IDLE_STONE = 10; // one that has nothing to take
    auto const share = [&](STONE who) {
        int captures = 0;
        for (CellStep const step : std::span(CELL_STEPS).first(4))
            captures += std::popcount(after.grid.shift(after.men[who], step) & after.prey(who));
        return IDLE_STONE * std::popcount(after.men[who] & ~after.grid.beside(after.prey(who))) + captures;
    };
    return share(side) - share(otherSide(side));
}
