// The keys of a game's three rule texts.
#pragma once

#include "core/game/basegame.h"

#include <string>

namespace nuvik {

// For a game whose texts are not named after its key.
inline void namePages(BaseGame& game, std::wstring const& stem) {
    game.m_rulesKey = stem + L"_move";
    game.m_historyKey = stem + L"_history";
    game.m_goalKey = stem + L"_goal";
}

} // namespace nuvik
