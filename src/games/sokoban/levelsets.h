// The level sets that a person has, kept in step with the database, and the level reached in each.
#pragma once

#include "core/play/sokobangroup.h"
#include "games/sokoban/level.h"

namespace sokoban {

struct Place {
    int set = 0, level = 0; // both from 0

    bool operator==(Place const&) const = default;
};

class LevelSets {
public:
    // From the database. If that has none, the built-in ones, which are stored.
    void load();

    int count() const { return int(m_sets.size()); }
    SokobanGroup const& operator[](int set) const { return m_sets[set]; }
    SokobanItem const& operator[](Place place) const { return m_sets[place.set].levels[place.level]; }
    int levelCount(int set) const { return int(m_sets[set].levels.size()); }
    bool has(Place) const;
    bool holds(Place, Level const&) const;

    int currentSet() const { return m_current; }
    std::optional<Place> current() const; // nothing: there is no set, or the current one is empty
    // These two ignore what doesn't exist.
    void selectSet(int set);
    void setCurrentLevel(Place);

    // Of equal levels the current one, else the first of the current set, else the first of all.
    std::optional<Place> find(Level const&) const;
    std::optional<Place> find(int setId, SokobanItem const&) const;

    // Kept if it is the first, or shorter than the one before. Empty: there is none.
    void offerSolution(Place, std::wstring const&);

    // false: the database refuses, and all is as it was.
    bool add(SokobanGroup);
    bool update(int set, SokobanGroup); // its name, author, address and comment
    bool remove(int set);

private:
    std::vector<SokobanGroup> m_sets;
    int m_current = 0;
};

} // namespace sokoban
