#include "games/sokoban/solver.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <deque>

namespace sokoban {

namespace {

constexpr int WORD_BITS = 64;
using Words = std::array<uint64_t, MAX_AREA / WORD_BITS>; // a bit for each cell

constexpr uint64_t bit(int cell) { return uint64_t(1) << cell % WORD_BITS; }

Words wordsOf(Cells const& cells) {
    Words words{};
    for (int cell = 0; cell < MAX_AREA; ++cell)
        if (cells[cell]) words[cell / WORD_BITS] |= bit(cell);
    return words;
}

// The cells from which a box, alone in the warehouse, could be pushed to a goal.
Cells liveCells(Level const& level) {
    Cells live;
    std::vector<int> open;
    for (int cell = 0; cell < level.area(); ++cell)
        if (level.goals[cell]) open.push_back(cell);
    while (!open.empty()) {
        int const cell = open.back();
        open.pop_back();
        if (live[cell]) continue;
        live.set(cell);
        for (Direction const direction : DIRECTIONS) {
            int const before = level.next(cell, direction);
            if (before != NO_CELL && level.next(before, direction) != NO_CELL) open.push_back(before);
        }
    }
    return live;
}

// Every placing of the boxes that was met, once and by its number, with the cells on which the keeper has
// stood in it. Most steps are walks, and those need no look-up.
class Placings {
public:
    explicit Placings(int area)
        : m_width((area + WORD_BITS - 1) / WORD_BITS) {}

    uint32_t numberOf(Words const& boxes) {
        if (2 * m_count >= m_slots.size()) grow();
        uint32_t& slot = slotOf(boxes);
        if (slot != EMPTY) return slot;
        m_boxes.insert(m_boxes.end(), boxes.begin(), boxes.begin() + m_width);
        m_visited.resize(m_boxes.size());
        return slot = m_count++;
    }

    Words boxes(uint32_t placing) const {
        Words words{};
        std::copy_n(m_boxes.begin() + ptrdiff_t(place(placing, 0)), m_width, words.begin());
        return words;
    }

    bool hasBox(uint32_t placing, int cell) const { return m_boxes[place(placing, cell)] & bit(cell); }

    // false: the keeper has been there before.
    bool visit(uint32_t placing, int keeper) {
        uint64_t& visited = m_visited[place(placing, keeper)];
        if (visited & bit(keeper)) return false;
        visited |= bit(keeper);
        return true;
    }

    size_t bytes() const { return 2 * m_boxes.size() * sizeof(uint64_t) + m_slots.size() * sizeof(uint32_t); }

private:
    static constexpr uint32_t EMPTY = UINT32_MAX;
    static constexpr size_t FIRST_SLOTS = 1024;

    size_t place(uint32_t placing, int cell) const { return size_t(placing) * m_width + cell / WORD_BITS; }

    uint32_t& slotOf(Words const& wanted) {
        constexpr uint64_t MIXER = 0x9E3779B97F4A7C15;
        uint64_t hash = 0;
        for (int i = 0; i < m_width; ++i) {
            hash = (hash ^ wanted[i] ^ wanted[i] >> WORD_BITS / 2) * MIXER;
            hash ^= hash >> WORD_BITS / 2;
        }
        for (;; ++hash) {
            uint32_t& slot = m_slots[hash & (m_slots.size() - 1)];
            if (slot == EMPTY || boxes(slot) == wanted) return slot;
        }
    }

    void grow() {
        m_slots.assign(std::max(FIRST_SLOTS, 2 * m_slots.size()), EMPTY);
        for (uint32_t placing = 0; placing < m_count; ++placing) slotOf(boxes(placing)) = placing;
    }

    int m_width; // words of one placing
    uint32_t m_count = 0;
    std::deque<uint64_t> m_boxes, m_visited; // a vector would need twice its memory to grow
    std::vector<uint32_t> m_slots;           // numbers by hash; its size is a power of two
};

struct State {
    uint32_t parent, placing;
    int keeper;
};

class Search {
public:
    explicit Search(Level const& level)
        : m_level(level)
        , m_live(liveCells(level))
        , m_placings(level.area())
        , m_next(level.area()) {
        for (int cell = 0; cell < level.area(); ++cell)
            for (Direction const direction : DIRECTIONS)
                m_next[cell][direction] = level.next(cell, direction);
        m_solved = m_placings.numberOf(wordsOf(level.goals));
        reach({0, m_placings.numberOf(wordsOf(level.boxes)), level.keeper});
    }

    Solution run(std::atomic<bool> const& stop, size_t memory) {
        constexpr uint32_t STATES_BETWEEN_LOOKS = 1024;
        if (m_level.boxes.count() != m_level.goals.count() || (m_level.boxes & ~m_live).any())
            return result(Solution::IMPOSSIBLE);
        for (uint32_t state = 0; state < m_states.size(); ++state) {
            if (state % STATES_BETWEEN_LOOKS == 0) {
                if (stop) return result(Solution::STOPPED);
                if (bytes() > memory) return result(Solution::GIVEN_UP);
            }
            for (Direction const direction : DIRECTIONS)
                if (step(state, direction) && m_states.back().placing == m_solved)
                    return result(Solution::FOUND, stepsToLast());
        }
        return result(Solution::IMPOSSIBLE);
    }

private:
    // true: it leads to a new state, which is now the last.
    bool step(uint32_t from, Direction direction) {
        State const& state = m_states[from];
        int const cell = m_next[state.keeper][direction];
        if (cell == NO_CELL) return false;
        if (!m_placings.hasBox(state.placing, cell)) return reach({from, state.placing, cell});

        int const behind = m_next[cell][direction];
        if (behind == NO_CELL || !m_live[behind] || m_placings.hasBox(state.placing, behind)) return false;
        Words boxes = m_placings.boxes(state.placing);
        for (int const changed : {cell, behind}) boxes[changed / WORD_BITS] ^= bit(changed);
        return reach({from, m_placings.numberOf(boxes), cell});
    }

    bool reach(State const& state) {
        if (!m_placings.visit(state.placing, state.keeper)) return false;
        m_states.push_back(state);
        return true;
    }

    std::wstring stepsToLast() const {
        std::wstring steps;
        for (size_t i = m_states.size() - 1; i > 0; i = m_states[i].parent) {
            State const &after = m_states[i], &before = m_states[after.parent];
            std::wstring_view const letters = after.placing == before.placing ? WALK_LETTERS : PUSH_LETTERS;
            steps += letters[m_level.direction(before.keeper, after.keeper)];
        }
        std::ranges::reverse(steps);
        return steps;
    }

    size_t bytes() const { return m_states.size() * sizeof(State) + m_placings.bytes(); }

    Solution result(Solution::Outcome outcome, std::wstring steps = {}) const {
        return {outcome, std::move(steps), m_states.size(), bytes()};
    }

    Level const& m_level;
    Cells m_live;
    Placings m_placings;
    uint32_t m_solved = 0;                  // the placing with every box on a goal
    std::vector<std::array<int, 4>> m_next; // by cell and direction
    std::deque<State> m_states;             // in the order in which they were reached: also the queue
};

} // namespace

Solution solveSokoban(Level const& level, std::atomic<bool> const& stop, size_t memory) {
    return Search(level).run(stop, memory);
}

} // namespace sokoban
