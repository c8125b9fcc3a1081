// Every line of every book can be played, and has a name of its own.
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <set>

TEST_CASE("the opening books") {
    Program p;
    for (auto const& game : p.games) {
        if (!*game->m_settings.openingBook) continue;
        CAPTURE(game->m_displayName);
        CHECK(nuvik::loadOpeningFromResource(*game));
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

TEST_CASE("draughts open from their books, whatever a person begins with") {
    using namespace settings;
    Program p;
    for (GameSettings const* const row :
         {&AmericanCheckers, &InternationalCheckers, &PoolCheckers, &RussianCheckers,
          &RussianGiveAwayCheckers, &Russian2StepCheckers}) {
        BaseGame& game = p.begin(*row);
        CAPTURE(game.m_displayName);
        for (XMove const& first : p.legalMoves()) {
            CAPTURE(first.to);
            p.engine.startNewGame();
            p.play(first);
            p.engine.computer(mtype_PERMANENT);
            REQUIRE(game.m_pOpening);
        }
    }
}

TEST_CASE("an opening is named as far as it is on the board") {
    Program p;
    BaseGame& game = p.begin(settings::Chess);
    REQUIRE(game.isOpenings());
    game.m_openingIndex = game.getOpeningIndex(L"Sicilian Defence, Najdorf, English Attack");
    for (auto const& [move, name] : {std::pair{L"e2-e4", L"Openings used: Sicilian Defence(p)"},
                                     {L"g1-f3", L"Openings used: Sicilian Defence(p)"},
                                     {L"d2-d4", L"Openings used: Sicilian Defence(p)"}}) {
        p.type(move);
        p.engine.computer(mtype_PERMANENT);
        CAPTURE(p.engine.why());
        CHECK(p.engine.why().find(name) != std::wstring::npos);
    }

    p.engine.startNewGame();
    game.m_openingIndex = game.getOpeningIndex(L"Ruy Lopez, Breyer Defence");
    p.type(L"e2-e4");
    p.engine.computer(mtype_PERMANENT);
    CHECK(p.engine.why().find(L"it comes from the openings") != std::wstring::npos);
}
