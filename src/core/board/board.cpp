#include "core/board/board.h"

#include "base/text.h"
#include "core/game/basegame.h"
#include "core/sets/cellsteps.h"

#include <algorithm>
#include <cassert>

namespace {

using namespace nuvik;

// By direction, in slot order.
constexpr CellStep STRAIGHT[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};
constexpr CellStep DIAGONAL[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};

CellStep const* stepsOf(DimensionType type) {
    return type == dimension_STRAIGHT ? STRAIGHT : type == dimension_DIAGONAL ? DIAGONAL : CELL_STEPS;
}

} // namespace

BaseBoard::BaseBoard() {
    pMe = this;
    m_players[STONE_O].kind = player_COMPUTER;
}

BaseBoard::~BaseBoard() {
    if (pMe == this) pMe = nullptr;
}

// ----- building

void BaseBoard::initBoard() {
    BaseGame& game = *m_pGame;
    m_defaultPrompt.clear();
    m_footerRect = {};
    m_setupState = setup_OFF;
    m_stackDepth = 0;
    m_pressX = m_pressY = -1;
    CELL::m_dimension = game.m_dimension;

    bool const sameShape = m_cellCount > 0 && m_rows == game.m_rows && m_cols == game.m_cols &&
                           m_dimension == game.m_dimension && m_dimensionType == game.m_dimensionType &&
                           m_boardKind == game.m_boardKind && m_boardShape == game.m_boardShape &&
                           m_boardShapeParam == game.m_boardShapeParam;
    if (!sameShape) {
        m_rows = game.m_rows;
        m_cols = game.m_cols;
        m_dimension = game.m_dimension;
        m_boardKind = game.m_boardKind;
        m_boardShape = game.m_boardShape;
        m_boardShapeParam = game.m_boardShapeParam;
        setDimensionType(game.m_dimensionType);
        m_cells.fill({});
        m_cellCount = 0;
        std::fill_n(&m_cellIndex[0][0], 30 * 30, -1);
        if (m_dimension == 6)
            buildHexagons();
        else
            buildSquares();
    }
    m_readsFromTop = game.m_readsFromTop;
    m_standsUpright = game.m_standsUpright;
    findCellLocation(m_layout);
    reset();

    game.m_iTotalCells = m_cellCount;
    game.calculateCorners();
    game.onBoardSetup();
}

CELL& BaseBoard::createCell() {
    assert(m_cellCount < MAX_CELLS);
    CELL& cell = m_cells[m_cellCount] = {};
    cell.m_index = m_cellCount++;
    return cell;
}

bool BaseBoard::createClosedCell(int index, int direction) {
    CELL& cell = m_cells[index];
    if (cell.m_neighbours[direction]) return false;
    CellStep const step = (m_dimension == 6 ? HEXAGON_STEPS : stepsOf(m_dimensionType))[direction];
    CELL* other = isCell(cell.m_layoutCol + step.col, cell.m_layoutRow + step.row);
    if (!other) {
        other = &createCell();
        other->m_layoutCol = cell.m_layoutCol + step.col;
        other->m_layoutRow = cell.m_layoutRow + step.row;
    }
    cell.m_neighbours[direction] = other;
    other->m_neighbours[relatedIndex(direction)] = &cell;
    return true;
}

int BaseBoard::createAllClosedCells(int index) {
    int count = 0;
    for (int d = 0; d < (m_dimension == 6 ? 6 : m_directionCount); ++d) count += createClosedCell(index, d);
    return count;
}

void BaseBoard::buildSquares() {
    assert(m_rows <= 30 && m_cols <= 30 && m_rows * m_cols <= MAX_CELLS);
    for (int i = 0; i < m_rows * m_cols; ++i) {
        CELL& cell = createCell();
        cell.m_row = cell.m_layoutRow = i / m_cols;
        cell.m_col = cell.m_layoutCol = i % m_cols;
        m_cellIndex[cell.m_row][cell.m_col] = i;
    }
    CellStep const* const steps = stepsOf(m_dimensionType);
    for (CELL& cell : cells()) {
        for (int d = 0; d < m_directionCount; ++d)
            cell.m_neighbours[d] = cellAt(cell.m_row + steps[d].row, cell.m_col + steps[d].col);
        int n = 0;
        for (CellStep const& step : KNIGHT_STEPS)
            if (CELL* const other = cellAt(cell.m_row + step.row, cell.m_col + step.col))
                cell.m_knightCells[n++] = other;
    }
}

