#include "app/evaluation/evchart.h"

#include "base/color.h"
#include "base/style.h"
#include "core/play/engine.h"
#include "core/play/moveworth.h"
#include "core/play/netclient.h"

#include <cmath>
#include <limits>

namespace mylb {

namespace {

constexpr double DECIDED = std::numeric_limits<double>::infinity();
constexpr BaseRGB GROUND{150, 165, 180}; // white and black both show on it
constexpr BaseRGB WHITE{255, 255, 255}, BLACK{0, 0, 0}, RED{200, 0, 0};

// As the board shows the side. Chessmen are pictures, the same in every scheme.
BaseRGB colourOf(BaseGame const& game, STONE side) {
    bool const isX = (side == STONE_X) == game.m_ownColours;
    switch (game.m_sideNaming) {
    case pieces_CHESS:
    case pieces_SHOGI: return side == game.m_whiteStone ? WHITE : BLACK;
    case pieces_XIANGQI: return side == STONE_X ? RED : BLACK;
    case pieces_DRAUGHTS: return meanColor(isX ? g_curStyle->xCheckersMan : g_curStyle->oCheckersMan);
    case pieces_TOWERS: return meanColor(isX ? g_curStyle->xTowerMan : g_curStyle->oTowerMan);
    default: return meanColor(isX ? g_curStyle->x : g_curStyle->o);
    }
}

double valueForMover(XEngine const& engine, int index) {
    double const value = nuvik::worthOfMove(engine, index);
    return isDecided(value) ? std::copysign(DECIDED, value) : value;
}

std::vector<EvChart::Move> movesOf(XEngine const& engine) {
    std::vector<EvChart::Move> moves;
    if (engine.m_pGame->m_isPuzzle || nuvik::isOnServer()) return moves; // there it would be advice
    for (int i = 0; i < std::min(engine.m_moveNumber, engine.m_historyLength); ++i) {
        STONE const side = engine.m_history[i].side == STONE_X ? STONE_X : STONE_O;
        double const value = valueForMover(engine, i);
        moves.push_back({side == STONE_X ? value : -value, side});
    }
    return moves;
}

} // namespace

EvChart::EvChart() {
    m_topCaption = L"1st Player";
    m_bottomCaption = L"2nd Player";
    m_background = filled(GROUND);
}

bool EvChart::follow(XEngine const& engine) {
    std::vector<Move> moves = movesOf(engine);
    std::array const colours{colourOf(*engine.m_pGame, STONE_X), colourOf(*engine.m_pGame, STONE_O)};
    if (moves == m_moves && std::ranges::equal(colours, m_colours, &BaseRGB::sameColor)) return false;
    m_moves = std::move(moves);
    m_colours = colours;
    reset();
    for (Move const& move : m_moves) add(move.value);
    return true;
}

void EvChart::onDrawItem(int index) { m_bar = filled(m_colours[m_moves[index].side]); }

} // namespace mylb
