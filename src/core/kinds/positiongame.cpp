#include "core/kinds/positiongame.h"

std::optional<XMove> nuvik::findListed(std::span<XMove const> listed, XMove wanted) {
    std::optional<XMove> usual;
    int count = 0;
    for (XMove const& move : listed) {
        if (move.from != wanted.from || move.to != wanted.to) continue;
        if (move.type == wanted.type) return move;
        if (count++ == 0 || move.type == type_STONE) usual = move;
    }
    bool const dropsPiece = usual && usual->from < 0 && usual->type != type_STONE;
    if (dropsPiece && (wanted.type != type_STONE || count > 1)) return std::nullopt;
    return usual;
}
