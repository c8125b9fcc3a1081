// A played move as the person reads it: in the list of moves, on the clipboard, in the chat.
#pragma once

#include "core/game/basegame.h"

namespace nuvik {

inline std::wstring moveAsShown(BaseGame const& game, XMoveH const& move) {
    if (game.m_isPuzzle) return move.text; // with its digit or flag
    std::wstring text;
    game.m_pBoard->toString(text, game.m_notation, move, false, L'-');
    return text;
}

} // namespace nuvik
