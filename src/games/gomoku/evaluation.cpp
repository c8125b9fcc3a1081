#include "games/gomoku/evaluation.h"

#include "core/board/rowtypes.h"

namespace gomoku {

Weights const GOMOKU_WEIGHTS{
    .rows = {{{4, 3, 0, 2, 1, 0}, {10, 9, 0, 8, 7, 0}, {20, 18, 0, 15, 12, 0}, {20, 18, 0, 15, 12, 0}}}};

Weights const PENTE_WEIGHTS{.rows = {{{-4, 16, -1, -8, 1, 0},
                                      {80, 12, 2, 10, 7, -1},
                                      {180, 170, 160, 35, 5, 2},
                                      {180, 170, 160, 35, 5, 2}}},
                            .captureLead = 150,
                            .captureThreat = 100,
                            .captureBonus = 100};

Weights const KERYO_WEIGHTS{.rows = {{{-4, 3, 0, -2, 1, 0},
                                      {10, 9, 0, -2, 7, 0},
                                      {20, 18, 0, 15, 12, 0},
                                      {1000, 300, 200, 100, 50, 20}}},
                            .captureLead = 40,
                            .captureThreat = 100,
                            .captureBonus = 100};

namespace {

constexpr double CROSS = 200, TWO_THREES = 100, KNIGHTS_MOVE = 2;
constexpr double DEFENCE_SHARE = 0.1, LESSER_DEFENCE_SHARE = 0.05;

double rowsThrough(CELL const& cell, STONE side, Weights const& weights) {
    double sum = 0;
    for (LineStats const& line : cell.m_lines[side]) {
        sum += line.room;
        if (line.stones < SHORTEST_ROW || line.stones > FIVE) continue;
        int const shape = line.breaks + (line.openEnds == 2 ? 0 : MOST_BREAKS + 1);
        sum += weights.rows[line.stones - SHORTEST_ROW][shape];
    }
    return sum;
}

} // namespace

double value(Position const& position, STONE side, CELL const& cell, Weights const& weights) {
    STONE const enemy = otherSide(side);
    double own = rowsThrough(cell, side, weights), defence = rowsThrough(cell, enemy, weights);
    if (cell.m_rowType[side] == row_CROSS) own += CROSS;
    if (cell.m_rowType[side] == row_FORK_3_3) own += TWO_THREES;

    if (position.rules.captureGoal) {
        int const ours = position.captured[side] + cell.m_captures[side] + cell.m_captureThreats[side];
        int const theirs = position.captured[enemy];
        int const lead = ours * ours - theirs * theirs;
        own += (weights.captureBonus + weights.captureLead) * lead +
               weights.captureThreat * cell.m_captureThreats[enemy];
        defence += (weights.captureBonus - weights.captureLead) * lead -
                   weights.captureThreat * cell.m_capturable[side];
    }
    return own * weights.stone + defence * (own > defence ? LESSER_DEFENCE_SHARE : DEFENCE_SHARE) +
           KNIGHTS_MOVE * (cell.countHorseCells(side) - cell.countHorseCells(enemy));
}

} // namespace gomoku
