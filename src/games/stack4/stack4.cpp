#include "games/stack4/stack4.h"

#include "core/board/hashkeys.h"
#include "core/board/stonesets.h"
#include "core/sets/cellsteps.h"
#include "games/settings.h"

namespace {

using Set = Stack4Position::Set;

using nuvik::CellStep;

// Every stone that stands in a line of four.
Set fours(Set stones, int rows) {
    Set found = 0;
    for (int const shift : {1, rows, rows + 1, rows + 2}) {
        Set const pairs = stones & stones >> shift;
        Set const ends = pairs & pairs >> 2 * shift;
        found |= ends | ends << shift | ends << 2 * shift | ends << 3 * shift;
    }
    return found;
}

} // namespace

bool Stack4Position::isFree(int row, int col) const {
    bool const onBoard = row >= 0 && row < rows && col >= 0 && col < cols;
    return onBoard && !((stones[0] | stones[1]) & bit(row, col));
}

STONE Stack4Position::at(int row, int col) const {
    if (row < 0 || row >= rows || col < 0 || col >= cols) return STONE_FREE;
    return stones[0] & bit(row, col) ? STONE_X : stones[1] & bit(row, col) ? STONE_O : STONE_FREE;
}

int Stack4Position::height(int col) const {
    int row = 0;
    while (row < rows && !isFree(row, col)) ++row;
    return row;
}

bool Stack4Position::isFull() const {
    for (int col = 0; col < cols; ++col)
        if (isFree(rows - 1, col)) return false;
    return true;
}

bool Stack4Position::hasHangingStone() const {
    for (int col = 0; col < cols; ++col)
        for (int row = height(col); row < rows; ++row)
            if (!isFree(row, col)) return true;
    return false;
}

int Stack4Position::moves(STONE, XMove* list) const {
    int count = 0;
    for (int col = 0; col < cols; ++col)
        if (int const row = height(col); row < rows) list[count++] = {-1, row * cols + col};
    return count;
}

MoveCode Stack4Position::play(STONE side, XMove move) {
    stones[side] |= bit(move.to / cols, move.to % cols);
    line = fours(stones[side], rows);
    return line ? move_WIN : isFull() ? move_NULL : move_OK;
}

uint64_t Stack4Position::key() const {
    uint64_t key = 0;
    for (Set const set : stones) key = mixBits(mixBits(key ^ uint64_t(set)) ^ uint64_t(set >> 64));
    return key;
}

bool Stack4Position::read(BaseBoard const& board) {
    *this = {board.m_rows, board.m_cols};
    for (CELL const& cell : board.cells())
        if (STONE const stone = unmarked(cell.m_stone); isSide(stone))
            stones[stone] |= bit(cell.m_row, cell.m_col);
    line = fours(stones[STONE_X], rows) | fours(stones[STONE_O], rows);
    return !line && !isFull() && !hasHangingStone();
}

STONE Stack4Position::stone(int cell) const {
    int const row = cell / cols, col = cell % cols;
    return line & bit(row, col) ? marked(at(row, col)) : at(row, col);
}

// ----- what a drop is worth

namespace {

// Stones of one side in a row, going from a cell, and whether the cell behind them is free.
struct Run {
    STONE stone;
    int length;
    bool open;
};

Run runFrom(Stack4Position const& position, int row, int col, CellStep d) {
    STONE const stone = position.at(row += d.row, col += d.col);
    if (stone == STONE_FREE) return {stone, 0, position.isFree(row, col)};
    int length = 0;
    for (; position.at(row, col) == stone; row += d.row, col += d.col) ++length;
    return {stone, length, position.isFree(row, col)};
}

// By the length of a run.
constexpr double OPEN[] = {4, 16, 280, 650, 5120, 5120, 512, 512, 512, 512, 512, 512};
constexpr double CLOSED[] = {1, 4, 16, 64, 265, 265, 265, 265, 265, 265, 265, 265, 265, 0};
constexpr double OPEN_ON_ONE_SIDE[] = {4, 16, 1280, 2650, 5120, 5120, 512, 512, 512, 512, 512, 512};

double lineValue(Run const& a, Run const& b, STONE side) {
    auto const signedFor = [&](STONE stone, double value) {
        return stone == STONE_FREE ? 0 : stone == side ? value : -value;
    };
    if (a.stone == b.stone) {
        int const joined = a.length + b.length + 1;
        return signedFor(a.stone, a.open && b.open ? OPEN[joined] : CLOSED[joined]);
    }
    auto const alone = [&](Run const& run) {
        return signedFor(run.stone, run.open ? OPEN_ON_ONE_SIDE[run.length] : CLOSED[run.length]);
    };
    return alone(a) + alone(b);
}

// The runs that meet in each column's next free cell.
double value(Stack4Position const& position, STONE side) {
    double sum = 0;
    for (int col = 0; col < position.cols; ++col) {
        int const row = position.height(col);
        if (row == position.rows) continue;
        for (CellStep const d : nuvik::LINE_STEPS)
            sum += lineValue(runFrom(position, row, col, d), runFrom(position, row, col, {-d.row, -d.col}),
                             side);
    }
    return sum;
}

} // namespace

Stack4::Stack4()
    : PositionGame(settings::Stack4) {
    m_availableMarkFlags = show_FREE_TARGETS;
    m_standsUpright = true;
    setBeam({MAX_MOVES});
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

double Stack4::judge(STONE side, Stack4Position const& before, Stack4Position const& after, XMove move) {
    Stack4Position others = before;
    if (others.play(otherSide(side), move) == move_WIN) m_moveClass = class_PREVENTS_LOSS; // it stops a four
    return value(after, side);
}

// A click higher up in a column stands for the place where the stone comes to rest.
bool Stack4::selectNotMyCell(CELL* cell, STONE) {
    int const row = position().height(cell->m_col);
    if (row >= cell->m_row) return false;
    CELL* const landing = m_pBoard->cellAt(row, cell->m_col);
    return m_pBoard->selectCell(landing, landing);
}

wchar_t const* Stack4::setupFault(Stack4Position const& position, STONE) const {
    if (position.hasHangingStone()) return L"stack4_hanging";
    return position.line || position.isFull() ? L"setup_over" : nullptr;
}