// With rows and columns a rhombus, each row half a cell to the right of the one above. Else a hexagon, whose
// rows grow from m_boardShape to m_boardShapeParam cells and shrink again.
void BaseBoard::buildHexagons() {
    auto const addRow = [&](int row, int length, int layoutRow, int layoutCol) {
        for (int i = 0; i < length; ++i) {
            CELL& cell = createCell();
            cell.m_row = row;
            cell.m_col = i;
            cell.m_layoutRow = layoutRow;
            cell.m_layoutCol = layoutCol + 2 * i;
            m_cellIndex[row][i] = cell.m_index;
        }
    };
    if (m_rows && m_cols) {
        for (int row = 0; row < m_rows; ++row) addRow(row, m_cols, row, row);
    } else {
        int const growth = std::max(0, m_boardShapeParam - m_boardShape);
        for (int row = 0; row <= 2 * growth; ++row) {
            int const added = growth - std::abs(row - growth);
            addRow(row, m_boardShape + added, row - growth / 2, -m_boardShape - added);
        }
    }
    for (CELL& cell : cells())
        for (int d = 0; d < 6; ++d)
            cell.m_neighbours[d] =
                isCell(cell.m_layoutCol + HEXAGON_STEPS[d].col, cell.m_layoutRow + HEXAGON_STEPS[d].row);
}

void BaseBoard::setDimensionType(DimensionType type) {
    m_dimensionType = type;
    m_directionCount = type == dimension_STRAIGHT || type == dimension_DIAGONAL ? 4 : 8;
}

// ----- cells

int BaseBoard::indexAt(int row, int col) const {
    return row >= 0 && row < 30 && col >= 0 && col < 30 ? m_cellIndex[row][col] : -1;
}

std::span<CELL const> BaseBoard::row(int row) const {
    auto const found = std::ranges::equal_range(cells(), row, {}, &CELL::m_row);
    return {found.begin(), found.end()};
}

CELL* BaseBoard::isCell(int col, int row) {
    for (CELL& cell : cells())
        if (cell.m_layoutRow == row && cell.m_layoutCol == col) return &cell;
    return nullptr;
}

void BaseBoard::reset() {
    for (CELL& cell : cells()) cell.clear();
    m_animationRunning = false;
    m_pSelectedFrom = m_pSelectedTo = nullptr;
    m_highlightFrom = m_highlightTo = -1;
    calculateTotals();
}

void BaseBoard::setBoardTo(STONE stone) {
    for (CELL& cell : cells()) {
        if (cell.m_stone != STONE_OFF_BOARD) cell.m_stone = stone;
        cell.m_towerBelow = cell.m_towerColours = cell.m_towerKings = 0;
    }
    calculateTotals();
}

int BaseBoard::relatedIndex(int direction) const {
    if (m_dimension == 6) return (direction + 3) % 6;
    return m_dimensionType == dimension_ALL ? direction ^ 1 : (direction + 2) % 4;
}

void BaseBoard::setGroupTo(int group) {
    for (CELL& cell : cells()) cell.m_group = group;
}

void BaseBoard::setTagTo(int tag) {
    for (CELL& cell : cells()) cell.m_tag = tag;
}

int BaseBoard::calculateTotals() {
    std::ranges::fill(m_totals, 0);
    for (CELL const& cell : cells()) ++m_totals[cell.m_stone];
    return m_totals[STONE_X] + m_totals[STONE_O];
}

void BaseBoard::refresh() {
    for (CELL& cell : cells()) {
        if (cell.isVanishing()) continue;
        cell.m_shownStone = cell.m_stone;
        cell.m_shownType = cell.m_type;
    }
    calculateTotals();
}

bool BaseBoard::isRefresh() const {
    return std::ranges::any_of(cells(), [](CELL const& cell) {
        return !cell.isVanishing() && (cell.m_shownStone != cell.m_stone || cell.m_shownType != cell.m_type);
    });
}

bool BaseBoard::checkMe() const {
    return std::ranges::none_of(
        cells(), [](CELL const& cell) { return std::ranges::count(cell.m_neighbours, &cell) > 0; });
}

bool BaseBoard::checkForQueenMove(CELL const* from, CELL const* to) const {
    for (int d = 0; d < m_dimension; ++d)
        for (CELL const* cell = from->m_neighbours[d]; cell; cell = cell->m_neighbours[d]) {
            if (cell == to) return true;
            if (!cell->isFree()) break;
        }
    return false;
}

// ----- blocked cells

