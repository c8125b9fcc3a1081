// The pieces of the games by their names.
#pragma once
#include "core/game/basegame.h"

#include <algorithm>
#include <optional>
#include <string_view>

namespace chat {

// Of several names of a kind the first is the one that is told.
inline constexpr std::pair<STONE_TYPE, std::wstring_view> PIECE_NAMES[]{
    {type_STONE, L"man"},
    {type_STONE, L"pawn"},
    {type_KING, L"king"},

    {type_PAWN, L"pawn"},
    {type_PAWN, L"soldier"},
    {type_PAWN, L"farmer"},
    {type_PAWN, L"peasant"},
    {type_KNIGHT, L"knight"},
    {type_KNIGHT, L"horse"},
    {type_KNIGHT, L"horsey"},
    {type_KNIGHT, L"horsie"},
    {type_KNIGHT, L"pony"},
    {type_KNIGHT, L"springer"},
    {type_BISHOP, L"bishop"},
    {type_BISHOP, L"runner"},
    {type_ROOK, L"rook"},
    {type_ROOK, L"castle"},
    {type_ROOK, L"tower"},
    {type_QUEEN, L"queen"},
    {type_QUEEN, L"lady"},
    {type_QUEEN, L"dame"},
    {type_CHESS_KING, L"king"},

    {type_SHOGI_PAWN, L"pawn"},
    {type_LANCE, L"lance"},
    {type_SHOGI_KNIGHT, L"knight"},
    {type_SILVER, L"silver"},
    {type_GOLD, L"gold"},
    {type_SHOGI_BISHOP, L"bishop"},
    {type_SHOGI_ROOK, L"rook"},
    {type_SHOGI_KING, L"king"},
    {type_PROMOTED_PAWN, L"promoted pawn"},
    {type_PROMOTED_LANCE, L"promoted lance"},
    {type_PROMOTED_KNIGHT, L"promoted knight"},
    {type_PROMOTED_SILVER, L"promoted silver"},
    {type_PROMOTED_BISHOP, L"promoted bishop"},
    {type_PROMOTED_ROOK, L"promoted rook"},
    {type_PROMOTED_ROOK, L"dragon"},
    {type_PROMOTED_BISHOP, L"horse"},
    {type_PROMOTED_PAWN, L"tokin"},

    {type_XQ_PAWN, L"soldier"},
    {type_XQ_PAWN, L"pawn"},
    {type_XQ_ADVISOR, L"advisor"},
    {type_XQ_ELEPHANT, L"elephant"},
    {type_XQ_HORSE, L"horse"},
    {type_XQ_HORSE, L"knight"},
    {type_XQ_CANNON, L"cannon"},
    {type_XQ_ROOK, L"chariot"},
    {type_XQ_ROOK, L"rook"},
    {type_XQ_KING, L"general"},
    {type_XQ_KING, L"king"}};

inline std::optional<STONE_TYPE> pieceCalled(BaseGame const& game, std::wstring_view name) {
    auto const found = std::ranges::find_if(PIECE_NAMES, [&](auto const& piece) {
        return piece.second == name && game.m_minStoneType <= piece.first &&
               piece.first <= game.m_maxStoneType;
    });
    return found == std::end(PIECE_NAMES) ? std::nullopt : std::optional(found->first);
}

// "piece" where the game has only one kind.
inline std::wstring_view nameOf(BaseGame const& game, STONE_TYPE kind) {
    auto const found = std::ranges::find(PIECE_NAMES, kind, [](auto const& piece) { return piece.first; });
    bool const isOnly = game.m_minStoneType == game.m_maxStoneType;
    return isOnly || found == std::end(PIECE_NAMES) ? L"piece" : found->second;
}

} // namespace chat
