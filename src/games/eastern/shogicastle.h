// The castles of shogi: formations that shelter a king. The evaluation rewards them, and the menu lays them
// out.
#pragma once

#include "games/eastern/shogipos.h"

#include <span>

struct ShogiCastle {
    // Which of the rooks still stand on their home cells decides which castles are of use.
    enum Opening { doubleStatic, rangingVsStatic, staticVsRanging, doubleRanging };
    static constexpr STONE_TYPE KINDS[] = {type_SHOGI_BISHOP, type_GOLD,  type_SILVER,
                                           type_SHOGI_KNIGHT, type_LANCE, type_SHOGI_PAWN};
    using Cells = std::vector<int>; // Sente's; Gote's are turned round

    wchar_t const* name;
    Opening opening;
    double weight;
    Cells kingCells; // the best one last
    std::array<Cells, std::size(KINDS)> cells;

    static std::span<ShogiCastle const> all();
    static ShogiCastle const* findByName(std::wstring_view); // null: there is none
    // The best rating of one side less that of the other.
    static int score(ShogiPos const&, STONE side);

    double getScore(ShogiPos const&, STONE side) const;
    ShogiPos position() const; // both sides in this castle, and nothing else
};
