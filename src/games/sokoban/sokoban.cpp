#include "games/sokoban/sokoban.h"

#include "base/logger.h"
#include "base/numbers.h"
#include "core/files/gameinfo.h"
#include "core/play/shownote.h"
#include "core/play/xbase.h"
#include "games/settings.h"

#include <algorithm>
#include <span>

using namespace sokoban;

static_assert(MAX_AREA <= BaseBoard::MAX_CELLS);

namespace {

constexpr int GOAL_MARK = 8;
constexpr int SETS_IN_FILES = 16;

// So that the eye keeps its place, and a long one can be broken into lines.
std::wstring inGroups(std::wstring const& letters) {
    constexpr size_t GROUP = 5;
    std::wstring text;
    for (size_t i = 0; i < letters.size(); i += GROUP) text += (i ? L" " : L"") + letters.substr(i, GROUP);
    return text;
}

std::wstring const& textFor(Solution::Outcome outcome) {
    return mylb::getText(outcome == Solution::FOUND        ? L"sokoban_solved"
                         : outcome == Solution::IMPOSSIBLE ? L"sokoban_unsolvable"
                                                           : L"sokoban_too_hard");
}

} // namespace

Sokoban::Sokoban()
    : PuzzleGame(settings::Sokoban) {
    m_readsFromTop = m_hasGameMenu = true;
    m_allowEnemyTarget = true;
    m_hasMoveList = false;
    m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
}

Sokoban& Sokoban::me() { return static_cast<Sokoban&>(*XBase::me()->getGame(settings::Sokoban.code)); }

// ----- the level on the board

std::wstring Sokoban::makeStart() {
    std::optional<Place> const current = m_sets.current();
    return current ? Level::fromText(m_sets[*current].board)->line() : L"";
}

bool Sokoban::readStart(std::wstring const& line) {
    std::optional<Level> const level = Level::fromLine(line);
    if (!level && !line.empty()) mylb::Logger::me().println(L"Sokoban>A saved level can't be played");
    m_first = level.value_or(Level());
    m_place = level ? m_sets.find(*level) : std::nullopt;
    m_rows = level ? level->rows : m_settings.rows;
    m_cols = level ? level->cols : m_settings.cols;
    return level.has_value();
}

void Sokoban::layOut() {
    m_position = m_first;
    Cells const floor = m_first.inside() | m_first.goals;
    for (int i = 0; i < m_first.area(); ++i) {
        CELL& cell = m_pBoard->m_cells[i];
        cell.m_mark = m_first.goals[i] ? GOAL_MARK : 0;
        cell.m_stone = m_first.walls[i]      ? STONE_BLOCKED
                       : m_first.boxes[i]    ? STONE_O
                       : m_first.keeper == i ? STONE_X
                       : floor[i]            ? STONE_FREE
                                             : STONE_OFF_BOARD;
    }
}

std::wstring Sokoban::getStoneInfoText() const {
    if (!m_place) return {};
    return L"Level " + std::to_wstring(m_place->level + 1) + L" of " +
           std::to_wstring(m_sets.levelCount(m_place->set)) + L" \u00B7 " + m_sets[m_place->set].name;
}

// ----- moves

int Sokoban::legalMoves(XMove* list, STONE) {
    int count = 0;
    for (int const target : m_position.targets()) list[count++] = {m_position.keeper, target};
    return count;
}

MoveCode Sokoban::play(XMove move, int) {
    m_pushedTo = m_position.moveTo(move.to);
    m_pBoard->m_cells[move.from].m_stone = STONE_FREE;
    m_pBoard->m_cells[move.to].m_stone = STONE_X;
    if (m_pushedTo != NO_CELL) m_pBoard->m_cells[m_pushedTo].m_stone = STONE_O;
    return m_position.isSolved() ? move_WIN : move_AGAIN;
}

void Sokoban::afterPermanentMove(XMoveH const& move) {
    if (XEngine::pMe->m_animate && !m_pBoard->m_isCarried && m_pushedTo != NO_CELL) slidePushedBox(move);
    if (XEngine::pMe->m_lastResult != move_WIN || !m_place) return;
    m_sets.offerSolution(*m_place, toSokobanNotation());
    m_sets.setCurrentLevel(levelAfter(*m_place, 1));
}

// One cell ahead of the keeper all the way; the painter holds it back until he has reached it.
void Sokoban::slidePushedBox(XMoveH const& move) {
    CELL& box = m_pBoard->m_cells[m_pushedTo];
    CELL const& ahead = m_pBoard->m_cells[move.from + m_pushedTo - move.to];
    box.setAnimation(anim_SLIDE);
    box.m_animationX = ahead.m_x;
    box.m_animationY = ahead.m_y;
}

std::wstring Sokoban::toSokobanNotation() const {
    XEngine const& engine = *XEngine::pMe;
    Level level = m_first;
    std::wstring steps;
    for (XMoveH const& move : std::span(engine.m_history).first(engine.m_moveNumber)) {
        steps += level.stepsTo(move.to);
        level.moveTo(move.to);
    }
    return steps;
}

// ----- sets and levels

Place Sokoban::levelAfter(Place place, int levels) const {
    int const count = m_sets.levelCount(place.set);
    return {place.set, (place.level + levels + count) % count};
}

