#include "games/puzzles/mine.h"

#include "base/random.h"
#include "games/settings.h"

#include <algorithm>

struct Mine::Hexagon {
    int side;
    wchar_t const* icon;
    int bit; // of the sub-code
};

namespace {

constexpr Mine::Hexagon HEXAGONS[] = {{5, L"hex.png", 2}, {6, L"hex1.png", 4}, {7, L"hex2.png", 8}};

struct Level {
    int cellsPerMine;
    wchar_t const* icon;
    int bit;
};
constexpr Level LEVELS[] = {
    {10, L"baby.png", 0x40}, {8, L"beginner.png", 0x80}, {6, L"boy.png", 0x100}, {5, L"expert.png", 0x200}};

constexpr int HEXAGON_BITS = 0xe, LEVEL_BITS = 0x3c0;
constexpr int MINE_TAG = 10;
enum Action { OPEN, FLAG, UNFLAG };

bool hasMine(CELL const* cell) { return cell && cell->m_tag == MINE_TAG; }
bool hasFlag(CELL const& cell) { return cell.m_type == type_FLAG; }
bool isOpened(CELL const& cell) { return cell.m_available == available_NO; }
int countMines(CELL const& cell) { return std::ranges::count_if(cell.m_neighbours, hasMine); }

void put(CELL& cell, STONE stone, STONE_TYPE type = type_STONE) {
    cell.m_stone = stone;
    cell.m_type = type;
}

} // namespace

Mine::Mine()
    : PuzzleGame(settings::Mine)
    , m_rectangle{m_rows, m_cols} {
    m_pieceType = type_MINE;
    m_allowEnemyTarget = true;
    m_showHexNames = false;

    std::vector<GameOption::Choice> hexagons, levels;
    for (Hexagon const& hexagon : HEXAGONS) hexagons.push_back({msg_HEX_X, hexagon.bit});
    for (int code = msg_LEVEL_0; Level const& level : LEVELS) levels.push_back({MSGCode(code++), level.bit});
    offerRule(msg_NONE, HEXAGON_BITS, hexagons);
    offerSizes(msg_RECTANGLE);
    offerRule(msg_MENU_LEVEL, LEVEL_BITS, levels);
}

// ----- board and level

MyMenuP* Mine::getGameMenu() {
    MyMenuP* const menu = PuzzleGame::getGameMenu();
    for (int i = 0; Hexagon const& hexagon : HEXAGONS) {
        MenuItem& item = *menu->m_items[i++];
        item.m_label = mylb::fillMessage(msg_HEX_X, std::to_wstring(hexagon.side));
        item.m_icon = hexagon.icon;
    }
    menu->getItemByCode(msg_RECTANGLE)->m_checked = !(chosenSubCode() & HEXAGON_BITS);
    MyMenuP& levels = *menu->getItemByCode(msg_MENU_LEVEL)->m_pSubmenu;
    for (int i = 0; Level const& level : LEVELS) levels.m_items[i++]->m_icon = level.icon;
    return menu;
}

void Mine::onNewRectSize(int, int) {
    int const chosen = chosenSubCode() & LEVEL_BITS;
    setHexagon(nullptr);
    setChosenSubCode(chosen);
}

int Mine::getSubCode() const { return (m_pHexagon ? m_pHexagon->bit : 0) | LEVELS[m_level].bit; }

void Mine::setSubCode(int code) {
    auto const isSet = [&](auto const& row) { return code & row.bit; };
    Hexagon const* const hexagon = std::ranges::find_if(HEXAGONS, isSet);
    setHexagon(hexagon == std::end(HEXAGONS) ? nullptr : hexagon);
    if (Level const* const level = std::ranges::find_if(LEVELS, isSet); level != std::end(LEVELS))
        m_level = level - LEVELS;
}

