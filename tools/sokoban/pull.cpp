#include "pull.h"

#include "base/random.h"

#include <array>
#include <bit>
#include <cstdint>
#include <unordered_map>

namespace sokoban {

namespace {

using Floor = uint64_t; // a bit for each cell of floor

Floor lowest(Floor cells) { return cells & -cells; }

struct Position {
    Floor boxes, reach; // where the keeper can walk
    int runs;
};

class Puller {
public:
    explicit Puller(Level const& room)
        : m_room(room) {
        std::vector<Floor> bits(room.area());
        for (int cell = 0; cell < room.area(); ++cell) {
            if (room.walls[cell]) continue;
            bits[cell] = Floor(1) << m_cells.size();
            m_cells.push_back(cell);
            m_floor |= bits[cell];
            if (room.goals[cell]) m_goals |= bits[cell];
        }
        for (int const cell : m_cells) {
            auto& next = m_next.emplace_back();
            for (Direction const direction : DIRECTIONS)
                if (int const to = room.next(cell, direction); to != NO_CELL) next[direction] = bits[to];
            m_around.push_back(next[UP] | next[RIGHT] | next[DOWN] | next[LEFT]);
        }
    }

    Pulled run() {
        for (Floor free = m_floor & ~m_goals; free; free &= free - 1) add(m_goals, lowest(free), 0);
        Position farthest{};
        for (size_t i = 0; i < m_queue.size(); ++i) {
            Position const position = m_queue[i];
            if (std::popcount(position.boxes & m_goals) <= 1 && position.runs > farthest.runs)
                farthest = position;
            for (Floor boxes = position.boxes; boxes; boxes &= boxes - 1)
                for (Direction const direction : DIRECTIONS) pull(position, lowest(boxes), direction);
        }
        return farthest.runs ? Pulled{levelOf(farthest), farthest.runs} : Pulled{};
    }

private:
    Floor next(Floor cell, Direction direction) const { return m_next[std::countr_zero(cell)][direction]; }

    void pull(Position const& from, Floor box, Direction direction) {
        for (Floor to = next(box, direction); to & from.reach; to = next(to, direction)) {
            Floor const keeper = next(to, direction) & from.reach;
            if (keeper) add(from.boxes ^ box ^ to, keeper, from.runs + 1);
        }
    }

    void add(Floor boxes, Floor keeper, int runs) {
        Floor& visited = m_visited[boxes];
        if (visited & keeper) return;
        Floor reach = 0;
        for (Floor open = keeper; open; open &= ~reach & ~boxes) {
            reach |= lowest(open);
            open |= m_around[std::countr_zero(open)];
        }
        visited |= reach;
        m_queue.push_back({boxes, reach, runs});
    }

    Level levelOf(Position const& position) const {
        Level level = m_room;
        std::vector<int> places;
        for (size_t i = 0; i < m_cells.size(); ++i) {
            level.boxes[m_cells[i]] = position.boxes >> i & 1;
            if (position.reach >> i & 1) places.push_back(m_cells[i]);
        }
        level.keeper = places[mylb::getMyRandValue(int(places.size()))];
        return level;
    }

    Level const& m_room;
    std::vector<int> m_cells; // by bit, as are the next two
    std::vector<std::array<Floor, 4>> m_next;
    std::vector<Floor> m_around;
    Floor m_floor = 0, m_goals = 0;
    std::unordered_map<Floor, Floor> m_visited; // by the boxes: where the keeper has been
    std::vector<Position> m_queue;
};

} // namespace

Pulled pullBoxes(Level const& room) { return Puller(room).run(); }

} // namespace sokoban
