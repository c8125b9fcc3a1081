// The pieces of chess by their names.
#pragma once
#include "core/board/codes.h"

#include <algorithm>
#include <optional>
#include <string_view>

namespace chat {

inline constexpr std::pair<STONE_TYPE, wchar_t const*> CHESSMEN[]{
    {type_PAWN, L"pawn"}, {type_KNIGHT, L"knight"}, {type_BISHOP, L"bishop"},
    {type_ROOK, L"rook"}, {type_QUEEN, L"queen"},   {type_CHESS_KING, L"king"}};

inline std::optional<STONE_TYPE> chessmanCalled(std::wstring_view name) {
    auto const found =
        std::ranges::find(CHESSMEN, name, [](auto const& man) { return std::wstring_view(man.second); });
    return found == std::end(CHESSMEN) ? std::nullopt : std::optional(found->first);
}

} // namespace chat
