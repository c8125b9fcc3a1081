#include "games/halma/halma.h"

#include "games/halma/evacuation.h"
#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

using enum HalmaField::Option;

// On 8 x 8 the first side's camp is a1-d1-a4, the second side's h8-e8-h5.
struct Camps : Program {
    void start(int options, int size = 8) {
        game.setChosenSubCode(options);
        game.setSizes(size, size);
        engine.startNewGame();
    }

    Halma& game = begin<Halma>(settings::Halma);
};

} // namespace

TEST_CASE("the camps of Halma have their sizes, and the distance is 0 only in the goal") {
    struct {
        int size, triangle, square;
    } const cases[] = {{8, 10, 9}, {10, 15, 16}, {12, 19, 25}, {14, 19, 36}, {16, 19, 36}};
    for (auto const& [size, triangle, square] : cases)
        for (bool const isSquare : {false, true}) {
            HalmaField const field(size, isSquare ? SQUARE_CAMPS : 0);
            CHECK(field.home[STONE_X].count() == (isSquare ? square : triangle));
            for (int const cell : field.board.all())
                CHECK((field.distance[STONE_X][cell] == 0) == field.goal(STONE_X).has(cell));
        }
}

TEST_CASE_FIXTURE(Camps, "one position for each rule of Halma") {
    wchar_t const* const NEARLY_FULL = L"e8 f8 g8 f7 g7 h7 g6 h6 h4 d4";
    struct {
        int options;
        wchar_t const *x, *o, *move;
        MoveCode code;
    } const cases[] = {
        {0, L"c3 d4", L"e6", L"c3-b2", move_OK},
        {0, L"c3 d4", L"e6", L"c3-e7", move_OK}, // over a friend and an enemy
        {0, L"c3 d4", L"e6", L"c3-c5", move_INVALID},
        {0, L"h8 g5", L"e6", L"g5-g6", move_WIN},
        {0, NEARLY_FULL, L"h8", L"h4-h5", move_OK},
        {FULL_CAMP_WINS, NEARLY_FULL, L"h8", L"h4-h5", move_WIN},
        {MUST_EXIT, L"b2 e4", L"h8", L"e4-e5", move_OK},
        {MUST_EXIT, L"b2 e4", L"e6", L"e4-e5", move_INVALID},
        {MUST_EXIT, L"b2 e4", L"e6", L"b2-a1", move_INVALID},
        {MUST_EXIT, L"b2 e4", L"e6", L"b2-c2", move_OK}, // still in the camp, but forward
        {MUST_EXIT, L"b2", L"e6", L"b2-c3", move_OK},
        {MUST_EXIT, L"c2 g8 g7 h7 f8 f6 h6", L"h8", L"c2-d3", move_WIN}, // walled in
        {MUST_JUMP, L"c3 a5", L"d4", L"a5-a6", move_INVALID},
        {MUST_JUMP, L"c3 a5", L"d4", L"c3-c4", move_INVALID},
        {MUST_JUMP, L"c3 e6", L"d4", L"c3-e7", move_OK},      // and on over a friend
        {MUST_JUMP, L"c3 c4", L"d4", L"c3-c5", move_INVALID}, // over the friend only
        {MUST_JUMP, L"e5", L"d4", L"e5-e6", move_OK},         // that jump would lead back
    };
    for (auto const& [options, x, o, move, code] : cases) {
        CAPTURE(std::wstring(x) + L": " + move);
        start(options);
        REQUIRE(setUpPieces(*this, x, o));
        CHECK(type(move) == code);
    }
}

TEST_CASE_FIXTURE(Camps, "the countdown of Halma runs out with a side's thirtieth move") {
    start(DEADLINE);
    CHECK(game.isStoneInfo());
    CHECK(game.getStoneInfoText() == L"Moves to free camp:30");
    wchar_t const* const there[] = {L"d1-e1", L"e8-d8", L"e1-d1", L"d8-e8"};
    for (int i = 0; i < 58; ++i) REQUIRE(type(there[i % 4]) == move_OK);
    CHECK(game.getStoneInfoText() == L"Moves to free camp:1");
    CHECK(type(L"e1-f1") == move_LOSE);
}

TEST_CASE_FIXTURE(Camps, "each item of Halma's rules switches its own rule") {
    MyMenuP& menu = *game.getGameMenu();
    auto const choose = [&](MSGCode submenu, MSGCode code) {
        MenuItem* const item = menu.getItemByCode(submenu)->m_pSubmenu->getItemByCode(code);
        game.onCommand(code, item);
        game.setGameMenu();
        return item->m_checked;
    };
    type(L"d1-e1");
    CHECK(choose(msg_RULES, msg_HALMA_RULE_3));
    CHECK(engine.m_moveNumber == 0);
    CHECK(choose(msg_SETUP, msg_SQUARE));
    CHECK(game.getSubCode() == (FULL_CAMP_WINS | MUST_JUMP | SQUARE_CAMPS));
    CHECK_FALSE(choose(msg_RULES, msg_HALMA_RULE_1));
    CHECK(game.getSubCode() == (MUST_JUMP | SQUARE_CAMPS));
    CHECK(game.position().pieces[STONE_X].count() == 9);
}

TEST_CASE_FIXTURE(Camps, "a position that Halma can't have is refused with the reason") {
    for (auto const& [x, reason] : {std::pair{L"", L"setup_no_piece"},
                                    {L"h8 g8", L"setup_over"},
                                    {L"a1 a2 a3 a4 a5 a6 a7 a8 b1 b2 b3", L"setup_too_many"}}) {
        CHECK_FALSE(setUpPieces(*this, x, L"e5"));
        CHECK(env.prompt == mylb::getText(reason));
    }
}

TEST_CASE_FIXTURE(Camps, "the computer lets a piece out that it has walled in") {
    start(0);
    REQUIRE(setUpPieces(*this, L"g8 f8 e8 g7 f7 h7 h6 g6 f6 h5", L"h8 a1 b1 c1 a2 b2 a3"));
    while (!game.m_isEnded && engine.m_moveNumber < 100) engine.computer(mtype_PERMANENT);
    CHECK(engine.m_lastResult == move_WIN);
}

TEST_CASE_FIXTURE(Camps, "the largest camp can be emptied before the deadline") {
    start(SQUARE_CAMPS | DEADLINE, 16);
    std::optional<Evacuation> const plan = planEvacuation(game.position(), STONE_X);
    REQUIRE(plan);
    CHECK(plan->moves < game.position().movesToDeadline());

    engine.computer(mtype_PERMANENT);
    CHECK(engine.m_history[0].from == plan->first.from);
    CHECK(engine.m_history[0].to == plan->first.to);
}

// bench_halma plays the larger boards.
TEST_CASE_FIXTURE(Camps, "two computers bring all pieces of a side across") {
    setPlayers(player_COMPUTER, player_COMPUTER);
    for (BoardPlayer& player : board.m_players) player.level = 0;
    for (int const size : {8, 10})
        for (int const options : {0, SQUARE_CAMPS | DEADLINE}) {
            CAPTURE(size);
            CAPTURE(options);
            start(options, size);
            while (!game.m_isEnded && engine.m_moveNumber < 40 * size) engine.computer(mtype_PERMANENT);
            CHECK(engine.m_lastResult == move_WIN);
        }
}