namespace {

// A letter stands for a cell and its mirror images.
bool blockSquare(BaseBoard& board, char letter) {
    int const rows = board.m_rows, cols = board.m_cols;
    struct {
        char letter;
        int row, col;
    } const places[] = {
        {'1', rows / 2, 0}, {'2', rows / 2, 1}, {'3', rows / 2, 2},
        {'4', 0, cols / 2}, {'5', 1, cols / 2}, {'6', 2, cols / 2},
        {'a', 1, 0},        {'b', 2, 0},        {'c', 2, 1},
        {'d', 0, 1},        {'e', 0, 2},        {'f', 1, 2},
        {'g', 1, 1},        {'h', 2, 2},        {'x', rows / 2, rows / 2},
    };
    auto const* const place = std::ranges::find(places, letter, [](auto const& p) { return p.letter; });
    if (place == std::end(places)) return false;
    for (int row : {place->row, rows - 1 - place->row})
        for (int col : {place->col, cols - 1 - place->col})
            if (CELL* const cell = board.cellAt(row, col)) cell->m_stone = STONE_BLOCKED;
    return true;
}

// "a", "b", "c" choose a line through the middle; a digit blocks the two cells so far from it.
void blockHexagon(BaseBoard& board, char const* text) {
    int axis = 0, distance = 0;
    for (; *text; ++text) {
        if (*text >= 'a' && *text <= 'c') {
            axis = *text - 'a';
            continue;
        }
        if (*text >= '0' && *text <= '4') distance = *text - '0';
        for (int direction : {axis, axis + 3}) {
            CELL* cell = board.cell(board.m_cellCount / 2);
            for (int i = 0; i < distance && cell; ++i) cell = cell->m_neighbours[direction];
            if (cell) cell->m_stone = STONE_BLOCKED;
        }
    }
}

} // namespace

bool BaseBoard::setBlockConfiguration(char const* text) {
    if (m_dimension == 6) {
        blockHexagon(*this, text);
        return false;
    }
    for (; *text; ++text)
        if (!blockSquare(*this, *text)) return false;
    return true;
}

// ----- marks

void BaseBoard::setAvailable(TypeAvailable mark, bool force) {
    for (CELL& cell : cells())
        if (force || cell.m_available != available_NEVER) cell.m_available = mark;
}

void BaseBoard::setAvailable(TypeAvailable mark, STONE stone, bool force) {
    for (CELL& cell : cells())
        if (cell.m_stone == stone && (force || cell.m_available != available_NEVER)) cell.m_available = mark;
}

void BaseBoard::selectClosedCell(CELL& from, Reach kind, TypeAvailable mark) {
    if (kind == reach_KNIGHT) {
        for (CELL* cell : from.m_knightCells)
            if (cell && cell->isFree()) cell->m_available = mark;
        return;
    }
    bool const allDirections = m_dimensionType == dimension_ALL;
    for (int d = 0; d < (allDirections ? m_dimension : m_directionCount); ++d) {
        bool const oneStep = allDirections && kind == (d % 2 ? reach_ODD_STEPS : reach_EVEN_STEPS);
        for (CELL* cell = from.m_neighbours[d]; cell && cell->isFree(); cell = cell->m_neighbours[d]) {
            cell->m_available = mark;
            if (oneStep) break;
        }
    }
}

// ----- change stack

int BaseBoard::toStack(CELL const* cell) {
    assert(m_stackDepth < int(m_changeStack.size()));
    m_changeStack[m_stackDepth] = {cell->m_stone, cell->m_available, cell->m_type, cell->m_index};
    return ++m_stackDepth;
}

void BaseBoard::fromStack() {
    Change const& change = m_changeStack[--m_stackDepth];
    CELL& cell = m_cells[change.index];
    cell.m_stone = change.stone;
    cell.m_available = change.available;
    cell.m_type = change.type;
}

void BaseBoard::fromStack(int depth) {
    while (m_stackDepth > depth) fromStack();
}

// ----- players

std::wstring BoardPlayer::name(std::wstring const& manDefault, std::wstring const& computerDefault) const {
    if (kind != player_MAN) {
        if (!computerName.empty()) return computerName;
        return computerDefault.empty() ? L"Computer" : computerDefault;
    }
    if (!humanName.empty() && mylb::cmpi(humanName, L"Computer") != 0) return humanName;
    return manDefault.empty() ? L"Man" : manDefault;
}

static bool hasPlayerNames(BaseGame const* game) { return game && game->hasPlayerNames(); }

std::wstring& BaseBoard::humanName(STONE side) {
    return hasPlayerNames(m_pGame) ? m_pGame->m_playerNames[side] : m_players[side].humanName;
}

std::wstring BaseBoard::getPlayerName(STONE side, std::wstring const& manDefault,
                                      std::wstring const& computerDefault) const {
    if (m_players[side].kind != player_MAN || !hasPlayerNames(m_pGame))
        return m_players[side].name(manDefault, computerDefault);
    std::wstring const& name = m_pGame->m_playerNames[side];
    return name.empty() ? BoardPlayer().name(manDefault) : name;
}
