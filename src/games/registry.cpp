#include "games/registry.h"

#include "games/breakthrough/breakthrough.h"
#include "games/chess/chess.h"
#include "games/stack4/stack4.h"

template<class... Games>
static std::vector<std::unique_ptr<BaseGame>> makeAll() {
    std::vector<std::unique_ptr<BaseGame>> games;
    (games.push_back(std::make_unique<Games>()), ...);
    return games;
}

// In the order of games/settings.h, which is that of the menus: look-ups take the first that fits.
std::vector<std::unique_ptr<BaseGame>> makeGames() {
    return makeAll<Breakthrough, //
                   Chess, Stack4>();
}
