// The fourteen kinds of piece in shogi: what they are called, what they are worth and what they become.
#pragma once

#include "core/board/codes.h"

#include <string_view>

namespace xshogi {

struct Piece {
    std::wstring_view letters; // in a FEN, for the first side
    char const* code;          // for engines that speak CSA
    wchar_t const* plural;     // in messages
    STONE_TYPE promoted;       // itself, if it can't promote
    STONE_TYPE plain;          // as it goes into a hand
    int limit;                 // so many are in a set
    int value, handValue, zoneBonus;
};

// By STONE_TYPE, from the king.
inline constexpr Piece PIECES[] = {
    {L"K", "OU", L"kings", type_SHOGI_KING, type_SHOGI_KING, 1, 4000, 0, 0},
    {L"P", "FU", L"pawns", type_PROMOTED_PAWN, type_SHOGI_PAWN, 18, 100, 115, 100},
    {L"N", "KE", L"knights", type_PROMOTED_KNIGHT, type_SHOGI_KNIGHT, 4, 450, 510, 100},
    {L"B", "KA", L"bishops", type_PROMOTED_BISHOP, type_SHOGI_BISHOP, 2, 890, 1110, 80},
    {L"R", "HI", L"rooks", type_PROMOTED_ROOK, type_SHOGI_ROOK, 2, 1040, 1270, 50},
    {L"L", "KY", L"lances", type_PROMOTED_LANCE, type_LANCE, 4, 430, 480, 50},
    {L"G", "KI", L"golds", type_GOLD, type_GOLD, 4, 690, 780, 0},
    {L"S", "GI", L"silvers", type_PROMOTED_SILVER, type_SILVER, 4, 640, 720, 80},
    {L"+B", "UM", L"promoted bishops", type_PROMOTED_BISHOP, type_SHOGI_BISHOP, 2, 1150, 0, 0},
    {L"+R", "RY", L"promoted rooks", type_PROMOTED_ROOK, type_SHOGI_ROOK, 2, 1300, 0, 0},
    {L"+P", "TO", L"promoted pawns", type_PROMOTED_PAWN, type_SHOGI_PAWN, 18, 420, 0, 0},
    {L"+S", "NG", L"promoted silvers", type_PROMOTED_SILVER, type_SILVER, 4, 670, 0, 0},
    {L"+L", "NY", L"promoted lances", type_PROMOTED_LANCE, type_LANCE, 4, 630, 0, 0},
    {L"+N", "NK", L"promoted knights", type_PROMOTED_KNIGHT, type_SHOGI_KNIGHT, 4, 640, 0, 0}};

// What a hand can hold, in the order in which it is shown.
inline constexpr STONE_TYPE HAND_KINDS[] = {type_SHOGI_PAWN, type_SHOGI_KNIGHT, type_SHOGI_BISHOP,
                                            type_SHOGI_ROOK, type_LANCE,        type_GOLD,
                                            type_SILVER};

constexpr bool isPiece(STONE_TYPE type) { return type >= type_SHOGI_KING && type <= type_PROMOTED_KNIGHT; }
constexpr bool isHandKind(STONE_TYPE type) { return type >= type_SHOGI_PAWN && type <= type_SILVER; }
constexpr Piece const& piece(STONE_TYPE type) { return PIECES[type - type_SHOGI_KING]; }

constexpr char const* getShogiCode(STONE_TYPE type) { return piece(type).code; }

// type_NO_DICE: no piece has this code.
constexpr STONE_TYPE getTypeCode(std::string_view code) {
    for (Piece const& piece : PIECES)
        if (code == piece.code) return STONE_TYPE(type_SHOGI_KING + (&piece - PIECES));
    return type_NO_DICE;
}

} // namespace xshogi