void Mine::setHexagon(Hexagon const* hexagon) {
    if (hexagon == m_pHexagon) return;
    if (!m_pHexagon) m_rectangle = {m_rows, m_cols};
    m_pHexagon = hexagon;
    m_rows = hexagon ? 0 : m_rectangle.rows;
    m_cols = hexagon ? 0 : m_rectangle.cols;
    m_boardShape = hexagon ? hexagon->side : 0;
    m_boardShapeParam = hexagon ? 2 * hexagon->side - 1 : 0;
    m_dimension = hexagon ? 6 : 8;
    m_boardKind = hexagon ? field_HEXAGONS : field_CELLS;
    m_notation = hexagon ? notation_DEFAULT : notation_AN;
}

int Mine::cellCount() const {
    return m_pHexagon ? 3 * m_boardShape * (m_boardShape - 1) + 1 : m_rows * m_cols;
}
int Mine::mineCount() const { return cellCount() / LEVELS[m_level].cellsPerMine; }

// ----- the start

std::wstring Mine::makeStart() {
    std::vector<wchar_t const*> cells(cellCount(), L"aa");
    std::fill_n(cells.begin(), mineCount(), L"ka");
    mylb::shuffle(cells);
    std::wstring field;
    for (wchar_t const* letters : cells) field += letters;
    return field;
}

bool Mine::readStart(std::wstring const& field) {
    if (std::ssize(field) != 2 * cellCount()) return false;
    for (size_t i = 0; i < field.size(); ++i)
        if (field[i] != L'a' && (field[i] != L'k' || i % 2)) return false;
    return std::ranges::count(field, L'k') == mineCount();
}

void Mine::layOut() {
    for (CELL& cell : m_pBoard->cells()) cell.m_tag = start()[2 * cell.m_index] - L'a';
    m_pBoard->setStandingPrompt(mylb::getText(L"mine_open_or_flag"));
}

// ----- moves

int Mine::legalMoves(XMove* list, STONE) {
    int count = 0;
    for (CELL const& cell : m_pBoard->cells())
        if (!isOpened(cell)) list[count++] = {-1, cell.m_index};
    return count;
}

// A typed move opens, whatever the last click was.
int Mine::chosenValue(XMove move) const {
    BaseBoard const& board = *m_pBoard;
    if (hasFlag(board.m_cells[move.to])) return UNFLAG;
    bool const isClicked = board.m_pSelectedTo == board.cell(move.to);
    return isClicked && (board.m_rightClick || board.m_clickDuration >= BaseBoard::LONG_CLICK) ? FLAG : OPEN;
}

MoveCode Mine::play(XMove move, int action) {
    CELL& cell = m_pBoard->m_cells[move.to];
    if (hasFlag(cell)) {
        put(cell, STONE_FREE);
    } else if (action == FLAG) {
        put(cell, STONE_O, type_FLAG);
    } else if (hasMine(&cell)) {
        explode(cell);
        return move_LOSE;
    } else {
        open(cell);
    }
    auto const isRight = [](CELL const& any) { return hasFlag(any) == hasMine(&any); };
    if (std::ranges::all_of(m_pBoard->cells(), isRight)) return move_WIN;
    auto const isSettled = [](CELL const& any) { return isOpened(any) || hasMine(&any); };
    bool const onlyFlags = std::ranges::all_of(m_pBoard->cells(), isSettled);
    m_pBoard->setStandingPrompt(mylb::getText(onlyFlags ? L"mine_flags_left" : L"mine_open_or_flag"));
    return move_AGAIN;
}

std::wstring Mine::moveText(std::wstring const& cell, int action) const {
    return action == FLAG ? L"flag " + cell : action == UNFLAG ? L"unflag " + cell : cell;
}

// A cell without a mine nearby opens its neighbours, too. Only on the region's border a flag stays.
void Mine::open(CELL& cell) {
    put(cell, STONE_FREE);
    cell.m_available = available_NO;
    cell.m_mark = countMines(cell);
    if (cell.m_mark) return;
    for (CELL* const next : cell.m_neighbours)
        if (next && !isOpened(*next) && !(hasFlag(*next) && countMines(*next))) open(*next);
}

// All mines show, and the one that was hit is the only one on an opened cell.
void Mine::explode(CELL& hit) {
    hit.m_available = available_NO;
    for (CELL& cell : m_pBoard->cells())
        if (hasMine(&cell)) put(cell, STONE_X, type_MINE);
}
