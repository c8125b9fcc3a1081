// Barrier: each side drops one stone, which then moves like a knight in two halves: one cell and two at a
// right angle, or two and one. Every cell that it leaves or passes becomes a barrier; a stone that is stuck
// loses. On 7 x 7 to 10 x 10; options let it jump barriers and the other stone.
#pragma once

#include "core/board/stonesets.h"
#include "core/kinds/skippinggame.h"
#include "core/sets/cellset.h"

struct BarrierPosition {
    using Set = nuvik::u128Integer;
    struct Reach {
        Set near, far; // one and two cells away
        bool empty() const { return (near | far).empty(); }
    };

    nuvik::Board128 const* board = nullptr;
    bool jumpsBlocks = false, jumpsStones = false;
    Set free = {};
    int piece[2] = {-1, -1}; // before its drop
    int firstLength = 0;     // of the turn's first half, once that is played
    bool firstAlongRow = false;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int) const { return type_STONE; }

    Reach reach(STONE side, int lengthBefore) const; // lengthBefore 0: for a first half
};

class Barrier : public SkippingGame<BarrierPosition> {
public:
    static constexpr int NOT_OVER_BLOCKS = 2, NOT_OVER_STONES = 4; // bits of the sub-code

    Barrier();
    void onBegin(bool) override;
    int getListMoves(GAMEMOVE* list, STONE side) override;
    int pieceToGoOn() const override { return position().piece[XEngine::pMe->m_sideToMove]; }
    STONE nextStoneInSetupMode(STONE stone) const override { return nextStoneOrBlock(stone); }
    bool isShowStoneCount() const override { return false; }

protected:
    std::wstring turnText() const override;
    double judge(STONE side, BarrierPosition const& before, BarrierPosition const& after, XMove) override;
    wchar_t const* setupFault(BarrierPosition const&, STONE) const override;
};
