#include "core/game/corners.h"

#include "core/game/basegame.h"

static constexpr int EDGE = 5;
static constexpr int EDGES[6][2][EDGE] = {
    {{1, 2, 3, 4, 5}, {6, 13, 21, 30, 40}},       {{12, 20, 29, 39, 50}, {4, 3, 2, 1, 0}},
    {{60, 69, 77, 84, 90}, {39, 29, 20, 12, 5}},  {{89, 88, 87, 86, 85}, {84, 77, 69, 60, 50}},
    {{78, 70, 61, 51, 40}, {86, 87, 88, 89, 90}}, {{30, 21, 13, 6, 0}, {51, 61, 70, 78, 85}}};

int nuvik::setCorners(MyCorner* corners, BaseGame const& game) {
    if (game.m_dimension != 6 || game.m_boardShape != 6 || game.m_boardShapeParam != 11) return 0;
    for (int i = 0; i < 6; ++i) corners[i] = {game.m_corners[i], EDGES[i][0], EDGES[i][1]};
    return EDGE;
}
