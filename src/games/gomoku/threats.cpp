#include "games/gomoku/threats.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace gomoku {

namespace {

constexpr int SURE_WIN = 999; // the rank of a pattern that leaves two ways to five
constexpr int FOUR = 997;     // the least defence rank of a pattern with a four in it

// Critical: it wins by force unless the other side is faster. Active: it must be answered.
constexpr std::pair<MOVE_ROW_TYPE, MoveRowPos> PATTERNS[] = {
    {row_FIVE, {1001, 1001, true, true}},
    {row_WEAK_FIVE, {1001, 1001, true, true}},
    {row_OPEN_FOUR_AND_FOUR, {1000, 1000, true, true}},
    {row_OPEN_FOUR_AND_THREE, {1000, 1000, true, true}},
    {row_OPEN_FOUR, {999, 997, true, true}},
    {row_FOURS_IN_LINE, {999, 999, true, true}},
    {row_FORK_4_4, {999, 999, true, true}},
    {row_FORK_3_4, {998, 998, true, true}},
    {row_FORK_3_3, {996, 996, true, true}},
    {row_WEAK_FOUR, {999, 999, false, true}},
    {row_WEAK_BROKEN_FOUR, {998, 999, false, true}},
    {row_OPEN_BROKEN_FOUR, {998, 999, false, true}},
    {row_BROKEN_FOUR, {997, 997, false, true}},
    {row_CLOSED_FOUR, {0, 999, false, true}},
    {row_CROSS, {0, 0, false, true}},
    {row_OPEN_THREE, {0, 0, false, true}},
    {row_BROKEN_THREE, {0, 0, false, true}},
};

} // namespace

void Threats::begin(BaseBoard& board, Rules const& rules) {
    constexpr int NEAR = 2;
    m_pBoard = &board;
    for (auto const& [type, ranks] : PATTERNS) m_patterns[type] = ranks;
    m_patterns[row_FORK_3_3].critical = !rules.captureGoal; // a capture may undo both threes

    if (std::ssize(m_near) == board.m_cellCount) return;
    std::ranges::fill(m_stones, Set{}); // they stood on another board
    m_dangers.assign(board.m_cellCount, 0);
    m_near.assign(board.m_cellCount, {});
    m_inLine.assign(board.m_cellCount, {});
    for (CELL const& cell : board.cells())
        for (CELL const& other : board.cells()) {
            int const rows = std::abs(cell.m_row - other.m_row), cols = std::abs(cell.m_col - other.m_col);
            if (std::max(rows, cols) <= NEAR) m_near[cell.m_index].add(other.m_index);
            if (!rows || !cols || rows == cols) m_inLine[cell.m_index].add(other.m_index);
        }
}

// ----- the analysis

void Threats::analyse(Position const& position, STONE side) {
    m_side = side;
    m_capturesToWin = position.rules.captureGoal - position.captured[side];
    findZone(position);
    if (position.rules.captureGoal) findCaptures(position);
    findRows(position);
    m_own = findChances(position, side);
    m_enemy = findChances(position, otherSide(side));
    m_state = findState();

    if (side == STONE_X) m_zone = m_zone - m_fouls;
    if (position.placed == Position::OPENING_STONES) return;
    for (int const cell : m_zone)
        if (!position.isOpen(cell)) m_zone.remove(cell);
}

void Threats::findZone(Position const& position) {
    Set const stones = position.occupied();
    m_zone = stones.empty() ? Set::of(position.rules.centre()) : Set{};
    for (int const cell : stones) m_zone = m_zone | m_near[cell];
    // The tournament rule closes all that is near the first stone.
    if (position.placed == 2 && position.rules.opening >= opening_TOURNAMENT)
        for (int const cell : m_near[position.rules.centre()]) m_zone = m_zone | m_near[cell];
    m_zone = m_zone - stones;
}

void Threats::findCaptures(Position const& position) {
    Set const stones = position.occupied();
    for (int const cell : m_zone | stones) std::ranges::fill(m_pBoard->m_cells[cell].m_capturable, 0);
    for (int const cell : m_zone)
        for (STONE const side : {STONE_X, STONE_O})
            m_pBoard->m_cells[cell].checkCaptures(side, FEWEST_CAPTURED, position.rules.mostCaptured, true);

    // A stone's safety is decided in one line and counts in all four.
    for (int const index : stones) {
        CELL const& cell = m_pBoard->m_cells[index];
        int const danger = cell.m_capturable[cell.m_stone];
        if (std::exchange(m_dangers[index], danger) != danger) m_analysed = m_analysed - m_inLine[index];
    }
}

