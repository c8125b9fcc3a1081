#include "games/eastern/shogicastle.h"

namespace {

using enum ShogiCastle::Opening;

// clang-format off
ShogiCastle const CASTLES[] = {
    //                                      king       bishop gold      silver knight lance pawn
    {L"Anaguma",       rangingVsStatic, 1,   {8},      {{{},   {6, 15},  {16},  {7},   {17}, {23, 24, 25, 26}}}},
    {L"Mino",          rangingVsStatic, 1,   {16},     {{{},   {5, 13},  {15},  {7},   {8},  {22, 23, 24, 25, 35}}}},
    {L"Silver Crown",  rangingVsStatic, 1.4, {14, 16}, {{{},   {15, 23}, {25},  {24},  {8},  {32, 33, 34, 35}}}},
    {L"Wall",          rangingVsStatic, 1,   {15},     {{{},   {5},      {14},  {7},   {8},  {22, 23, 24, 25, 26}}}},
    {L"Bonanza",       doubleStatic,    1,   {11},     {{{},   {12, 13}, {20},  {1},   {0},  {18, 19, 21, 22, 29}}}},
    {L"Crab",          doubleStatic,    1,   {3},      {{{},   {11, 13}, {12},  {1},   {0},  {18, 19, 21, 29, 31}}}},
    {L"Fortress",      rangingVsStatic, 1,   {10},     {{{},   {11, 21}, {20},  {1},   {0},  {18, 19, 29, 30, 31}}}},
    {L"Yaguara",       doubleStatic,    1,   {10},     {{{12}, {11, 21}, {20},  {1},   {0},  {18, 19, 29, 30, 31}}}},
    {L"Boat",          staticVsRanging, 1,   {11},     {{{10}, {3, 13},  {2},   {1},   {0},  {18, 19, 21, 29, 31}}}},
    {L"Millenium",     staticVsRanging, 1,   {1},      {{{},   {11, 21}, {2},   {20},  {0},  {18, 19, 29, 30, 31}}}},
    {L"Peerless Gold", doubleRanging,   1,   {14},     {{{},   {5, 13},  {15},  {7},   {8},  {22, 23, 24, 25, 35}}}},
};
// clang-format on

constexpr int ROOK_HOME = 16, KING_BONUS = 10;

int seenBy(STONE side, int cell) { return side == STONE_X ? cell : ShogiPos::CELLS - 1 - cell; }

ShogiCastle::Opening openingOf(ShogiPos const& position) {
    auto const isStatic = [&](STONE side) {
        return position.pieces(side, type_SHOGI_ROOK).has(seenBy(side, ROOK_HOME));
    };
    if (isStatic(STONE_X)) return isStatic(STONE_O) ? doubleStatic : staticVsRanging;
    return isStatic(STONE_O) ? rangingVsStatic : doubleRanging;
}

} // namespace

std::span<ShogiCastle const> ShogiCastle::all() { return CASTLES; }

ShogiCastle const* ShogiCastle::findByName(std::wstring_view name) {
    ShogiCastle const* const found = std::ranges::find(CASTLES, name, &ShogiCastle::name);
    return found == std::end(CASTLES) ? nullptr : found;
}

int ShogiCastle::score(ShogiPos const& position, STONE side) {
    Opening const played = openingOf(position);
    int best[2] = {};
    for (ShogiCastle const& castle : CASTLES) {
        if (castle.opening != played) continue;
        for (STONE const owner : {STONE_X, STONE_O})
            best[owner] = std::max(best[owner], int(castle.getScore(position, owner)));
    }
    return best[side] - best[otherSide(side)];
}

double ShogiCastle::getScore(ShogiPos const& position, STONE side) const {
    auto const king = std::ranges::find(kingCells, seenBy(side, position.king(side)));
    if (king == kingCells.end()) return 0;
    int rating = KING_BONUS * int(king - kingCells.begin() + 1);
    for (size_t i = 0; i < cells.size(); ++i)
        for (int const cell : cells[i]) rating += position.pieces(side, KINDS[i]).has(seenBy(side, cell));
    return rating * weight;
}

ShogiPos ShogiCastle::position() const {
    ShogiPos position;
    for (STONE const side : {STONE_X, STONE_O}) {
        position.put(seenBy(side, kingCells.back()), side, type_SHOGI_KING);
        for (size_t i = 0; i < cells.size(); ++i)
            for (int const cell : cells[i]) position.put(seenBy(side, cell), side, KINDS[i]);
    }
    return position;
}
