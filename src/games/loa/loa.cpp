#include "games/loa/loa.h"

#include "core/sets/floodfill.h"
#include "games/settings.h"

#include <climits>

using namespace nuvik;

int LoaPosition::moves(STONE side, XMove* list) const {
    return listMoves(list, men[side], [&](int from) { return lines->targets(*this, side, from); });
}

MoveCode LoaPosition::play(STONE side, XMove move) {
    bool const takes = occupied() & bit(move.to);
    carry(side, move);
    if (isJoined(side)) return move_WIN;
    return takes && isJoined(otherSide(side)) ? move_LOSE : move_OK;
}

uint64_t LoaPosition::groupOf(STONE side, int cell) const {
    return floodFill(bit(cell), men[side], [&](uint64_t set) { return lines->grid.around(set); });
}

// ----- what a position is worth

namespace {

// Pieces should stand close to their centre of mass, in the middle of the board, and beside each other.
double share(LoaPosition const& position, STONE side) {
    constexpr double SCATTER = 80, LONE = 10, ONE_NEIGHBOUR = 2, MAIN_GROUP = 10, CORNER = 2;
    Grid64 const& grid = position.lines->grid;
    uint64_t const own = position.men[side];
    int const count = std::popcount(own), last = grid.cols - 1;
    auto const placeOf = [&](int cell) { return CellStep{cell / grid.cols, cell % grid.cols}; };

    CellStep sum{};
    for (int const cell : cellsOf(own)) {
        auto const [row, col] = placeOf(cell);
        sum = {sum.row + row, sum.col + col};
    }
    CellStep const centre{sum.row / count, sum.col / count};

    double value = 0;
    std::pair nearest{INT_MAX, 0}; // distance and cell
    for (int const cell : cellsOf(own)) {
        int const neighbours = std::popcount(grid.around(bit(cell)) & own);
        auto const [row, col] = placeOf(cell);
        int const away = std::max(std::abs(row - centre.row), std::abs(col - centre.col));
        nearest = std::min(nearest, {away, cell});
        value += CORNER + std::min(row, last - row) + std::min(col, last - col) - SCATTER * away * away -
                 LONE * (neighbours == 0) - ONE_NEIGHBOUR * (neighbours == 1);
    }
    return value + MAIN_GROUP * std::popcount(position.groupOf(side, nearest.second)) / count;
}

} // namespace

Loa::Loa()
    : PositionGame(settings::Loa) {
    m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
    setBeam({MAX_MOVES, 10});
    offerRule(msg_OPENING_RULES, SCRAMBLED_EGGS, {{msg_LOA_CLASSIC, 0}, {msg_LOA_SCR_EGGS, SCRAMBLED_EGGS}});
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

// On the edges, but not in the corners and not in the very middle.
void Loa::onBegin(bool) {
    LoaPosition start{{}, m_rows == 7 ? &ACTION_LINES_7 : &ACTION_LINES_8};
    int const last = m_rows - 1;
    auto const put = [&](int row, int col, bool isFirstSide) {
        start.men[isFirstSide ? STONE_X : STONE_O] |= bit(row * m_cols + col);
    };
    bool const scrambled = m_subCode & SCRAMBLED_EGGS;
    for (int i = 1; i < last; ++i) {
        if (2 * i == last) continue;
        bool const odd = i % 2;
        put(0, i, !scrambled || odd);
        put(last, i, !scrambled || !odd);
        put(i, 0, scrambled && !odd);
        put(i, last, scrambled && odd);
    }
    startFrom(start);
}

double Loa::judge(STONE side, LoaPosition const&, LoaPosition const& after, XMove) {
    return share(after, side) - share(after, otherSide(side));
}

wchar_t const* Loa::setupFault(LoaPosition const& position, STONE) const {
    if (!position.men[STONE_X] || !position.men[STONE_O]) return L"setup_no_piece";
    return position.isJoined(STONE_X) || position.isJoined(STONE_O) ? L"setup_over" : nullptr;
}
