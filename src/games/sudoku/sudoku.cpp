#include "games/sudoku/sudoku.h"

#include "base/logger.h"
#include "core/play/xbase.h"
#include "games/settings.h"

#include <algorithm>
#include <utility>

using namespace sudoku;

namespace {

enum Tool { NONE = -1, ENTER, SELECT };

constexpr int TOP_LEVEL = g_SUDOKU_LEVELS.size() - 1;

// What may be entered, also in the place of another digit.
Digits choices(Grid grid, int cell) {
    int const before = std::exchange(grid.digits[cell], 0);
    return grid.candidates(cell) & ~only(before);
}

std::wstring startOf(Puzzle const& puzzle) { return puzzle.givens.text() + puzzle.solution.text(); }

std::wstring sizeOf(Grid const& givens) {
    int const free = givens.freeCells();
    return L"Puzzle Size:" + std::to_wstring(CELLS - free) + L"\nFree Cells:" + std::to_wstring(free) +
           L"\n from " + std::to_wstring(CELLS);
}

void logSudokueStr(Grid const& grid, wchar_t const* title) {
    std::wstring text = grid.text();
    std::ranges::replace(text, L'0', L' ');
    mylb::Logger::me().println(title);
    for (int row = 0; row < SIDE; ++row) mylb::Logger::me().println(text.substr(row * SIDE, SIDE));
}

} // namespace

Sudoku::Sudoku()
    : PuzzleGame(settings::Sudoku) {
    m_readsFromTop = m_canGiveUp = m_allowOwnTarget = m_allowEnemyTarget = true;
    std::swap(m_notation, m_otherNotations[0]); // shown as the board is labelled

    std::vector<GameOption::Choice> levels;
    for (int i = 0; i < OFFERED_LEVELS; ++i) levels.push_back({MSGCode(msg_LEVEL_0 + i), i});
    auto const chooseLevel = [this](int level) {
        setGameLevel(level);
        XEngine::pMe->followOptions();
    };
    offer(
        msg_MENU_LEVEL, levels, [this] { return m_computerLevel; }, chooseLevel);

    auto const openTool = [](int tool) {
        if (MyEnv::pMe) MyEnv::pMe->execute(tool == ENTER ? ENTER_PUZZLE : SELECT_PUZZLE);
    };
    offer(
        msg_TOOLS, {{L"Enter puzzle", ENTER}, {L"Select puzzle", SELECT}}, [] { return NONE; }, openTool);
}

MyMenuP* Sudoku::getGameMenu() {
    MyMenuP* const menu = PuzzleGame::getGameMenu();
    MyMenuP& tools = *menu->getItemByCode(msg_TOOLS)->m_pSubmenu;
    tools.m_items[ENTER]->m_icon = L"yes.png";
    tools.m_items[SELECT]->m_icon = L"puzzle.png";
    return menu;
}

void Sudoku::setGameLevel(int level) { setLevel(std::min(level, TOP_LEVEL)); }

// ----- the start

std::wstring Sudoku::makeStart() {
    mylb::Logger::me().println(L"Sudoku generation started");
    note(L"I genereate puzzle, please wait...");
    int const removals = g_SUDOKU_LEVELS[std::clamp(m_computerLevel, 0, TOP_LEVEL)];
    Puzzle const puzzle = generatePuzzle(removals);
    mylb::Logger::me().println(L"Sudoku generation done");
    note(sizeOf(puzzle.givens));
    return startOf(puzzle);
}

void Sudoku::enterPuzzle(Puzzle const& puzzle) {
    logSudokueStr(puzzle.givens, L"Puzzle");
    logSudokueStr(puzzle.solution, L"Solution");
    XBase::me()->setGame(this);
    if (XBase::me()->m_pGame != this) return; // a server's game holds the board
    beginWith(startOf(puzzle));
    note(sizeOf(puzzle.givens));
    showChange();
}

bool Sudoku::readStart(std::wstring const& text) {
    if (text.size() != 2 * CELLS) return false;
    m_puzzle = {Grid::fromText(text), Grid::fromText(text.substr(CELLS))};
    return startOf(m_puzzle) == text;
}

void Sudoku::layOut() {
    m_grid = m_puzzle.givens;
    show(m_grid);
    m_pBoard->setStandingPrompt(mylb::getText(L"sudoku_pick_cell"));
}

void Sudoku::show(Grid const& grid) {
    for (CELL& cell : m_pBoard->cells()) {
        int const given = m_puzzle.givens.digits[cell.m_index], digit = grid.digits[cell.m_index];
        cell.m_stone = given ? STONE_X : digit ? STONE_O : STONE_FREE;
        cell.m_type = digit ? type_USER : type_STONE;
        cell.m_mark = given;
        cell.m_mark2 = given ? 0 : digit;
        cell.m_footerValue = 0;
    }
}

// ----- moves

int Sudoku::legalMoves(XMove* list, STONE) {
    int count = 0;
    for (int cell = 0; cell < CELLS; ++cell) {
        bool const isEntered = m_grid.digits[cell] != m_puzzle.givens.digits[cell];
        if (isEntered || m_grid.candidates(cell)) list[count++] = {-1, cell};
    }
    return count;
}

bool Sudoku::isValidFooterValue(CELL const* cell, int index) const {
    return choices(m_grid, cell->m_index) & only(index + 1);
}

void Sudoku::onFooterRowClick(int index) {
    CELL* const cell = m_pBoard->m_pSelectedTo;
    if (!cell) return;
    cell->m_footerValue = index + 1;
    if (doMove(cell, nullptr) == move_INVALID) m_pBoard->setPrompt(mylb::getText(L"sudoku_no_fit"), true);
    cell->m_footerValue = 0;
}

int Sudoku::chosenValue(XMove move) const { return m_pBoard->m_cells[move.to].m_footerValue; }

MoveCode Sudoku::play(XMove move, int digit) {
    bool const fits = digit >= 1 && digit <= SIDE && choices(m_grid, move.to) & only(digit);
    bool const clears = digit == 0 && m_grid.digits[move.to];
    if (!fits && !clears) return move_INVALID;
    m_grid.digits[move.to] = digit;
    show(m_grid);
    if (XBase::me()->m_mode == mode_NEW_GAME) XBase::me()->setMode(mode_PLAY); // "Next" after giving up
    return m_grid.freeCells() ? move_OK : move_WIN;
}

std::wstring Sudoku::moveText(std::wstring const& cell, int digit) const {
    return digit ? cell + L'=' + std::to_wstring(digit) : L"clear " + cell;
}

void Sudoku::giveUp() {
    if (m_puzzle.solution.freeCells()) {
        if (MyEnv::pMe)
            MyEnv::pMe->message(L"This is not my puzzle. I do not know the solution and cannot help you");
        return;
    }
    show(m_puzzle.solution);
    m_pBoard->clearSelection();
    m_pBoard->setPrompt(msg_CLICK_TO_START, false);
    XBase::me()->setMode(mode_NEW_GAME);
    showChange();
}
