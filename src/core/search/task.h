// What a search is asked, and when it has to end: the same for every search of the program.
#pragma once

#include "core/play/engine.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <span>

class MyTranspositionTable;

namespace nuvik {

struct SearchTask {
    int depth = 0;                           // half-moves
    double seconds = 0;                      // 0: no limit
    int64_t nodes = 0;                       // end it as the time does, but repeatably; 0: no limit
    std::atomic<bool> const* stop = nullptr; // null: nobody asks for an early end
    MyTranspositionTable* table = nullptr;   // null: the search remembers no positions
    std::span<PastPosition const> past = {}; // what the game has had

    // Who stands better gets nowhere by going round in circles.
    double valueAfter(PastPosition const& next, double value) const {
        return value > 0 && std::ranges::count(past, next) ? 0 : value;
    }
};

SearchTask taskOf(XEngine const&); // for the computer's move in hand

class SearchClock {
public:
    explicit SearchClock(SearchTask const& task)
        : m_seconds(task.seconds)
        , m_nodes(task.nodes)
        , m_stop(task.stop) {}

    // Looks at the time. What is over stays so.
    bool isOver(int64_t nodes) {
        m_isOver = m_isOver || isStopped() || (m_nodes > 0 && nodes >= m_nodes) ||
                   (m_seconds > 0 && seconds() >= m_seconds);
        return m_isOver;
    }
    bool wasOver() const { return m_isOver; } // when it was last looked at
    bool isStopped() const { return m_stop && m_stop->load(std::memory_order_relaxed); }
    double seconds() const { return std::chrono::duration<double>(Clock::now() - m_start).count(); }

private:
    using Clock = std::chrono::steady_clock;

    Clock::time_point m_start = Clock::now();
    double m_seconds;
    int64_t m_nodes;
    std::atomic<bool> const* m_stop;
    bool m_isOver = false;
};

} // namespace nuvik
