#include "games/sokoban/level.h"

#include <algorithm>

namespace sokoban {

namespace {

constexpr wchar_t WALL = L'#', FLOOR = L' ', ROW_END = L'\n';
constexpr wchar_t FLOOR_IN_LINE = L'-', ROW_END_IN_LINE = L'|';

bool isGoal(wchar_t sign) { return sign == L'.' || sign == L'*' || sign == L'+'; }
bool isBox(wchar_t sign) { return sign == L'$' || sign == L'*'; }
bool isKeeper(wchar_t sign) { return sign == L'@' || sign == L'+'; }

wchar_t signOf(Level const& level, int cell) {
    bool const goal = level.goals[cell];
    if (level.walls[cell]) return WALL;
    if (level.boxes[cell]) return goal ? L'*' : L'$';
    if (level.keeper == cell) return goal ? L'+' : L'@';
    return goal ? L'.' : FLOOR;
}

std::vector<std::wstring_view> rowsOf(std::wstring_view text) {
    std::vector<std::wstring_view> rows;
    for (size_t start = 0; start < text.size();) {
        size_t const end = std::min(text.find(ROW_END, start), text.size());
        if (end > start) rows.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return rows;
}

size_t widthOf(std::vector<std::wstring_view> const& rows) {
    size_t width = 0;
    for (std::wstring_view const row : rows) width = std::max(width, row.size());
    return width;
}

} // namespace

wchar_t const* Level::faultOf(std::wstring_view text) {
    std::vector<std::wstring_view> const rows = rowsOf(text);
    size_t const width = widthOf(rows);
    if (rows.size() > MAX_SIDE || width > MAX_SIDE || rows.size() * width > MAX_AREA)
        return L"sokoban_too_large";
    if (std::ranges::count_if(text, isKeeper) != 1) return L"sokoban_one_keeper";
    if (std::ranges::none_of(text, isGoal)) return L"sokoban_no_goal";
    return nullptr;
}

std::optional<Level> Level::fromText(std::wstring_view text) {
    if (faultOf(text)) return {};
    std::vector<std::wstring_view> const rows = rowsOf(text);
    Level level;
    level.rows = int(rows.size());
    level.cols = int(widthOf(rows));
    for (int row = 0; row < level.rows; ++row) {
        int cell = row * level.cols;
        for (wchar_t const sign : rows[row]) {
            level.walls[cell] = sign == WALL;
            level.goals[cell] = isGoal(sign);
            level.boxes[cell] = isBox(sign);
            if (isKeeper(sign)) level.keeper = cell;
            ++cell;
        }
    }
    return level;
}

std::wstring Level::text() const {
    std::wstring text;
    for (int cell = 0; cell < area(); ++cell) {
        text += signOf(*this, cell);
        if (cell % cols == cols - 1) text += ROW_END;
    }
    return text;
}

std::optional<Level> Level::fromLine(std::wstring line) {
    std::ranges::replace(line, ROW_END_IN_LINE, ROW_END);
    return fromText(line);
}

std::wstring Level::line() const {
    std::wstring line = text();
    if (!line.empty()) line.pop_back();
    std::ranges::replace(line, ROW_END, ROW_END_IN_LINE);
    std::ranges::replace(line, FLOOR, FLOOR_IN_LINE);
    return line;
}

int Level::next(int cell, Direction direction) const {
    int const row = cell / cols + (direction == DOWN) - (direction == UP);
    int const col = cell % cols + (direction == RIGHT) - (direction == LEFT);
    if (row < 0 || row >= rows || col < 0 || col >= cols) return NO_CELL;
    return walls[row * cols + col] ? NO_CELL : row * cols + col;
}

Direction Level::direction(int from, int to) const {
    if (from / cols == to / cols) return from < to ? RIGHT : LEFT;
    return from < to ? DOWN : UP;
}

Cells Level::inside() const {
    Cells inside;
    for (std::vector open{keeper}; !open.empty();) {
        int const cell = open.back();
        open.pop_back();
        if (cell == NO_CELL || inside[cell]) continue;
        inside.set(cell);
        for (Direction const direction : DIRECTIONS) open.push_back(next(cell, direction));
    }
    return inside;
}

std::vector<int> Level::targets() const {
    std::vector<int> targets;
    if (keeper == NO_CELL) return targets;
    auto const isFree = [this](int cell) { return cell != NO_CELL && !boxes[cell]; };
    for (Direction const direction : DIRECTIONS) {
        int cell = next(keeper, direction);
        for (; isFree(cell); cell = next(cell, direction)) targets.push_back(cell);
        if (cell != NO_CELL && isFree(next(cell, direction))) targets.push_back(cell);
    }
    return targets;
}

int Level::moveTo(int target) {
    int const pushedTo = boxes[target] ? next(target, direction(keeper, target)) : NO_CELL;
    if (pushedTo != NO_CELL) boxes.reset(target).set(pushedTo);
    keeper = target;
    return pushedTo;
}

std::wstring Level::stepsTo(int target) const {
    Direction const way = direction(keeper, target);
    std::wstring steps;
    for (int cell = next(keeper, way); cell != target; cell = next(cell, way)) steps += WALK_LETTERS[way];
    return steps + (boxes[target] ? PUSH_LETTERS : WALK_LETTERS)[way];
}

bool Level::isSolvedBy(std::wstring_view steps) const {
    Level level = *this;
    for (wchar_t const letter : steps) {
        std::vector<int> const targets = level.targets();
        auto const isMeant = [&](int target) { return level.stepsTo(target) == std::wstring(1, letter); };
        auto const target = std::ranges::find_if(targets, isMeant);
        if (target == targets.end()) return false;
        level.moveTo(*target);
    }
    return level.isSolved();
}

} // namespace sokoban
