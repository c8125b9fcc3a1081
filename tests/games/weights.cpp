// What every game makes of its weights, and whose the recorded values are.
#include "base/random.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <cmath>

namespace {

struct Judging : Program {
    BaseGame& game() const { return *base.m_pGame; }

    MoveCode playAtRandom() {
        std::vector<XMove> const legal = legalMoves();
        return play(legal[mylb::getMyRandValue(int(legal.size()))]);
    }

    // The moves and their values, the same for the same weights: some at random, then the computer's.
    std::vector<double> playSome(int atRandom, int byComputer) {
        mylb::seedRandom(3);
        engine.m_handleEnd = false;
        engine.startNewGame();
        engine.m_bookAllowed = false;
        game().setEV(0);
        std::vector<double> record;
        for (int i = 0; i < atRandom + byComputer && !game().m_isEnded; ++i) {
            if (game().m_diceGame && game().m_diceMode != dice_THROWN) break;
            REQUIRE((i < atRandom ? playAtRandom() : engine.computer(mtype_PERMANENT)) != move_INVALID);
            XMoveH const& move = engine.m_history[engine.m_moveNumber - 1];
            REQUIRE(std::isfinite(move.gameValue));
            record.insert(record.end(), {double(move.from), double(move.to), move.gameValue});
        }
        return record;
    }

    void forGamesWithWeights(auto const& check) {
        for (auto const& game : games) {
            if (game->m_vecEAttributes.empty()) continue;
            CAPTURE(game->m_displayName);
            base.setGame(game.get());
            game->setLevel(0);
            check(*game);
        }
    }
};

} // namespace

TEST_CASE_FIXTURE(Judging, "without its weights a game judges differently, and with the defaults as before") {
    forGamesWithWeights([&](BaseGame& game) {
        std::vector<double> const usual = playSome(8, 3);
        game.setEATo(0, 0);
        CHECK(playSome(8, 3) != usual);
        game.setDefaultEvaluationValues(0);
        CHECK(playSome(8, 3) == usual);
    });
}

TEST_CASE_FIXTURE(Judging, "whatever the weights, the computer plays a legal move") {
    forGamesWithWeights([&](BaseGame& game) {
        for (double const weight : {1e6, -1e6, 1e308}) {
            CAPTURE(weight);
            game.setEATo(0, weight);
            for (int const atRandom : {4, 30}) playSome(atRandom, 4);
        }
    });
}

// A side's moves are worth more when the computer makes them against random ones, than the other way round.
TEST_CASE_FIXTURE(Judging, "a recorded value is the mover's") {
    engine.m_handleEnd = false;
    for (wchar_t const* const name : {L"Checkers", L"Chess", L"Chad", L"Xiangqi", L"Othello", L"Ataxx",
                                      L"Brandub", L"Breakthrough", L"Pente", L"Stack 4", L"Isola"}) {
        CAPTURE(std::wstring(name));
        REQUIRE(base.setGameForName(name));
        game().setLevel(1);
        double lead[2] = {};
        for (STONE const strong : {STONE_X, STONE_O}) {
            mylb::seedRandom(1);
            engine.startNewGame();
            while (!game().m_isEnded && engine.m_moveNumber < 50)
                REQUIRE((engine.m_sideToMove == strong ? engine.computer(mtype_PERMANENT) : playAtRandom()) !=
                        move_INVALID);
            for (XMoveH const& move : std::span(engine.m_history).first(engine.m_moveNumber))
                lead[move.side] += move.side == strong ? move.gameValue : -move.gameValue;
        }
        CHECK(lead[STONE_X] > 0);
        CHECK(lead[STONE_O] > 0);
    }
}
