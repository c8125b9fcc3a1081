// What a position of the camelot games is worth: the pieces, and how near they are to the enemy's castle.
#include "games/camelot/camelot.h"

#include <algorithm>

namespace {

constexpr int FAR = 100;     // no piece is on its way
constexpr int SAFE_LEAD = 2; // a runner that is further ahead of every guard can't be caught

struct Army {
    int men, knights, inCastle;
    int squaredDistances = 0; // so the hindmost weigh most
    int runner = FAR;         // steps of the foremost piece to the enemy's castle
    int guard = FAR;          // and of the hindmost to its own

    Army(CamelotPos const& position, STONE side) {
        CamelotPos::Set const &pieces = position.pieces[side], arrived = position.inEnemyCastle(side);
        knights = (pieces & position.knights).count();
        men = pieces.count() - knights;
        inCastle = arrived.count();
        for (int const cell : pieces - arrived) {
            int const distance = position.field->distance[side][cell];
            squaredDistances += distance * distance;
            runner = std::min(runner, distance);
            guard = std::min(guard, position.field->distance[otherSide(side)][cell]);
        }
    }

    int freeRun(Army const& enemy) const { return runner + SAFE_LEAD < enemy.guard ? runner : FAR; }

    double worth(CamelotWeights const& weights, double knightDivisor) const {
        return weights.men * (men + knights * (1 + men / knightDivisor)) -
               weights.advance * squaredDistances - weights.bestAdvance * runner * runner +
               weights.inCastle * inCastle;
    }
};

} // namespace

double CamelotBase::judge(STONE side, CamelotPos const&, CamelotPos const& after, XMove move) {
    Army const mine(after, side), theirs(after, otherSide(side));
    m_moveActive = m_isCaptureDue ? COMPULSORY : 0;

    // Where one more piece fills the castle, a race decides: then only the runner's moves are worth a look.
    int const allButOne = m_field.castle[side].count() - 1;
    int const myRun = mine.freeRun(theirs), theirRun = theirs.freeRun(mine);
    if (myRun < theirRun && mine.inCastle >= allButOne) {
        int const* const distance = m_field.distance[side];
        bool const runs = distance[move.to] <= mine.runner && distance[move.to] < distance[move.from];
        m_moveClass = runs ? class_WILL_WIN : class_POOR;
    } else if (theirRun < myRun && theirs.inCastle >= allButOne) {
        m_moveClass = class_WILL_LOSE;
    }
    return mine.worth(m_weights, m_version.knightDivisor) - theirs.worth(m_weights, m_version.knightDivisor);
}
