#include "games/draughts/game.h"

#include "base/random.h"
#include "base/text.h"
#include "games/settings.h"

#include <algorithm>

namespace draughts {

namespace {

constexpr double FAVOURITE = 8000; // the value that puts a random first move at the head of the list
constexpr int MOST_PIECES_ON_8 = 12, MOST_PIECES_ON_10 = 20; // of a side, in a set-up
constexpr int TOWER_NODES = 5'000'000; // some seconds: kings with towers can threaten each other on and on

std::wstring goalKey(Variant const& variant) {
    if (variant.rules.giveAway) return L"poddavki_goal";
    if (variant.rules.twoMoves) return L"checkers_doublemove_goal";
    if (familyOf(variant.rules) == Family::Hexagonal) return std::wstring(variant.movesPage) + L"_goal";
    return L"checkers_goal";
}

} // namespace

template<class Position>
DraughtsGame<Position>::DraughtsGame(GameSettings const& settings)
    : Base(settings)
    , m_field(rulesOf(settings.code))
    , m_evaluator(settings.code, m_field)
    , m_family(familyOf(m_field.rules)) {
    Variant const& variant = variantOf(settings.code);
    this->m_rulesKey = std::wstring(variant.movesPage) + L"_move";
    this->m_historyKey = std::wstring(variant.historyPage) + L"_history";
    this->m_goalKey = goalKey(variant);
    if (*variant.aliases) this->m_aliases = mylb::splitByWords(variant.aliases, L",");
    if (rules().board == Board::Rows8Of10) {
        this->m_firstRow = 1;
        this->m_lastRow = 8;
    }
    this->m_availableMarkFlags = show_FREE_TARGETS;
    this->m_noMoveCode = rules().giveAway ? move_WIN : move_LOSE;
    this->m_showStrongerSide = m_family == Family::Small && !rules().giveAway;
    if (Position::hasTowers) this->m_nodeLimit = TOWER_NODES;
    offerRules();
    if (m_family == Family::Small || m_family == Family::Large)
        this->m_quoteGameCode = settings::AmericanCheckers.code;

    WeightNames const names = weightNames(rules());
    for (int group = 0; group < MAX_GROUPS; ++group)
        for (int phase = 0; names[group] && phase < phasesOf(m_family); ++phase)
            this->addWeight(names[group] + std::to_wstring(phase + 1), m_evaluator.weights[group][phase]);
}

// ----- moves

template<class Position>
void DraughtsGame<Position>::onBegin(bool) {
    this->startFrom(Position::start(m_field));
    for (int i = 0; i < m_field.cells; ++i)
        this->m_pBoard->m_cells[i].m_available = m_field.playing.has(i) ? available_YES : available_NEVER;
}

template<class Position>
void DraughtsGame<Position>::onNewPosition() {
    if constexpr (Position::hasTowers)
        for (int i = 0; i < m_field.cells; ++i) {
            CELL& cell = this->m_pBoard->m_cells[i];
            Tower const& tower = this->position().towers[i];
            cell.m_towerBelow = int(tower.below);
            cell.m_towerColours = int(tower.colours);
            cell.m_towerKings = int(tower.kings);
        }
    if (rules().borderFirst)
        for (int const cell : m_field.border) this->m_pBoard->m_cells[cell].m_mark = 1;
    if (m_family == Family::Small) {
        auto const isEnding = [&](STONE side) {
            return m_evaluator.phase(this->position(), side) == MAX_PHASES - 1;
        };
        this->m_levelDepthFactor = isEnding(STONE_X) || isEnding(STONE_O) ? 2 : 1;
    }
}

template<class Position>
bool DraughtsGame<Position>::findPath(Position const& position, STONE side, int from, int to,
                                      std::vector<Step>& path, std::unordered_set<uint64_t>& seen) const {
    StepList steps;
    position.moves(side, steps);
    for (Step const& step : steps)
        if (step.from == from && step.to == to) {
            path.push_back(step);
            return true;
        }
    for (Step const& step : steps) {
        if (step.from != from || step.taken < 0) continue;
        Position after = position;
        after.play(side, step);
        if (after.capturing < 0 || !seen.insert(after.key()).second) continue;
        path.push_back(step);
        if (findPath(after, side, step.to, to, path, seen)) return true;
        path.pop_back();
    }
    return false;
}

template<class Position>
MoveCode DraughtsGame<Position>::doMove(CELL* to, CELL* from) {
    std::vector<Step> path;
    std::unordered_set<uint64_t> seen;
    STONE const side = XEngine::pMe->m_sideToMove;
    if (!to || !from || !findPath(this->position(), side, from->m_index, to->m_index, path, seen))
        return move_INVALID;
    MoveCode code = move_INVALID;
    for (Step const& step : path)
        code = XEngine::pMe->doMove(mtype_PERMANENT, this->m_pBoard->cell(step.to),
                                    this->m_pBoard->cell(step.from));
    return code;
}

template<class Position>
wchar_t const* DraughtsGame<Position>::stuckText() const {
    StepList steps;
    this->position().moves(XEngine::pMe->m_sideToMove, steps);
    return steps.count && steps.steps[0].taken >= 0 ? L"must_take" : Base::stuckText();
}

// ----- search

template<class Position>
double DraughtsGame<Position>::judge(STONE side, Position const& before, Position const& after, XMove) {
    return m_evaluator.value(after, m_evaluator.phase(before, side), side);
}

template<class Position>
int DraughtsGame<Position>::getListMoves(GAMEMOVE* list, STONE side) {
    XEngine& engine = *XEngine::pMe;
    StepList steps;
    this->position().moves(side, steps);
    int const phase = m_evaluator.phase(this->position(), side);
    // On 8x8 a quiet move is followed further when it threatens something along its side's main diagonals.
    Directions const watched = side ? NorthWest | SouthEast : NorthEast | SouthWest;

    int count = 0;
    for (Step const& step : steps) {
        Position after = this->position();
        MoveCode const code = after.play(side, step);
        bool const taking = step.taken >= 0;
        GAMEMOVE move{step.to, step.from, taking};
        if (code == move_WIN) {
            move.value = WIN_VALUE + engine.m_searchLevel;
            list[0] = move;
            return list_WON;
        }
        if (code == move_LOSE) {
            move.value = -WIN_VALUE - engine.m_searchLevel;
            if (!count) list[0] = move;
            continue;
        }
        move.active = taking ? COMPULSORY : m_family == Family::Small && after.threatens(side, watched);
        move.value = m_evaluator.value(after, phase, side);
        engine.m_hasActiveMoves |= move.active != 0;
        list[count++] = move;
    }
    if (!count) return steps.count ? 1 : 0; // the losing move, if there is no other

    bool const first = engine.m_moveNumber == 0 && engine.m_searchLevel == ROOT_LEVEL &&
                       this->m_pBoard->m_setupState == setup_OFF;
    return first && rules().opensAtRandom ? openAtRandom(list, count) : count;
}

// On 8x8 one move is only favoured, elsewhere it is all that is left of the list.
template<class Position>
int DraughtsGame<Position>::openAtRandom(GAMEMOVE* list, int count) const {
    GAMEMOVE& chosen = list[mylb::getMyRandValue(count)];
    if (m_family == Family::Small) {
        chosen.value = FAVOURITE;
        return count;
    }
    list[0] = chosen;
    return 1;
}

template<class Position>
int DraughtsGame<Position>::getMaxMovesForSearch(int level) const {
    return m_evaluator.beam(this->position(), level);
}

// ----- set-up

template<class Position>
int DraughtsGame<Position>::maxPieces() const {
    if (m_family == Family::Small) return MOST_PIECES_ON_8;
    return m_family == Family::Large && m_field.cells == 100 ? MOST_PIECES_ON_10 : m_field.start[0].count();
}

template<class Position>
bool DraughtsGame<Position>::isSetupModeDone() {
    BaseBoard& board = *this->m_pBoard;
    for (CELL& cell : board.cells())
        if (cell.m_stone == STONE_X_KILLED || cell.m_stone == STONE_O_KILLED) cell.m_stone = STONE_FREE;
    bool const editing = board.m_setupState == setup_EDITING;
    if (Position::hasTowers && !editing && !setTowers(this->m_gameSetup)) return false;

    STONE const side = board.sideToMove();
    Position position(m_field);
    if (!position.read(board)) return false;
    int total[2] = {position.pieces[0].count(), position.pieces[1].count()};
    if constexpr (Position::hasTowers)
        for (int cell : position.pieces[0] | position.pieces[1]) {
            Tower const& tower = position.towers[cell];
            for (unsigned i = 0; i < tower.below; ++i) ++total[tower.colours >> i & 1];
        }
    for (int side : {0, 1}) {
        if (position.pieces[side].empty()) return this->refuseSetup(L"setup_no_piece");
        if (total[side] > maxPieces()) return this->refuseSetup(L"setup_too_many");
        if (!((position.pieces[side] & m_field.crowning[side]) - position.kings).empty())
            return this->refuseSetup(L"setup_crown");
    }
    if (!position.canMove(side)) return this->refuseSetup(L"setup_stuck");
    this->startFrom(position);
    if (Position::hasTowers && editing) this->m_gameSetup = towersText();
    return true;
}

// "c3oxX,f6xo": the cell of a tower, then its pieces from the bottom up, kings as capitals.
template<class Position>
std::wstring DraughtsGame<Position>::towersText() const {
    std::wstring text;
    if constexpr (Position::hasTowers)
        for (int cell : this->position().pieces[0] | this->position().pieces[1]) {
            Tower const& tower = this->position().towers[cell];
            if (!tower.below) continue;
            if (!text.empty()) text += L',';
            this->m_pBoard->m_cells[cell].toString(text, notation_AN);
            for (unsigned i = 0; i <= tower.below; ++i) {
                wchar_t const* const letters = tower.kings >> i & 1 ? L"XO" : L"xo";
                text += letters[tower.colours >> i & 1];
            }
        }
    return text;
}

template<class Position>
bool DraughtsGame<Position>::setTowers(std::wstring const& text) {
    if (text.empty()) return true;
    BaseBoard& board = *this->m_pBoard;
    for (std::wstring const& tower : mylb::splitByWords(text, L",")) {
        size_t const pieces = tower.find_first_of(L"xoXO");
        if (pieces == tower.npos || tower.size() - pieces > MAX_TOWER) return false;
        CELL* const cell = board.cell(board.fromString(tower.substr(0, pieces), notation_AN, nullptr));
        if (!cell) return false;
        cell->m_towerBelow = int(tower.size() - pieces) - 1;
        cell->m_towerColours = cell->m_towerKings = 0;
        for (size_t i = pieces; i < tower.size(); ++i) {
            size_t const letter = std::wstring_view(L"xoXO").find(tower[i]);
            if (letter == std::wstring_view::npos) return false;
            cell->m_towerColours |= int(letter & 1) << (i - pieces);
            cell->m_towerKings |= int(letter >> 1) << (i - pieces);
        }
    }
    return true;
}

// ----- FEN: "W:Bb4,Kd6:Wc3" on 8x8, else row by row

template<class Position>
std::wstring DraughtsGame<Position>::toFEN(FenProperties const* properties) const {
    if (m_family == Family::Large || m_family == Family::Hexagonal) return Base::toFEN(properties);
    auto const letter = [&](STONE side) { return side == this->m_whiteStone ? L'W' : L'B'; };
    std::wstring text{letter(XEngine::pMe->m_sideToMove)};
    for (STONE side : {STONE_O, STONE_X}) {
        text += {L':', letter(side)};
        bool first = true;
        for (int cell : this->position().pieces[side]) {
            if (!std::exchange(first, false)) text += L',';
            if (this->position().kings.has(cell)) text += L'K';
            this->m_pBoard->m_cells[cell].toString(text, this->m_notation);
        }
    }
    return text;
}

// ----- rules to choose

template<class Position>
void DraughtsGame<Position>::offerRules() {
    auto const current = [this] { return this->chosenSubCode(); };
    auto const choose = [this](int code) { this->chooseSubCode(code); };
    if (m_family == Family::Small) {
        this->offerMaxMoves();
    } else if (m_family == Family::Large) {
        this->offer(msg_KILLER_DRAUGHTS, {{msg_YES, 1}, {msg_NO, 0}}, current, choose);
        if (this->m_rows == 10) this->offerMaxMoves();
    } else if (this->m_gameCode == settings::TurkishCheckers.code) {
        this->offerRule(msg_OPENING_RULES, PillarsOfHercules | Stairs | Trident | Plane | BallInColumns,
                        {{msg_CLASSIC, 0},
                         {msg_BALL_IN_COLUMNS, BallInColumns},
                         {msg_PILLARS_OF_HERCULES, PillarsOfHercules},
                         {msg_PLANE, Plane},
                         {msg_STAIRS, Stairs},
                         {msg_TRIDENT, Trident}});
    } else if (this->m_gameCode == settings::GothicCheckers.code) {
        this->offer(msg_NONE, {{L"Man move diagonaly forward", 0}, {L"Man move side and forward", 1}},
                    current, choose);
    }
}

template<class Position>
void DraughtsGame<Position>::setSubCode(int code) {
    if (this->m_gameCode == settings::TurkishCheckers.code)
        Base::setSubCode(code);
    else // one variant at most, and none where the code changes no rule
        this->m_subCode = rulesOf(this->m_gameCode, code) != rulesOf(this->m_gameCode);
    m_field = Field<Position::words>(rulesOf(this->m_gameCode, this->m_subCode));
}

template class DraughtsGame<Position<1>>;
template class DraughtsGame<Position<1, true>>;
template class DraughtsGame<Position<2>>;
template class DraughtsGame<Position<3>>;

} // namespace draughts
