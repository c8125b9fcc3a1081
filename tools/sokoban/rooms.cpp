#include "rooms.h"

#include "base/random.h"

#include <algorithm>
#include <utility>

namespace sokoban {

namespace {

int between(int low, int high) { return low + mylb::getMyRandValue(high - low + 1); }

struct Spot {
    int row, col;
};

// Solid rock, with a rim that is never dug.
Level rock(int rows, int cols) {
    Level room;
    room.rows = rows + 2;
    room.cols = cols + 2;
    for (int cell = 0; cell < room.area(); ++cell) room.walls.set(cell);
    return room;
}

void dig(Level& room, Spot a, Spot b) {
    for (int row = std::min(a.row, b.row); row <= std::max(a.row, b.row); ++row)
        for (int col = std::min(a.col, b.col); col <= std::max(a.col, b.col); ++col)
            room.walls.reset(row * room.cols + col);
}

// Somewhere between the two columns; returns one of its cells.
Spot digChamber(Level& room, int smallest, int largest, int left, int right) {
    int const rows = between(smallest, largest), cols = between(smallest, largest);
    Spot const corner{between(1, room.rows - 1 - rows), between(left, right + 1 - cols)};
    dig(room, corner, {corner.row + rows - 1, corner.col + cols - 1});
    return {corner.row + between(0, rows - 1), corner.col + between(0, cols - 1)};
}

Spot digChamber(Level& room, int smallest, int largest) {
    return digChamber(room, smallest, largest, 1, room.cols - 2);
}

void digPassage(Level& room, Spot from, Spot to) {
    Spot const bend = between(0, 1) ? Spot{from.row, to.col} : Spot{to.row, from.col};
    dig(room, from, bend);
    dig(room, bend, to);
}

std::vector<int> floorOf(Level const& room) {
    std::vector<int> floor;
    for (int cell = 0; cell < room.area(); ++cell)
        if (!room.walls[cell]) floor.push_back(cell);
    return floor;
}

int anyFloor(Level const& room) {
    std::vector<int> const floor = floorOf(room);
    return floor[between(0, int(floor.size()) - 1)];
}

int exitsOf(Level const& room, int cell) {
    return int(std::ranges::count_if(DIRECTIONS, [&](Direction d) { return room.next(cell, d) != NO_CELL; }));
}

// Free-standing ones, as far as there is room.
void addPillars(Level& room, int count) {
    std::vector<int> floor = floorOf(room);
    mylb::shuffle(floor);
    for (int const cell : floor)
        if (exitsOf(room, cell) == 4 && count-- > 0) room.walls.set(cell);
}

int mirrorOf(Level const& room, int cell) { return cell + room.cols - 1 - 2 * (cell % room.cols); }

void fillDeadEnds(Level& room) {
    for (Cells before; before != room.walls;) {
        before = room.walls;
        for (int const cell : floorOf(room))
            if (exitsOf(room, cell) < 2) room.walls.set(cell);
    }
}

// Drafts rooms until one is in one piece and has so many cells of floor.
template<class Draft>
Level firstFit(size_t least, size_t most, Draft draft) {
    for (;;) {
        Level room = draft();
        fillDeadEnds(room);
        std::vector<int> const floor = floorOf(room);
        if (floor.size() < least || floor.size() > most) continue;
        room.keeper = floor.front();
        if (room.inside().count() == floor.size()) return room;
    }
}

} // namespace

Level cupboard() {
    return firstFit(14, 21, [] {
        Level room = rock(5, 6);
        for (int i = 0; i < 4; ++i) digChamber(room, 2, 3);
        addPillars(room, between(0, 1));
        return room;
    });
}

Level corridors() {
    return firstFit(32, 42, [] {
        Level room = rock(7, 11);
        Spot const spots[] = {digChamber(room, 2, 3, 1, 4), digChamber(room, 2, 3, 4, 8),
                              digChamber(room, 2, 3, 8, 11)};
        for (int i = 0; i < 3; ++i) digPassage(room, spots[i], spots[(i + 1) % 3]);
        return room;
    });
}

Level longCorridors() {
    return firstFit(50, MAX_FLOOR, [] {
        constexpr int CHAMBER = 3, DISTANCE = 6;
        Level room = rock(5, MAX_SIDE - 2);
        Spot last = digChamber(room, CHAMBER, CHAMBER, 1, CHAMBER);
        for (int left = 1 + DISTANCE; left < room.cols - CHAMBER; left += DISTANCE) {
            Spot const spot = digChamber(room, CHAMBER, CHAMBER, left, left + CHAMBER - 1);
            digPassage(room, std::exchange(last, spot), spot);
        }
        return room;
    });
}

Level pillars() {
    return firstFit(28, 38, [] {
        Level room = rock(7, 8);
        for (int i = 0; i < 3; ++i) digChamber(room, 4, 6);
        addPillars(room, between(4, 7));
        return room;
    });
}

Level colonnade() {
    return firstFit(48, MAX_FLOOR, [] {
        Level room = rock(5, 18);
        for (int left = 1; left + 4 < room.cols; left += 2) digChamber(room, 3, 4, left, left + 3);
        addPillars(room, MAX_FLOOR);
        return room;
    });
}

Level mirrored() {
    return firstFit(28, 40, [] {
        Level room = rock(7, 9);
        for (int i = 0; i < 4; ++i) digChamber(room, 2, 4, 1, room.cols / 2 + 1);
        for (int const cell : floorOf(room)) room.walls.reset(mirrorOf(room, cell));
        for (int i = between(1, 3); i > 0; --i) {
            int const cell = anyFloor(room);
            room.walls.set(cell).set(mirrorOf(room, cell));
        }
        return room;
    });
}

Level halls() {
    return firstFit(33, 41, [] {
        Level room = rock(7, 9);
        int const wall = between(4, 6);
        Spot const west = digChamber(room, 3, 3, 1, wall - 1), east = digChamber(room, 3, 3, wall + 1, 9);
        digPassage(room, west, east);
        for (int i = 0; i < 4; ++i) digChamber(room, 2, 3);
        addPillars(room, between(1, 3));
        return room;
    });
}

Cells scatteredGoals(Level const& room, int count) {
    Cells goals;
    while (int(goals.count()) < count) goals.set(anyFloor(room));
    return goals;
}

Cells goalsSideBySide(Level const& room, int count) {
    Cells goals = scatteredGoals(room, 1);
    while (int(goals.count()) < count) {
        int const cell = anyFloor(room), beside = room.next(cell, DIRECTIONS[between(0, 3)]);
        if (beside != NO_CELL && goals[beside]) goals.set(cell);
    }
    return goals;
}

Cells mirroredGoals(Level const& room, int count) {
    Cells goals;
    while (int(goals.count()) != count) {
        if (int(goals.count()) > count) goals.reset();
        int const cell = anyFloor(room);
        goals.set(cell).set(mirrorOf(room, cell));
    }
    return goals;
}

Level trimmed(Level const& level) {
    Cells seen; // the floor and what touches it
    Spot first{level.rows, level.cols}, last{0, 0};
    for (int const cell : floorOf(level)) {
        for (int const middle : {cell - level.cols, cell, cell + level.cols})
            seen.set(middle - 1).set(middle).set(middle + 1);
        first = {std::min(first.row, cell / level.cols - 1), std::min(first.col, cell % level.cols - 1)};
        last = {std::max(last.row, cell / level.cols + 1), std::max(last.col, cell % level.cols + 1)};
    }

    // Rock that can be reached from the rim is taken away; what the warehouse encloses stays.
    Level outdoors = level;
    outdoors.walls = seen;
    Cells outside;
    for (int cell = 0; cell < level.area(); ++cell) {
        int const row = cell / level.cols, col = cell % level.cols;
        if (seen[cell] || (row % (level.rows - 1) != 0 && col % (level.cols - 1) != 0)) continue;
        outdoors.keeper = cell;
        outside |= outdoors.inside();
    }
    Level bare = level;
    bare.walls &= ~outside;

    std::wstring const whole = bare.text();
    std::wstring text;
    for (int row = first.row; row <= last.row; ++row)
        text += whole.substr(row * (level.cols + 1) + first.col, last.col - first.col + 1) + L'\n';
    return *Level::fromText(text);
}

} // namespace sokoban
