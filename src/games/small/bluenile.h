// Blue Nile: the sides lay one river of stones on a board of hexagons. Each stone goes beside the last one
// and touches no other; who lays the last wins.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/positiongame.h"

struct BluenilePosition : StoneSets {
    using Neighbours = std::array<uint64_t, 64>;

    Neighbours const* neighbours = nullptr;
    uint64_t all = 0;
    int head = -1; // the last stone; the cells show it with a king's dot

    int moves(STONE, XMove* list) const { return listDrops(list, places()); }
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return StoneSets::key() + uint64_t(head); }
    bool read(BaseBoard const&);
    STONE_TYPE type(int cell) const { return cell == head ? type_KING : type_STONE; }

    uint64_t places() const;
};

class Bluenile : public PositionGame<BluenilePosition> {
public:
    Bluenile();
    void onBegin(bool) override;
    wchar_t const* refusalText(CELL const&, CELL const& to) const override {
        return to.isFree() ? L"bluenile_beside" : nullptr;
    }

protected:
    double judge(STONE side, BluenilePosition const& before, BluenilePosition const& after, XMove) override;
    wchar_t const* setupFault(BluenilePosition const&, STONE) const override;

private:
    BluenilePosition::Neighbours m_neighbours{};
};
