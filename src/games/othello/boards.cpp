#include "games/othello/boards.h"

using namespace nuvik;

// ----- 8 x 8

namespace {

// clang-format off
constexpr int CELL_WEIGHTS[] = {
     500, -240, 85, 69, 69, 85, -240,  500,
    -240, -130, 49, 23, 23, 49, -130, -240,
      85,   49,  1,  9,  9,  1,   49,   85,
      69,   23,  9, 32, 32,  9,   23,   69,
      69,   23,  9, 32, 32,  9,   23,   69,
      85,   49,  1,  9,  9,  1,   49,   85,
    -240, -130, 49, 23, 23, 49, -130, -240,
     500, -240, 85, 69, 69, 85, -240,  500,
};
// clang-format on

// By the cells of an edge as digits of base 3, its first corner the lowest: 0 free, 1 own, 2 the enemy's.
constexpr int16_t s_edgeValues[6561] = {
#include "games/othello/edgevalues.inc"
};

// The eight bits of an edge as such digits, read from either end.
struct Digits {
    uint16_t forward, backward;
};
constexpr auto DIGITS = [] {
    std::array<Digits, 256> digits{};
    for (int bits = 0; bits < 256; ++bits)
        for (int i = 0; i < 8; ++i) {
            digits[bits].forward = uint16_t(digits[bits].forward * 3 + (bits >> (7 - i) & 1));
            digits[bits].backward = uint16_t(digits[bits].backward * 3 + (bits >> i & 1));
        }
    return digits;
}();

// The four edges, one after the other round the board.
std::array<int, 4> edgesOf(uint64_t discs) {
    constexpr uint64_t GATHER = 0x0102040810204080; // brings the first column into the last row
    auto const column = [&](int col) { return (discs >> col & FIRST_COLUMN) * GATHER >> 56; };
    return {DIGITS[discs & FIRST_ROW].forward, DIGITS[column(7)].forward, DIGITS[discs >> 56].backward,
            DIGITS[column(0)].backward};
}

} // namespace

SquareBoard::SquareBoard() {
    m_all = {{~uint64_t(0)}};
    setWeight(CELL_WEIGHTS);
}

SquareBoard::Set SquareBoard::stable(Set own, Set enemy) {
    uint64_t reached = 0;
    Set const corners = own & CORNERS;
    for (int const corner : corners) reached |= bit(corner) | rookAttacks(corner, enemy.words[0]);
    return own & Set{{reached}};
}

int SquareBoard::checkEdge(Set own, Set enemy) {
    auto const ones = edgesOf(own.words[0]), twos = edgesOf(enemy.words[0]);
    int sum = 0;
    for (size_t edge = 0; edge < ones.size(); ++edge) sum += s_edgeValues[ones[edge] + 2 * twos[edge]];
    return sum;
}

// ----- any shape

CellBoard::CellBoard(BaseBoard const& board, STONE hole)
    : m_links(board.m_cellCount) {
    m_hole = hole;
    for (CELL const& cell : board.cells()) {
        if (cell.m_stone != hole) m_all.add(cell.m_index);
        Links& links = m_links[cell.m_index];
        links.next.fill(NOWHERE);
        for (int direction = 0; direction < board.m_dimension; ++direction)
            if (CELL const* const next = cell.m_neighbours[direction]) {
                links.next[direction] = uint8_t(next->m_index);
                links.around.add(next->m_index);
            }
    }
}

CellBoard::Set CellBoard::flips(int cell, Set const& own, Set const& enemy) const {
    Set flipped;
    for (int direction = 0; direction < 8; ++direction) {
        Set run;
        int next = m_links[cell].next[direction];
        for (; enemy.has(next); next = m_links[next].next[direction]) run.add(next);
        if (own.has(next)) flipped = flipped | run;
    }
    return flipped;
}

CellBoard::Set CellBoard::moves(Set const& own, Set const& enemy) const {
    Set targets;
    for (int const cell : m_all - own - enemy)
        if (!(m_links[cell].around & enemy).empty() && !flips(cell, own, enemy).empty()) targets.add(cell);
    return targets;
}

CellBoard::Set CellBoard::around(Set const& cells) const {
    Set reached;
    for (int const cell : cells) reached = reached | m_links[cell].around;
    return reached;
}

CellBoard::Set CellBoard::stable(Set const& own, Set const&) const {
    Set reached;
    for (auto const& [cell, edges] : m_corners)
        if (own.has(cell)) reached = reached | edges | Set::of(cell);
    return own & reached;
}
