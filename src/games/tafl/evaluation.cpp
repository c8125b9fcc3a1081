// What a position is worth. Every term counts for the king's side; `judge` turns the sum to the mover.
#include "games/tafl/tafl.h"

using namespace nuvik;
using Set = TaflField::Set;

namespace {

// clang-format off
constexpr int8_t ATTACKER_GUARDING_CORNERS[49] = {
      0, -10, 5, 5, 5, -10,   0,
    -10,  -5, 4, 4, 4,  -5, -10,
      5,   4, 2, 1, 2,   4,   5,
      5,   4, 1, 0, 1,   4,   5,
      5,   4, 2, 1, 2,   4,   5,
    -10,  -5, 4, 4, 4,  -5, -10,
      0, -10, 5, 5, 5, -10,   0};
// clang-format on

template<class Test>
int countLines(Board128 const& board, Test test) {
    int count = 0;
    for (int i = 0; i < board.m_rows; ++i) count += test(board.m_rowMask[i]) + test(board.m_colMask[i]);
    return count;
}

int menAhead(TaflPieces const& position) {
    return position.men[position.field->defenders].count() - position.men[position.field->attackers].count();
}

// Men, room beside them, and the air round the king.
double basicValue(TaflPos const& position, XMove move, TaflWeights const& w) {
    TaflField const& field = *position.field;
    Set const free = field.board->m_all - position.occupied();
    auto const room = [&](STONE side) {
        return ((field.board->beside(position.men[side]) & free) - Set::of(field.throne)).count();
    };
    Set const sides = field.board->m_orthogonalBits[position.king] & free;
    bool const leansOnThrone = move.to == position.king && sides.has(field.throne);
    int const freedom = (sides - field.kingWalls).count() - position.closedSidesOfKing() - leansOnThrone;
    return w.kingFreedom * freedom + w.closedCells * (room(field.defenders) - room(field.attackers)) +
           w.stones * menAhead(position);
}

// An attacker stands beside the king, and another can slide to the cell opposite.
bool isKingAboutToFall(TaflPos const& position) {
    TaflField const& field = *position.field;
    if (!field.takenByTwo.has(position.king)) return false;
    Set const& attackers = position.men[field.attackers];
    Set const& sides = field.board->m_orthogonalBits[position.king];
    Set const besieging = sides & attackers;
    for (int const gap : (sides & field.pieceTargets) - position.occupied())
        for (int const attacker : besieging)
            if (gap + attacker == 2 * position.king &&
                !(field.board->rookMove(position.occupied(), gap) & attackers).empty())
                return true;
    return false;
}

// One way out wins if the king is to move; two can't both be closed.
MoveClass classOfWaysOut(bool defendersMoved, int ways) {
    if (defendersMoved) return ways >= 2 ? class_WILL_WIN : class_NONE;
    return ways >= 1 ? class_WILL_LOSE : class_NONE;
}

} // namespace

// ----- 9 x 9 and 11 x 11

double TablutBase::judge(STONE side, TaflPos const&, TaflPos const& after, XMove move) {
    Board128 const& board = *m_field.board;
    double value = basicValue(after, move, m_weights);
    if (m_field.rules.slidingMoves) {
        Set const& attackers = after.men[m_field.attackers];
        int const bad = countLines(board, [&](Set const& line) { return !(line & attackers).empty(); });
        value += m_weights.isolated * (attackers - board.diagonalTo(attackers)).count() -
                 m_weights.badLines * bad + m_weights.goodLines * (2 * board.m_rows - bad);
        if (!m_field.rules.cornerEscape)
            value += board.m_rows == 11 ? waysOutOn11(side, after) : waysOutOn9(side, after);
    }
    if (side == m_field.attackers) return -value;
    if (isKingAboutToFall(after)) m_moveClass = class_WILL_LOSE;
    return value;
}

double TablutBase::waysOutOn9(STONE side, TaflPos const& position) {
    bool const defendersMoved = side == m_field.defenders;
    Set const reached = position.slides(position.king), occupied = position.occupied();
    int const ways = (reached & m_field.escapes).count();
    int const killerLines = countLines(*m_field.board, [&](Set const& line) {
        return (line & occupied).empty() && !(line & reached).empty();
    });
    m_moveClass = classOfWaysOut(defendersMoved, ways);
    // Such a line isn't won yet when the attackers are to move: they may close it, or take the king.
    if (killerLines && !defendersMoved && m_moveClass == class_NONE) m_moveClass = class_POOR;
    return m_weights.openEdges * ways + m_weights.killerLines * killerLines;
}

double TablutBase::waysOutOn11(STONE side, TaflPos const& position) {
    Set const reached = position.slides(position.king);
    int const ways = (reached & m_field.escapes).count();
    m_moveClass = classOfWaysOut(side == m_field.defenders, ways);
    return m_weights.openEdges * ways + m_weights.kingMoves * reached.count();
}

// ----- 7 x 7

double Tafl7::judge(STONE side, TaflPos const& before, TaflPos const& after, XMove move) {
    Board128 const& board = *m_field.board;
    Set const& attackers = after.men[m_field.attackers];
    double value = basicValue(after, move, m_weights) + m_weights.kingPlace * m_kingPlaces[after.king];
    if (m_field.rules.slidingMoves)
        for (int const outer : {0, 1, 5, 6})
            for (Set const& line : {board.m_rowMask[outer], board.m_colMask[outer]}) {
                int const count = (line & attackers).count();
                value -= count == 1 ? m_weights.goodLines : count * m_weights.badLines;
            }
    for (int const cell : attackers) {
        int const nearThrone = 2 + board.m_orthogonalBits[m_field.throne].has(cell);
        value -= m_weights.attackerPlace *
                 (m_field.rules.cornerEscape ? ATTACKER_GUARDING_CORNERS[cell] : nearThrone);
    }

    m_moveActive = menAhead(after) != menAhead(before);
    if (!m_field.rules.cornerEscape)
        m_moveClass =
            classOfWaysOut(side == m_field.defenders, (after.targets(after.king) & m_field.escapes).count());
    return side == m_field.defenders ? value : -value;
}

// ----- Breakthru

double Breakthru::judge(STONE side, BreakthruPos const&, BreakthruPos const& after, XMove) {
    if (after.king < 0) return WIN_VALUE;
    Board128 const& board = *m_field.board;
    Set const& blockade = after.men[m_field.attackers];
    int const single = countLines(board, [&](Set const& line) { return (line & blockade).count() == 1; });
    double value = m_weights.stones * menAhead(after) + m_weights.badLines * (2 * blockade.count() - single) -
                   m_weights.goodLines * single +
                   m_weights.isolated * (blockade - board.diagonalTo(after.men[m_field.defenders])).count();
    if ((board.m_colMask[after.king % board.m_cols] & after.occupied()).count() == 1)
        m_moveClass = side == m_field.defenders ? class_WILL_WIN : class_WILL_LOSE;
    else
        value += m_weights.kingMoves * after.slides(after.king).count();
    return side == m_field.defenders ? value : -value;
}
