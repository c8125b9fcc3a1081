// The cells of the backgammon board that are no points. Move texts call all of them "0".
#pragma once

#include "core/board/codes.h"

namespace nuvik {

constexpr int BACKGAMMON_SIZE = 15;
constexpr int backgammonBar(STONE side) {
    return (side == STONE_X ? BACKGAMMON_SIZE - 1 : 0) * BACKGAMMON_SIZE + BACKGAMMON_SIZE / 2;
}
constexpr int backgammonOff(STONE side) {
    return side == STONE_X ? BACKGAMMON_SIZE * BACKGAMMON_SIZE - 1 : 0;
}

} // namespace nuvik
