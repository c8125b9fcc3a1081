// The archived games of one game, in all its sizes and variants: those played here, or those from files.
// No query stays open: the ids are read at once, the cells a page at a time.
#pragma once
#include <unordered_map>

#include "core/files/gamelist.h"

namespace nuvik {

class ArchivedGames : public GameList {
public:
    ArchivedGames() = default;
    ArchivedGames(BaseGame const& game, bool own)
        : m_pGame(&game)
        , m_own(own) {}

    BaseGame const* game() const { return m_pGame; }
    bool isOwn() const { return m_own; }
    int totalOfOtherKind() const { return m_own ? m_importedCount : m_ownCount; }

    std::vector<GameColumn> columns() const override;
    int total() const override { return m_own ? m_ownCount : m_importedCount; }
    std::vector<int> select(std::vector<MyProperty> const& conditions, GameOrder) override;
    std::wstring cell(std::span<int const> ids, int field) override;
    std::wstring moves(int id) override;
    std::wstring load(int id) override;

private:
    void readCells(std::span<int const> ids);
    void fail();

    BaseGame const* m_pGame = nullptr;
    bool m_own = true;
    int m_ownCount = 0, m_importedCount = 0;
    std::unordered_map<int, std::vector<std::wstring>> m_cells; // by id and field
};

} // namespace nuvik
