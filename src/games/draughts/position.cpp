#include "games/draughts/position.h"

#include "core/board/board.h"

#include <algorithm>
#include <utility>

namespace draughts {

namespace {

template<class Visit>
void forEach(Directions directions, Visit visit) {
    for (unsigned rest = directions; rest; rest &= rest - 1) visit(std::countr_zero(rest));
}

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
bool Position<WORDS, TOWERS>::canTake(int side, int from) const {
    bool const king = kings.has(from);
    for (unsigned rest = king ? field->rules.kingCaptures : field->captures[side]; rest; rest &= rest - 1) {
        int const direction = std::countr_zero(rest);
        if (direction != forbidden && victim(side, king, from, direction) >= 0) return true;
    }
    return false;
}

template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::threatens(int side, Directions directions) const {
    for (int from : pieces[side]) {
        bool const king = kings.has(from);
        Directions const own = king ? field->rules.kingCaptures : field->captures[side];
        for (unsigned rest = own & directions; rest; rest &= rest - 1)
            if (victim(side, king, from, std::countr_zero(rest)) >= 0) return true;
    }
    return false;
}

// Whether a king here could take to the left or right of the line that it came along.
template<int WORDS, bool TOWERS>
bool Position<WORDS, TOWERS>::takesAcross(int side, int from, int direction) const {
    bool found = false;
    forEach(field->rules.kingCaptures, [&](int d) {
        if (d != direction && d != field->opposite(direction) && victim(side, true, from, d) >= 0)
            found = true;
    });
    return found;
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::landings(int side, int from, int victim, int direction, StepList& list) const {
    Rules const& rules = field->rules;
    auto const land = [&](int to) {
        list.add({int16_t(from), int16_t(to), int16_t(victim), int16_t(direction)});
    };
    int const behind = field->next[victim][direction];
    if (!kings.has(from) || rules.kings != Kings::Flying) return land(behind);

    if (rules.killer && kings.has(victim)) {
        Position after = *this;
        after.makeStep(side, {int16_t(from), int16_t(behind), int16_t(victim), int16_t(direction)});
        if (after.capturing < 0) return land(behind);
    }
    int const first = list.count;
    bool across = false;
    for (int to = behind; to >= 0 && isFree(to); to = field->next[to][direction]) {
        bool const goesOn = rules.landsToGoOn && takesAcross(side, to, direction);
        if (goesOn && !across) list.count = first;
        if (goesOn || !across) land(to);
        across = across || goesOn;
    }
}

template<int WORDS, bool TOWERS>
void Position<WORDS, TOWERS>::jumps(int side, int from, StepList& list) const {
    bool const king = kings.has(from);
    forEach(king ? field->rules.kingCaptures : field->captures[side], [&](int direction) {
        if (direction == forbidden) return;
        int const taken = victim(side, king, from, direction);
        if (taken >= 0) landings(side, from, taken, direction, list);
    });
}

// What the longest capture that begins with this step takes: pieces, and where kings count among equals,
// kings.
template<int WORDS, bool TOWERS>
int Position<WORDS, TOWERS>::worth(int side, Step const& first, Known& known) const {
    int const gain = 100 + (field->rules.duty == Duty::MostKings && kings.has(first.taken));
    Position after = *this;
    after.makeStep(side, first);
    if (after.capturing < 0) return gain;

    // A king among many single men reaches the same position in thousands of ways.
    bool const remember = ++known.looked > 200;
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
    forEach(king ? rules.kingSteps : field->steps[side], [&](int direction) {
        auto const add = [&](int to) { list.add({int16_t(from), int16_t(to), -1, int16_t(direction)}); };
        int cell = next[from][direction];
        if (cell < 0) return;
        if (isFree(cell)) {
            add(cell);
            if (!king || rules.kings == Kings::Short) return;
            while ((cell = next[cell][direction]) >= 0 && isFree(cell)) add(cell);
            return;
        }
        if (king || !pieces[side].has(cell)) return;
        if (rules.jumpsOwn) cell = next[cell][direction];
        if (rules.movesInLine)
            while (cell >= 0 && pieces[side].has(cell) && !kings.has(cell)) cell = next[cell][direction];
        if (cell >= 0 && isFree(cell)) add(cell);
    });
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
    for (int from : pieces[side]) {
        Directions const steps = kings.has(from) ? field->rules.kingSteps : field->steps[side];
        for (unsigned rest = steps; rest; rest &= rest - 1) {
            int const cell = field->next[from][std::countr_zero(rest)];
            if (cell >= 0 && isFree(cell)) return true;
        }
    }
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
    capturing = forbidden = -1;

    bool goesOn = false;
    if (step.taken >= 0) {
        if (crowned && rules.crowning == Crowning::GoesOnAsKing) kings.add(step.to);
        if (!rules.mayTurnBack) forbidden = int16_t(field->opposite(step.direction));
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
        forbidden = -1;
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
            if (cell == to) return {int16_t(from), int16_t(to), int16_t(taken), int16_t(direction)};
            if (pieces[1 - side].has(cell)) taken = cell;
        }
    }
    return {-1, -1, -1, -1};
}

template<int WORDS, bool TOWERS>
uint64_t Position<WORDS, TOWERS>::key() const {
    uint64_t sum = 0;
    auto const mix = [&sum](uint64_t value) {
        sum = (sum ^ value) * 0x9E3779B97F4A7C15;
        sum ^= sum >> 32;
    };
    mix(uint64_t(capturing + 1) << 32 | uint64_t(forbidden + 1) << 8 | uint64_t(secondMove));
    for (Cells const& cells : {pieces[0], pieces[1], kings, taken})
        for (uint64_t word : cells.words) mix(word);
    if constexpr (TOWERS)
        for (int cell : pieces[0] | pieces[1])
            if (towers[cell].below) {
                mix(cell);
                mix(uint64_t(towers[cell].colours) << 32 | towers[cell].kings);
            }
    return sum;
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
