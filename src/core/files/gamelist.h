// Stored games as the rows of a table: those of a file here, those of the archive in store/archivedgames.h.
#pragma once

#include "core/files/gamefile.h"
#include "core/files/property.h"

class BaseGame;

namespace nuvik {

struct GameOrder {
    static constexpr int AS_STORED = -1;

    int field = AS_STORED;
    bool ascending = false;
};

// A game is known by an id that sorting and filtering don't change.
class GameList {
public:
    virtual ~GameList() = default;

    virtual std::vector<GameColumn> columns() const = 0;
    virtual int total() const = 0; // as of the last select
    virtual std::vector<int> select(std::vector<MyProperty> const& conditions, GameOrder) = 0;
    // The list is told the ids from this row on, since it may read them ahead.
    virtual std::wstring cell(std::span<int const> ids, int field) = 0;
    virtual std::wstring moves(int id) = 0;
    virtual std::wstring load(int id) = 0; // onto the board; the reason of a failure, empty: there was none

    std::wstring m_failure; // why the games couldn't be read since the last select, empty: they could
};

// The games of a file, known by their places in it. It shows the columns that hold anything.
class FileGames : public GameList {
public:
    FileGames() = default;
    explicit FileGames(GameFile file)
        : m_file(std::move(file)) {}

    GameFile const& file() const { return m_file; }
    BaseGame* game() const; // of the first that is played here, null: none is

    std::vector<GameColumn> columns() const override;
    int total() const override { return int(m_file.games.size()); }
    std::vector<int> select(std::vector<MyProperty> const& conditions, GameOrder) override;
    std::wstring cell(std::span<int const> ids, int field) override;
    std::wstring moves(int id) override;
    std::wstring load(int id) override { return loadGame(m_file.games[id], m_file.type); }

private:
    GameFile m_file;
};

} // namespace nuvik
