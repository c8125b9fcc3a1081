#include "games/sokoban/levelsets.h"

#include "core/play/store.h"
#include "games/sokoban/levelfile.h"

#include <algorithm>

namespace sokoban {

namespace {

// All or none: with some of them in the database, the others would never be read again.
void storeAll(std::vector<SokobanGroup>& sets) {
    GameStore& store = GameStore::me();
    store.writeAsWhole([&] {
        for (SokobanGroup& set : sets) store.saveSokobanLevel(set);
    });
}

template<class Test>
std::optional<Place> firstPlace(LevelSets const& sets, Test test) {
    for (Place place; place.set < sets.count(); ++place.set)
        for (place.level = 0; sets.has(place); ++place.level)
            if (test(place)) return place;
    return {};
}

// Solutions were once stored with one letter for each walk, however long: nobody can follow those.
void dropUnclearSolutions(SokobanGroup& set) {
    for (SokobanItem& level : set.levels)
        if (!level.solution.empty() && !Level::fromText(level.board)->isSolvedBy(level.solution))
            level.solution.clear();
}

} // namespace

void LevelSets::load() {
    m_current = 0;
    m_sets = GameStore::me().loadSokobanGroup();
    std::ranges::for_each(m_sets, dropUnplayableLevels);
    std::ranges::for_each(m_sets, dropUnclearSolutions);
    if (!m_sets.empty()) return;
    m_sets = builtInSets();
    storeAll(m_sets);
}

bool LevelSets::has(Place place) const {
    return place.set >= 0 && place.set < count() && place.level >= 0 && place.level < levelCount(place.set);
}

bool LevelSets::holds(Place place, Level const& level) const {
    return has(place) && Level::fromText((*this)[place].board) == level;
}

std::optional<Place> LevelSets::current() const {
    if (!has({m_current, 0})) return {};
    return Place{m_current, m_sets[m_current].currentLevel};
}

void LevelSets::selectSet(int set) {
    if (set >= 0 && set < count()) m_current = set;
}

void LevelSets::setCurrentLevel(Place place) {
    if (has(place)) m_sets[place.set].currentLevel = place.level;
}

std::optional<Place> LevelSets::find(Level const& level) const {
    auto const isIt = [&](Place place) { return holds(place, level); };
    auto const isItInCurrentSet = [&](Place place) { return place.set == m_current && isIt(place); };
    if (current() && isIt(*current())) return current();
    if (std::optional<Place> const place = firstPlace(*this, isItInCurrentSet)) return place;
    return firstPlace(*this, isIt);
}

// A new set may have got the id of a deleted one, so the text counts too.
std::optional<Place> LevelSets::find(int setId, SokobanItem const& level) const {
    return firstPlace(*this, [&](Place place) {
        SokobanItem const& listed = (*this)[place];
        return m_sets[place.set].id == setId && listed.seq == level.seq && listed.board == level.board;
    });
}

void LevelSets::offerSolution(Place place, std::wstring const& solution) {
    SokobanItem& level = m_sets[place.set].levels[place.level];
    if (solution.empty() || (!level.solution.empty() && level.solution.size() <= solution.size())) return;
    level.solution = solution;
    GameStore::me().setSokobanSolution(m_sets[place.set].id, level.seq, solution);
}

bool LevelSets::add(SokobanGroup set) {
    if (!GameStore::me().saveSokobanLevel(set)) return false;
    m_sets.push_back(std::move(set));
    return true;
}

bool LevelSets::update(int set, SokobanGroup changed) {
    if (!GameStore::me().saveSokobanLevel(changed)) return false;
    m_sets[set] = std::move(changed);
    return true;
}

bool LevelSets::remove(int set) {
    if (!GameStore::me().deleteSokobanSet(m_sets[set].id)) return false;
    m_sets.erase(m_sets.begin() + set);
    if (m_current > set || (m_current == count() && m_current > 0)) --m_current;
    return true;
}

} // namespace sokoban