// From the level that is seen: once it is solved, the current one is already the next.
void Sokoban::goToLevel(int command) {
    std::optional<Place> const from = m_place ? m_place : m_sets.current();
    if (!from) return;
    Place const first{from->set, 0};
    m_sets.selectSet(from->set);
    m_sets.setCurrentLevel(command == msg_FIRST  ? first
                           : command == msg_LAST ? levelAfter(first, -1)
                                                 : levelAfter(*from, command == msg_NEXT ? 1 : -1));
    beginCurrentLevel();
}

void Sokoban::selectSet(int set) {
    if (set == m_sets.currentSet()) return;
    m_sets.selectSet(set);
    beginCurrentLevel();
}

bool Sokoban::removeSet(int set) {
    bool const isInPlay = set == m_sets.currentSet();
    if (!m_sets.remove(set)) return false;
    m_place = m_sets.find(m_first);
    if (isInPlay) beginCurrentLevel();
    return true;
}

void Sokoban::beginCurrentLevel() {
    if (XEngine::pMe->m_pGame != this) return;
    beginWith(makeStart());
    if (MyEnv::pMe) MyEnv::pMe->repaint();
}

// ----- files and settings

void Sokoban::toFileInfo(GameRules& rules) const {
    if (!m_place) return;
    rules.m_blocks = m_place->set % SETS_IN_FILES;
    rules.m_blockVar = m_place->level;
}

// The numbers only tell equal levels apart, unless they are all that the file has.
bool Sokoban::fromFileInfo(GameRules const& rules, std::wstring const& gameSetup) {
    std::optional<Place> place = Place{rules.m_blocks, rules.m_blockVar};
    if (!gameSetup.empty()) {
        std::optional<Level> const level = Level::fromLine(gameSetup.substr(0, gameSetup.rfind(L',')));
        if (!level) return false;
        if (!m_sets.holds(*place, *level)) place = m_sets.find(*level);
        if (!place) return true;
    }
    if (!m_sets.has(*place)) return false;
    m_sets.selectSet(place->set);
    m_sets.setCurrentLevel(*place);
    return true;
}

std::wstring Sokoban::saveGameAttr() const {
    std::wstring lines;
    for (int set = m_sets.count() - 1; set >= 0; --set)
        lines += std::to_wstring(set) + L'=' + std::to_wstring(m_sets[set].currentLevel) + L'\n';
    return lines + L"group=" + std::to_wstring(m_sets.currentSet());
}

void Sokoban::loadGameAttr(std::wstring const& name, std::wstring const& value) {
    if (name == L"group")
        m_sets.selectSet(mylb::toInt(value));
    else if (int const set = mylb::toInt(name); name == std::to_wstring(set))
        m_sets.setCurrentLevel({set, mylb::toInt(value)});
}

// ----- the menu

MyMenuP* Sokoban::getGameMenu() {
    if (m_gameMenu.itemCount()) return &m_gameMenu;
    m_gameMenu.m_title = mylb::getMessage(msg_GAME_OPTIONS);
    m_gameMenu.addItem(msg_SOKOBAN_LEVEL_MNG);
    m_gameMenu.addItem(L"Level", &m_levelMenu);
    m_gameMenu.addItem(msg_SOLVE);
    m_gameMenu.addItem(msg_CANCEL);
    for (MSGCode const code : {msg_FIRST, msg_PREV, msg_NEXT, msg_LAST}) m_levelMenu.addItem(code);
    m_levelMenu.addBackAndCancel();
    return &m_gameMenu;
}

CommandAnswer Sokoban::onCommand(int code, MenuItem*) {
    XBase::me()->setMode(mode_PLAY);
    switch (code) {
    case msg_FIRST:
    case msg_PREV:
    case msg_NEXT:
    case msg_LAST: goToLevel(code); break;
    case msg_SOLVE: solve(); break;
    case msg_SOKOBAN_LEVEL_MNG:
        if (MyEnv::pMe) MyEnv::pMe->execute(L"sokobanManager");
        break;
    }
    return command_CLOSE;
}

void Sokoban::solve() {
    MyEnv* const env = MyEnv::pMe;
    if (!env || m_first.area() == 0) return;
    if (!m_place && m_unlisted.board != m_first.text())
        m_unlisted = {.board = m_first.text(), .solution = {}};
    SokobanItem const& level = m_place ? m_sets[*m_place] : m_unlisted;
    if (!level.solution.empty()) return env->message(inGroups(level.solution));
    if (auto const outcome = m_solver.outcomeOf(m_first); outcome && outcome != Solution::FOUND)
        return env->message(textFor(*outcome));

    nuvik::showNote(L"Looking for the shortest solution. Once it is found, \"Solve\" shows it.");
    int const setId = m_place ? m_sets[m_place->set].id : -1;
    std::wstring const title = m_place ? getStoneInfoText() + L": " : L"";
    m_solver.start(m_first, [this, setId, level, title](Solution const& solution) {
        if (std::optional<Place> const place = m_sets.find(setId, level))
            m_sets.offerSolution(*place, solution.steps);
        else if (m_unlisted.board == level.board)
            m_unlisted.solution = solution.steps;
        nuvik::showNote(title + textFor(solution.outcome));
    });
}
