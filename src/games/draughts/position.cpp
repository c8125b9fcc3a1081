#include "games/draughts/position.h"

#include "core/board/board.h"
#include "core/board/setkeys.h"
#include "core/sets/board64.h"

#include <algorithm>
#include <utility>

namespace draughts {

namespace {

constexpr auto directionsOf(Directions set) { return nuvik::cellsOf(set); }

} // namespace

template<int WORDS, bool TOWERS>
Position<WORDS, TOWERS> Position<WORDS, TOWERS>::start(Field<WORDS> const& field) {
    Position position(field);
    for (int side : {0, 1})
        for (int cell : field.start[side]) position.put(side, false, cell);
    return position;
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::put(int side, bool king, int cell) {
    pieces[side].add(cell);
    if (king) kings.add(cell);
    if constexpr (TOWERS) towers[cell] = {uint32_t(side), king, 0};
}

template<int WORDS, bool TOWERS>
int Position<WORDS, TOWERS>::victim(int side, bool king, int from, int direction) const {
    Rules const& rules = field->rules;
    Cells const occupied = pieces[0] | pieces[1] | taken;
    int cell = field->next[from][direction];
    if (king && rules.kings != Kings::Short)
        while (cell >= 0 && !occupied.has(cell)) cell = field->next[cell][direction];
    if (cell < 0 || !pieces[1 - side].has(cell) || taken.has(cell)) return -1;
    if (!king && !rules.menTakeKings && kings.has(cell)) return -1;
    int const behind = field->next[cell][direction];
    return behind >= 0 && !occupied.has(behind) ? cell : -1;
}

template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::hasVictim(int side, bool king, int from, Directions ways) const {
    for (int const direction : directionsOf(ways))
        if (victim(side, king, from, direction) >= 0) return true;
    return false;
}

template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::threatens(int side, Directions ways) const {
    for (int const from : pieces[side])
        if (hasVictim(side, kings.has(from), from, captureWays(side, from) & ways)) return true;
    return false;
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::landings(int side, int from, int victim, int direction, StepList& list) const {
    Rules const& rules = field->rules;
    auto const land = [&](int to) { list.add(Step::of(from, to, victim, direction)); };
    int const behind = field->next[victim][direction];
    if (!kings.has(from) || rules.kings != Kings::Flying) return land(behind);

    if (rules.killer && kings.has(victim)) {
        Position after = *this;
        after.makeStep(side, Step::of(from, behind, victim, direction));
        if (after.capturing < 0) return land(behind);
    }
    // Where it can take on to the left or right, if there is such a cell; else anywhere.
    int const before = list.count;
    Directions const across = rules.kingCaptures & ~(1 << direction | 1 << field->opposite(direction));
    for (int to = behind; rules.landsToGoOn && isFree(to); to = field->next[to][direction])
        if (hasVictim(side, true, to, across)) land(to);
    if (list.count > before) return;
    for (int to = behind; isFree(to); to = field->next[to][direction]) land(to);
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::jumps(int side, int from, StepList& list) const {
    for (int const direction : directionsOf(captureWays(side, from)))
        if (int const cell = victim(side, kings.has(from), from, direction); cell >= 0)
            landings(side, from, cell, direction, list);
}

// What the longest capture that begins with this step takes: pieces, and where kings count among equals,
// kings.
template<int WORDS, bool TOWERS>
int Position<WORDS, TOWERS>::worth(int side, Step const& first, Known& known) const {
    constexpr int PIECE = 100, FEW_WAYS = 200;
    int const gain = PIECE + (field->rules.duty == Duty::MostKings && kings.has(first.taken));
    Position after = *this;
    after.makeStep(side, first);
    if (after.capturing < 0) return gain;

    // A king among many single men reaches the same position in thousands of ways.
    bool const remember = ++known.looked > FEW_WAYS;
    uint64_t const key = remember ? after.key() : 0;
    if (remember)
        if (auto const found = known.worth.find(key); found != known.worth.end()) return gain + found->second;

    StepList further;
    after.jumps(side, after.capturing, further);
    int best = 0;
    for (Step const& step : further) best = std::max(best, after.worth(side, step, known));
    if (remember) known.worth[key] = best;
    return gain + best;
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::captures(int side, StepList& list) const {
    Rules const& rules = field->rules;
    if (capturing >= 0 && pieces[side].has(capturing)) {
        jumps(side, capturing, list);
    } else {
        if (rules.kingsFirst)
            for (int from : pieces[side] & kings) jumps(side, from, list);
        if (!list.count)
            for (int from : pieces[side]) jumps(side, from, list);
    }
    if (rules.duty == Duty::Free || list.count < 2) return;

    Known known;
    int best = 0, kept = 0;
    for (int i = 0; i < list.count; ++i) {
        Step const step = list.steps[i];
        int const value = worth(side, step, known);
        if (value < best) continue;
        if (value > best) kept = 0;
        best = value;
        list.steps[kept++] = step;
    }
    list.count = kept;
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::quietSteps(int side, int from, StepList& list) const {
    Rules const& rules = field->rules;
    auto const& next = field->next;
    bool const king = kings.has(from);
    bool const flies = king && rules.kings != Kings::Short;
    auto const isOwnMan = [&](int cell) { return cell >= 0 && pieces[side].has(cell) && !kings.has(cell); };
    for (int const direction : directionsOf(stepWays(side, from))) {
        int cell = next[from][direction];
        if (rules.jumpsOwn && !king && cell >= 0 && pieces[side].has(cell)) cell = next[cell][direction];
        while (rules.movesInLine && !king && isOwnMan(cell)) cell = next[cell][direction];
        for (; isFree(cell); cell = next[cell][direction]) {
            list.add(Step::of(from, cell, -1, direction));
            if (!flies) break;
        }
    }
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::moves(int side, StepList& list) const {
    if (field->rules.borderFirst && capturing < 0) {
        for (int from : pieces[side] & field->border) jumps(side, from, list);
        if (!list.count)
            for (int from : pieces[side] & field->border) quietSteps(side, from, list);
        if (list.count) return;
    }
    captures(side, list);
    if (list.count) return;
    for (int from : pieces[side]) quietSteps(side, from, list);
}

template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::canMove(int side) const {
    for (int const from : pieces[side]) // nearly always one of the first can step
        for (int const direction : directionsOf(stepWays(side, from)))
            if (isFree(field->next[from][direction])) return true;
    StepList others;
    for (int from : pieces[side]) {
        if (canTake(side, from)) return true;
        quietSteps(side, from, others);
    }
    return others.count;
}

// The taken piece leaves the top of its tower and goes under the tower that took it.
template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::takeTop(int side, Step const& step) {
    if constexpr (TOWERS) {
        Tower& taker = towers[step.to];
        Tower& tower = towers[step.taken];
        bool const king = kings.has(step.taken);
        taker = {taker.colours << 1 | unsigned(1 - side), taker.kings << 1 | king, taker.below + 1};

        pieces[1 - side].remove(step.taken);
        kings.remove(step.taken);
        if (!tower.below) {
            tower = {};
            return;
        }
        --tower.below;
        uint32_t const upTo = (uint32_t(2) << tower.below) - 1;
        tower.colours &= upTo;
        tower.kings &= upTo;
        pieces[tower.colours >> tower.below & 1].add(step.taken);
        if (tower.kings >> tower.below & 1) kings.add(step.taken);
    }
}

// The capture is over: the pieces taken in it leave the board.
template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::liftTaken(int side) {
    if (field->rules.taken == Taken::KingsBecomeMen) pieces[1 - side] = pieces[1 - side] | (taken & kings);
    kings = kings - taken;
    taken = {};
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::makeStep(int side, Step const& step) {
    Rules const& rules = field->rules;
    bool const crowned = !kings.has(step.from) && field->crowning[side].has(step.to);
    pieces[side].move(step.from, step.to);
    if (kings.has(step.from)) kings.move(step.from, step.to);
    if constexpr (TOWERS) towers[step.to] = std::exchange(towers[step.from], {});
    capturing = -1;
    forbidden = 0;

    bool goesOn = false;
    if (step.taken >= 0) {
        if (crowned && rules.crowning == Crowning::GoesOnAsKing) kings.add(step.to);
        if (!rules.mayTurnBack) forbidden = Directions(1 << field->opposite(step.direction));
        if constexpr (TOWERS) {
            takeTop(side, step);
            taken = Cells::of(step.taken); // not to be jumped twice in a row
        } else if (rules.taken == Taken::LeaveAtOnce) {
            pieces[1 - side].remove(step.taken);
            kings.remove(step.taken);
        } else {
            pieces[1 - side].remove(step.taken);
            taken.add(step.taken);
        }
        goesOn = !(crowned && rules.crowning == Crowning::Stops) && canTake(side, step.to);
    }
    if (goesOn) {
        capturing = step.to;
    } else {
        forbidden = 0;
        if (crowned) kings.add(step.to);
        if constexpr (TOWERS)
            taken = {};
        else
            liftTaken(side);
    }
    if constexpr (TOWERS)
        if (kings.has(step.to)) towers[step.to].kings |= uint32_t(1) << towers[step.to].below;
}

template<int WORDS, bool TOWERS>
MoveCode Position<WORDS, TOWERS>::play(int side, Step const& step) {
    makeStep(side, step);
    if (capturing >= 0) return move_AGAIN;

    bool const giveAway = field->rules.giveAway;
    if (pieces[1 - side].empty()) return giveAway ? move_LOSE : move_WIN;
    if (field->rules.twoMoves) {
        secondMove ^= 1;
        if (secondMove && !canMove(side)) return move_LOSE;
    }
    if (!canMove(1 - side)) return giveAway ? move_LOSE : move_WIN;
    return secondMove ? move_AGAIN : move_OK;
}

template<int WORDS, bool TOWERS>
Step Position<WORDS, TOWERS>::stepBetween(int side, int from, int to) const {
    for (int direction = 0; direction < field->directions; ++direction) {
        int taken = -1;
        for (int cell = field->next[from][direction]; cell >= 0; cell = field->next[cell][direction]) {
            if (cell == to) return Step::of(from, to, taken, direction);
            if (pieces[1 - side].has(cell)) taken = cell;
        }
    }
    return {-1, -1, -1, -1};
}

template<int WORDS, bool TOWERS>
uint64_t Position<WORDS, TOWERS>::key() const {
    uint64_t const turn = uint64_t(capturing + 1) << 16 | uint64_t(forbidden) << 8 | uint64_t(secondMove);
    uint64_t key = keyOfSets(turn, pieces[0], pieces[1], kings, taken);
    if constexpr (TOWERS)
        for (int const cell : pieces[0] | pieces[1])
            if (Tower const& tower = towers[cell]; tower.below) {
                key = mixBits(key ^ (uint64_t(cell) << 32 | tower.below));
                key = mixBits(key ^ (uint64_t(tower.colours) << 32 | tower.kings));
            }
    return key;
}

template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::read(BaseBoard const& board) {
    Position position(*field);
    for (int i = 0; i < field->cells; ++i) {
        CELL const& cell = board.m_cells[i];
        if (!isSide(cell.m_stone)) continue;
        if (!field->playing.has(i)) return false;
        position.put(cell.m_stone, cell.m_type == type_KING, i);
        if constexpr (TOWERS) {
            if (cell.m_towerBelow < 0 || cell.m_towerBelow >= MAX_TOWER) return false;
            Tower& tower = position.towers[i];
            uint32_t const below = (uint32_t(1) << cell.m_towerBelow) - 1;
            tower = {tower.colours << cell.m_towerBelow | (uint32_t(cell.m_towerColours) & below),
                     tower.kings << cell.m_towerBelow | (uint32_t(cell.m_towerKings) & below),
                     uint32_t(cell.m_towerBelow)};
        }
    }
    *this = position;
    return true;
}

template<int WORDS, bool TOWERS>
int Position<WORDS, TOWERS>::moves(STONE side, XMove* list) const {
    StepList steps;
    moves(side, steps);
    for (Step const& step : steps) *list++ = {step.from, step.to};
    return steps.count;
}

template<int WORDS, bool TOWERS>
STONE Position<WORDS, TOWERS>::stone(int cell) const {
    if (pieces[0].has(cell)) return STONE_X;
    if (pieces[1].has(cell)) return STONE_O;
    if (TOWERS || !taken.has(cell)) return STONE_FREE;
    return pieces[0].has(capturing) ? STONE_O_KILLED : STONE_X_KILLED;
}

template struct Position<1>;
template struct Position<1, true>;
template struct Position<2>;
template struct Position<3>;

} // namespace draughts
