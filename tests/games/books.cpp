// Every line of every book can be played, and has a name of its own.
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <set>

TEST_CASE("the opening books") {
    Program p;
    for (auto const& game : p.games) {
        if (!*game->m_settings.openingBook || !nuvik::loadOpeningFromResource(*game)) continue;
        CAPTURE(game->m_displayName);
        p.base.setGame(game.get());
        std::set<std::wstring> names;
        for (Opening& opening : game->m_vecOpenings) {
            CAPTURE(opening.name);
            CHECK(names.insert(opening.name).second);
            opening.play();
            CHECK(p.base.m_errorText == L"");
            CHECK(p.engine.m_moveNumber == int(mylb::splitByWords(opening.moves, L",").size()));
            CHECK(opening.parsedMoves.size() == size_t(p.engine.m_moveNumber));
        }
    }
}
