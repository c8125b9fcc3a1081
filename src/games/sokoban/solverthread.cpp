#include "games/sokoban/solverthread.h"

#include "base/logger.h"
#include "core/play/engine.h"

#include <utility>

using sokoban::Solution;

void MySokobanSolver::start(sokoban::Level const& level, std::function<void(Solution const&)> done) {
    if (m_running && level == m_level) return;
    stop();
    m_level = level;
    m_stop = false;
    m_running = true;
    auto const think = [this] { m_solution = solveSokoban(m_level, m_stop); };
    auto const tell = [this, done = std::move(done)] {
        m_running = false;
        log();
        m_outcomes[m_level.line()] = m_solution.outcome;
        done(m_solution);
    };
    if (m_pRunner) return m_pRunner->start(think, tell);
    think();
    tell();
}

void MySokobanSolver::stop() {
    m_stop = true;
    if (std::exchange(m_running, false)) m_pRunner->cancel();
}

std::optional<Solution::Outcome> MySokobanSolver::outcomeOf(sokoban::Level const& level) const {
    auto const known = m_outcomes.find(level.line());
    if (known == m_outcomes.end()) return {};
    return known->second;
}

void MySokobanSolver::log() const {
    mylb::Logger& log = mylb::Logger::me();
    if (m_solution.outcome == Solution::FOUND)
        log.println(m_level.text(), m_solution.steps);
    else if (m_solution.outcome == Solution::IMPOSSIBLE)
        log.println(m_level.text(), L"Sokoban>No solution");
    else
        log.println(m_level.text(), L"Sokoban>Given up for lack of memory, after ", m_solution.states,
                    L" positions");
}
