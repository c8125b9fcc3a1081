#include "core/game/sidenames.h"

#include "base/text.h"
#include "core/game/basegame.h"

std::wstring nuvik::nameInTexts(BaseGame const& game, STONE side) {
    if (!game.hasOtherColours()) return game.getStoneName(side);
    return game.isWhite(side) ? L"White" : L"Black";
}

std::wstring nuvik::inSeenColours(BaseGame const& game, std::wstring text) {
    for (STONE const side : {STONE_X, STONE_O})
        mylb::replacein(text, nameInTexts(game, side), game.getStoneName(side));
    return text;
}
