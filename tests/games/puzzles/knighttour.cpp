#include "games/puzzles/toursearch.h"
#include "program.h"
#include "wide.h"

#include <set>

TEST_CASE("A knight's tour is found from every allowed start") {
    for (int size = 5; size <= 8; ++size)
        for (int start = 0; start < size * size; ++start) {
            CAPTURE(size);
            CAPTURE(start);
            knightTour::Tour const tour = knightTour::solveKnightTour(size, {start}).value();
            bool const isAllowed = size % 2 == 0 || start % 2 == 0;
            CHECK(std::ssize(std::set(tour.begin(), tour.end())) == (isAllowed ? size * size : 0));
            auto const isNoJump = [&](int a, int b) {
                return std::abs((a / size - b / size) * (a % size - b % size)) != 2;
            };
            CHECK(std::ranges::adjacent_find(tour, isNoJump) == tour.end());
        }
}

TEST_CASE("Following the knight's advice, a click a jump, completes the tour") {
    Program p;
    BaseGame& game = p.begin(settings::KnightTour);
    for (int size = 5; size <= 8; ++size) {
        game.setSizes(size, size);
        p.engine.startNewGame();
        for (int jump = 1; jump < size * size; ++jump) {
            p.base.advise();
            p.click(p.cell(p.env.messages.back()));
            if (jump == 3) {
                p.engine.undo(true);
                p.click(p.cell(p.env.messages.back()));
            }
            REQUIRE(p.engine.m_moveNumber == jump);
        }
        CHECK(p.engine.m_lastResult == move_WIN);
    }
}

TEST_CASE("The advice goes on from one's own way, or tells that it leads nowhere; giving up shows a tour") {
    Program p;
    BaseGame& game = p.begin(settings::KnightTour);
    game.setSizes(5, 5);
    REQUIRE(p.base.movesFromString(L"a1-b3,b3-d4", {}, L"0,", notation_AN, true));
    CHECK(p.board.m_totals[STONE_X] == 1);
    for (int jump = 3; jump < 25; ++jump) {
        p.base.advise();
        p.click(p.cell(p.env.messages.back()));
    }
    CHECK(p.engine.m_lastResult == move_WIN);

    REQUIRE(p.base.movesFromString(L"a1-c2,c2-e3,e3-c4,c4-b2,b2-d3", {}, L"0,", notation_AN, true));
    p.base.advise();
    CHECK(p.env.messages.back() == L"No solution, undo some moves.");

    game.giveUp();
    std::set<int> steps;
    for (CELL const& cell : p.board.cells()) steps.insert(cell.m_mark);
    CHECK(steps.size() == 25);
    CHECK(p.board.cell(0)->m_mark == 1);
    CHECK(p.board.m_pSelectedFrom == p.cell(L"a1"));
    CHECK(p.engine.forward(true, 2));
    CHECK(p.board.m_pSelectedFrom == p.cell(L"e3"));

    REQUIRE(p.base.movesFromString(L"c1-b3,b3-d4,d4-c2,c2-a1", {}, L"2,", notation_AN, true));
    CHECK(p.engine.m_lastResult == move_LOSE);
}

TEST_CASE("The knight's tour refuses bad starts and moves") {
    Program p;
    BaseGame& game = p.begin(settings::KnightTour);
    game.setSizes(7, 7);
    for (wchar_t const* bad : {L"1,", L"50,", L"-2,", L"2x,"}) {
        p.engine.startNewGame({}, bad);
        CHECK(game.m_gameSetup != bad);
    }
    for (wchar_t const* moves : {L"a1-b3,b3-b4", L"a1-b3,a1-c2", L"a1-b3,b3-a1"}) {
        CHECK_FALSE(p.base.movesFromString(moves, {}, L"0,", notation_AN, true));
        CHECK(p.base.m_errorText.starts_with(L"Invalid move"));
        CHECK(p.engine.m_moveNumber == 1);
    }
}
