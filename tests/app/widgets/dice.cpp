// The dice games are in no menu, so only this plays them in the window.
#include "app/testwindow.h"
#include "base/random.h"
#include "games/backgammon/backgammon.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <optional>

TEST_CASE_TEMPLATE("A dice game is played to its end by clicks", Game, Narde, Backgammon) {
    std::optional<Game> game; // outlives the window
    TestWindow w;
    game.emplace();
    w.base.setGame(&*game);
    w.settle();
    mylb::seedRandom(4);
    XEngine& engine = w.base.m_engine;
    BaseBoard& board = *w.base.m_pBoard;
    auto* const widget = w.window->findChild<WidgetBoard*>();

    std::vector<XMove> moves(MAX_MOVES);
    for (int step = 0; step < 2 * MAX_HISTORY && !game->m_isEnded; ++step) {
        if (game->m_diceMode != dice_THROWN) {
            w.click(board.cellAt(7, 7));
            widget->animate();
            continue;
        }
        XMove const move = moves[mylb::getMyRandValue(game->legalMoves(moves.data(), engine.m_sideToMove))];
        int const before = engine.m_moveNumber;
        CELL const *const from = board.cell(move.from), *const to = board.cell(move.to);
        w.click(board.cellAt(from->m_row ? from->m_row - 2 : 2, from->m_col)); // up its stack
        w.click(to);
        if (engine.m_moveNumber == before) w.click(to);
        REQUIRE(engine.m_moveNumber == before + 1);
    }
    REQUIRE(game->m_result != result_NONE);
    CHECK(game->position().tracks[game->m_result][BackgammonPos::OFF] == BackgammonPos::CHECKERS);

    uint64_t const end = game->getHashKey();
    CHECK(w.base.movesFromString(w.base.movesToString(true), {}, {}, notation_BACKGAMMON, true));
    CHECK(game->getHashKey() == end);
}