// Only where a stone has come or gone in one of the lines since the last time.
void Threats::findRows(Position const& position) {
    for (int const cell : (m_stones[0] ^ position.stones[0]) | (m_stones[1] ^ position.stones[1]))
        m_analysed = m_analysed - m_inLine[cell];
    std::ranges::copy(position.stones, m_stones);

    MOVE_ROW_TYPE const overline = position.rules.overlineWins ? row_FIVE : row_OVERLINE;
    for (int const cell : m_zone - m_analysed)
        for (STONE const side : {STONE_X, STONE_O})
            m_pBoard->m_cells[cell].checkCell(side, FIVE, m_patterns.data(), overline);
    m_analysed = m_analysed | m_zone;

    m_fouls = {};
    if (!position.rules.hasFouls) return;
    for (int const cell : m_zone)
        if (m_pBoard->m_cells[cell].m_rowType[STONE_X] != row_NONE && position.isFoul(STONE_X, cell))
            m_fouls.add(cell);
}

Threats::Chances Threats::findChances(Position const& position, STONE side) {
    Chances chances;
    for (int const index : m_zone) {
        CELL const& cell = m_pBoard->m_cells[index];
        bool const isFive = cell.m_rowType[side] == row_FIVE || cell.m_rowType[side] == row_WEAK_FIVE;
        if (isFive || position.rules.winsByCapturing(position.captured[side] + cell.m_captures[side]))
            chances.wins.add(index);
        chances.captures += cell.m_captures[side];
        MoveRowPos const& made = pattern(cell, side);
        int& best = made.critical ? chances.critical : chances.other;
        best = std::max(best, made.attack);
    }
    return chances;
}

Threats::State Threats::findState() const {
    if (mustStopWin()) return DEFENCE;
    if (m_own.critical >= SURE_WIN) return ATTACK;
    if (m_enemy.critical > m_own.critical) return DEFENCE;
    return m_own.critical && m_own.critical >= m_enemy.other ? ATTACK : FREE_PLAY;
}

// A foul makes nothing.
MoveRowPos const& Threats::pattern(CELL const& cell, STONE side) const {
    return m_patterns[side == STONE_X && m_fouls.has(cell.m_index) ? row_NONE : cell.m_rowType[side]];
}

// ----- the choice

Set Threats::candidates() const {
    if (!m_own.wins.empty()) return m_own.wins;
    if (m_state == FREE_PLAY) return m_zone;
    Set chosen;
    for (int const cell : m_zone)
        if (isCandidate(m_pBoard->m_cells[cell])) chosen.add(cell);
    return chosen.empty() ? m_zone : chosen;
}

bool Threats::isCandidate(CELL const& cell) const {
    if (m_state == DEFENCE) return defends(cell);
    MoveRowPos const& made = pattern(cell, m_side);
    return m_state == FREE_PLAY || (made.critical && made.attack >= m_own.critical);
}

// It takes a point that the threat needs, or gives the other side something more urgent to do.
bool Threats::defends(CELL const& cell) const {
    if (cell.m_captures[m_side]) return true;
    if (mustStopWin()) return m_enemy.wins.has(cell.m_index);
    MoveRowPos const &made = pattern(cell, m_side), &spoilt = pattern(cell, otherSide(m_side));
    if (cell.m_captureThreats[m_side] || made.defence >= FOUR || spoilt.defence >= FOUR) return true;
    return (m_enemy.critical < SURE_WIN && spoilt.active) || (m_enemy.critical < FOUR && made.active);
}

bool Threats::isLost() const {
    if (!m_own.wins.empty() || m_own.captures) return false;
    return m_enemy.wins.count() > 1 || !(m_enemy.wins - m_zone).empty();
}

MoveClass Threats::classOf(CELL const& cell) const {
    if (m_enemy.wins.has(cell.m_index) && !m_own.captures) return class_PREVENTS_LOSS;
    if (!isCandidate(cell)) return class_POOR;
    return m_state == ATTACK ? class_WILL_WIN : class_NONE;
}

bool Threats::isForcing(CELL const& cell) const {
    if (m_state != FREE_PLAY) return mustStopWin();
    int const threatened = cell.m_captureThreats[m_side];
    return pattern(cell, m_side).active || (threatened && threatened >= m_capturesToWin);
}

bool Threats::isDetour(CELL const& cell) const {
    return m_state == DEFENCE && !mustStopWin() && !pattern(cell, otherSide(m_side)).critical;
}

} // namespace gomoku
