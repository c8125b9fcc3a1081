// Amazons, morris, Lines and Fields of action, the musketeers, Cavalieri, Blue and Gray; and the ends of
// Breakthrough and Stack 4.
#include "base/random.h"
#include "base/text.h"
#include "core/play/endreason.h"
#include "countmoves.h"
#include "games/amazons/amazons.h"
#include "games/loa/foa.h"
#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

struct Setup {
    GameSettings const* game;
    std::wstring x = {}, o = {}; // cells; "Qe1" is a captain. None: the start
    std::wstring blocked = {};
    STONE side = STONE_X;
    int subCode = -1;
};

bool setUp(Program& p, Setup const& setup) {
    BaseGame& game = p.begin(*setup.game);
    game.setChosenSubCode(setup.subCode < 0 ? setup.game->subCode : setup.subCode);
    p.engine.startNewGame();
    return setup.x.empty() || setUpPieces(p, setup.x, setup.o, setup.side, setup.blocked);
}

// Arrows round j1, a10 and j10.
std::wstring const WALLS = L"i1 i2 j2 a9 b9 b10 i9 j9 i10";

} // namespace

TEST_CASE("the first moves") {
    using namespace settings;
    Program p;
    for (auto const& [setup, count] :
         std::vector<std::pair<Setup, size_t>>{{{&settings::Amazons}, 80},
                                               {{&NineMenMorris}, 24},
                                               {{&TwleveMenMorris}, 24},
                                               {{&Loa}, 36},
                                               {{.game = &Loa, .subCode = 1}, 32},
                                               {{&Cavalieri_all_assalto}, 46},
                                               {{&Musketeers}, 8},
                                               {{&GrayBlue}, 25}}) {
        setUp(p, setup);
        CAPTURE(p.base.m_pGame->m_displayName);
        CHECK(p.legalMoves().size() == count);
    }
    CHECK(countMoves(AmazonsPosition::start(), STONE_X, 2) == 2176);

    BaseGame& loa = p.begin(Loa);
    loa.setSizes(7, 7);
    p.engine.startNewGame();
    CHECK(loa.toFEN() == L"1xX1Xx1/x5X/X5x/7/X5x/x5X/1Xx1xX1 B");
}

TEST_CASE("what a move leads to") {
    using namespace settings;
    struct Case {
        Setup setup;
        std::wstring moves;
        MoveCode code;
        std::wstring reason = {};
    };
    auto const *const amazons = &settings::Amazons, *const nine = &NineMenMorris,
                      *const knights = &Cavalieri_all_assalto;
    Program p;
    for (Case const& c : std::vector<Case>{
             {{amazons}, L"d1-d7 d7-d1", move_OK},
             {{amazons}, L"d1-d7 g1-g2", move_INVALID},
             {{amazons, L"d4 g7 h2 j5", L"a1 j1 a10 j10", WALLS + L" a2 b2"}, L"d4-d3 d3-b1", move_WIN},
             // Shut in: the mover alone, and both sides.
             {{amazons, L"b1 j1 a10 j10", L"e5 f5 e6 f6", WALLS + L" a2 b2 c1 c2"},
              L"b1-a1 a1-b1",
              move_LOSE},
             {{amazons, L"a1 j1 a10 j10", L"a2 b2 c2 c1", WALLS + L" a3 b3 c3 d3 d2 d1"},
              L"a1-b1 b1-a1",
              move_WIN},

             {{nine}, L"a1 b2 d1 d2 g1", move_AGAIN},
             {{nine}, L"b1", move_INVALID},
             {{nine}, L"a1 d1 b2 g1 c3", move_OK},
             {{&TwleveMenMorris}, L"a1 d1 b2 g1 c3", move_AGAIN},
             {{nine, L"a1 d1 g4 c5", L"b6 d6 f6 e3"}, L"g4-g1 d6", move_INVALID},
             {{nine, L"a1 d1 g4 c5", L"b6 d6 f6"}, L"g4-g1 d6", move_WIN, L"Two men are too few for a mill"},
             {{nine, L"a1 d1 g4", L"b6 d6 f6"}, L"a1-e5", move_OK},
             {{nine, L"a1 d1 g4", L"b6 d6 f6", L"", STONE_X, 1}, L"a1-e5", move_INVALID},
             // Three men without a free neighbour lose only where they can't fly.
             {{nine, L"a4 d2 f4 e5", L"a1 d1 g1"}, L"f4-g4", move_OK},
             {{nine, L"a4 d2 f4 e5", L"a1 d1 g1", L"", STONE_X, 1},
              L"f4-g4",
              move_WIN,
              L"Black has no move left"},
             {{&TwleveMenMorris},
              L"a1 d1 g1 g4 g7 d7 a7 a4 d2 b2 f4 f2 d6 f6 b4 b6 c3 d3 e3 e4 e5 d5 c5 c4",
              move_WIN,
              L"White has no move left"},

             {{&Loa, L"c3 a3 c4 h8", L"d3 c8 g1"}, L"c3-c6", move_OK},
             {{&Loa, L"c3 a3 c4 h8", L"d3 c8 g1"}, L"c3-f3", move_INVALID},
             {{&Loa, L"c4 d4 e6", L"e4 g1 h1"}, L"e6-e4", move_WIN, L"All pieces are joined"},
             {{&Loa, L"a1 b1 e6", L"e4 g1 h1"}, L"e6-e4", move_LOSE},
             {{&Loa, L"a2 b2 b1 g1 g2 h3", L"a1 h1"}, L"h3-h1", move_LOSE},
             {{&Loa, L"a2 b2 b1 g1 g2 g3", L"a1 h1"}, L"g3-h2", move_WIN, L"White has no move left"},

             {{&Musketeers, L"a2 c2 e3", L"e2 b5 a5"},
              L"e3-e2",
              move_LOSE,
              L"The musketeers stand in one line"},
             {{&Musketeers, L"a1 c3 e4", L"e5 a5"}, L"e4-e5", move_WIN},
             {{&Musketeers, L"a1 c3 e4", L"e5 d4 a5"}, L"e4-e5", move_OK}, // one can step in from the side
             {{&Musketeers, L"a1 c3 e4", L"e5 a5", L"", STONE_O}, L"e5-d5", move_LOSE},
             {{&Musketeers, L"a2 b1 c3", L"a1 c4"}, L"c3-c4", move_AGAIN}, // a1 has no step

             {{&Breakthrough, L"d7", L"a6"}, L"d7-c8", move_WIN, L"A pawn has broken through"},
             {{&Breakthrough, L"d4", L"e5"}, L"d4-e5", move_WIN, L"Black has no piece left"},

             {{knights, L"d6", L"e8 a6"}, L"d6-c8", move_WIN, L"A knight has reached the far row"},
             {{knights, L"d4", L"e6"}, L"d4-e6", move_WIN, L"Black has no piece left"},

             {{&GrayBlue, L"Qd6 g2", L"Qe9 g3"}, L"d6-e5", move_INVALID},
             {{&GrayBlue, L"Qd6 g2", L"Qe9"}, L"d6-e5", move_WIN, L"A captain has reached the centre"},
             {{&GrayBlue, L"Qe1 g2 a2", L"Qe9 g3 h4 a3"}, L"g2-g4 a2-a4", move_INVALID},
             {{&GrayBlue, L"Qe1 g2 a2", L"Qe9 g3 h4 a3"}, L"g2-g4 g4-i4", move_OK},
             {{&GrayBlue, L"Qe1 e3", L"Qe9 e4"}, L"e3-e5", move_INVALID},
             {{&GrayBlue, L"Qe1 f7", L"Qe9"}, L"f7-f8", move_WIN, L"Black has no move left"},
             {{&GrayBlue, L"Qd3", L"Qe9", L"", STONE_X, 0}, L"d3-d4", move_OK},
             {{&GrayBlue, L"Qd4", L"Qe9", L"", STONE_X, 0},
              L"d4-c5",
              move_WIN,
              L"A captain is four steps ahead"},
             {{&GrayBlue, L"Qd4", L"Qe9"}, L"d4-c5", move_OK},
         }) {
        CAPTURE(c.setup.x);
        CAPTURE(c.moves);
        REQUIRE(setUp(p, c.setup));
        CHECK(typeMoves(p, c.moves) == c.code);
        if (!c.reason.empty()) CHECK(nuvik::whyEnded(p.engine) == c.reason);
    }
}

TEST_CASE("positions that can't be set up") {
    using namespace settings;
    Program p;
    for (auto const& [setup, prompt] : std::vector<std::pair<Setup, std::wstring>>{
             {{&settings::Amazons, L"a1 b1 c1", L"a5 b5 c5 d5"}, L"Each side needs four amazons"},
             {{&NineMenMorris, L"a1 d1", L"a7 d7 g7"}, L"Each side needs at least three men"},
             {{&NineMenMorris, L"a1 d1 b1", L"a7 d7 g7"}, L"Men stand only on the points"},
             {{&Loa, L"a1 b2", L"a5 h8"}, L"This position is the end of a game"},
             {{&Musketeers, L"a1 c3", L"a2"}, L"There have to be three musketeers"},
             {{&Cavalieri_all_assalto, L"a8", L"c5"}, L"This position is the end of a game"},
             {{&Breakthrough, L"a8", L"c5"}, L"This position is the end of a game"},
             {{&Stack4, L"a2", L"b1"}, L"No stone may hang in the air"},
             {{&Stack4, L"a1 a2 a3 a4", L"b1"}, L"This position is the end of a game"},
             {{&GrayBlue, L"Qa1", L"Qe9"}, L"Each side needs one captain, on its own path"},
             {{&GrayBlue, L"Qe1 Qd2", L"Qe9"}, L"Each side needs one captain, on its own path"},
             {{&GrayBlue, L"Qe1 e5", L"Qe9"}, L"No guard may stand on the centre"}}) {
        CHECK_FALSE(setUp(p, setup));
        CHECK(p.env.prompt == prompt);
    }
}

TEST_CASE("the computer at its default level") {
    using namespace settings;
    struct Case {
        Setup setup;
        std::wstring moves, target;
    };
    Program p;
    for (Case const& c : std::vector<Case>{
             {{&NineMenMorris}, L"a1 d6 d1", L"g1"},
             {{&NineMenMorris}, L"a1 d6 d1 b6", L"g1"},
             {{&TwleveMenMorris}, L"a1 d6 c3", L"b2"},
             {{&NineMenMorris, L"a1 d1 g4 c5", L"b6 d7 f4 e3"}, L"", L"g1"},
             {{&NineMenMorris, L"d7 a4 g4 d2 b6 f6 d5", L"a7 g7 a1 g1"}, L"", L"d1"}, // blockade
             {{&NineMenMorris, L"d5 e5 c4", L"a7 d7 g4 g1"}, L"", L"g7"}, // a mill would let three men fly
             {{&Cavalieri_all_assalto, L"c4 b1", L"e8 h7 a7"}, L"c4-d6", L"d6"},
             {{&GrayBlue, L"Qe7 a1", L"Qe9 c6 h8", L"", STONE_O}, L"", L"d6"}}) {
        CAPTURE(c.moves);
        REQUIRE(setUp(p, c.setup));
        typeMoves(p, c.moves);
        p.engine.computer(mtype_PERMANENT);
        CHECK(p.engine.m_history[p.engine.m_moveNumber - 1].to == p.cell(c.target)->m_index);
    }

    constexpr int GAMES = 20;
    int won = 0;
    mylb::seedRandom(1);
    for (int i = 0; i < GAMES; ++i) {
        BaseGame const& game = p.begin(Musketeers);
        while (!game.m_isEnded) {
            std::vector<XMove> const moves = p.legalMoves();
            if (p.engine.m_sideToMove == STONE_X)
                p.engine.computer(mtype_PERMANENT);
            else
                p.play(moves[mylb::getMyRandValue(int(moves.size()))]);
        }
        won += game.m_result == result_X_WON;
    }
    CHECK(won > GAMES * 3 / 4);
}

TEST_CASE("Amazons: the amazon stays picked for her arrow, and the cells tell distances") {
    Program p;
    BaseGame& game = p.begin(settings::Amazons);
    MenuItem& ownership = *game.getGameMenu()->m_items[0]->m_pSubmenu->m_items[1];
    game.onCommand(0, &ownership);
    CHECK(p.cell(L"d3")->m_mark == 2);
    CHECK(p.cell(L"d9")->m_mark2 == 5);

    p.drag(p.cell(L"d1"), p.cell(L"d7"));
    CHECK(p.board.m_pSelectedFrom == p.cell(L"d7"));
    CHECK(p.cell(L"d6")->m_mark == 1);
    p.click(p.cell(L"g7"));
    p.click(p.cell(L"g7"));
    CHECK(p.cell(L"g7")->m_stone == STONE_BLOCKED);
    p.engine.back(false, 1);
    CHECK(p.board.m_pSelectedFrom == p.cell(L"d7"));

    p.engine.startNewGame();
    p.engine.computer(mtype_PERMANENT);
    CHECK(game.m_pOpening);
}

TEST_CASE("morris tells of a removal, and of the men in hand") {
    Program p;
    BaseGame const& game = p.begin(settings::NineMenMorris);
    typeMoves(p, L"a1 b2 d1 d2 g1");
    CHECK(p.env.prompt == L"Select enemy stone to be removed");
    CHECK(game.getStoneInfo(STONE_X) == 6);
    CHECK(game.getStoneInfo(STONE_O) == 7);
    typeMoves(p, L"b2");
    CHECK(p.env.prompt == L"");
}

TEST_CASE("morris tells each person when the last man is dropped, after its removal") {
    Program p;
    struct Notes : MyEnv {
        void note(std::wstring const& text, int) override { count += text == L"Drop phase is over"; }
        int count = 0;
    } notes;
    p.begin(settings::NineMenMorris);
    typeMoves(p, L"a1 a4 d1 d2 a7 d7 g7 g4 b2 b4 b6 d6 f6 f4 c3 d3 g1");
    CHECK(notes.count == 0);
    typeMoves(p, L"d3");
    CHECK(notes.count == 1);
    typeMoves(p, L"e5 c3-d3 e5-d5");
    CHECK(notes.count == 2);
}

TEST_CASE("Fields of action: a lone stone's long move, and five numbers in a row") {
    FoaPosition lone;
    lone.men[STONE_X] = nuvik::bit(0);
    lone.men[STONE_O] = nuvik::bit(13) | nuvik::bit(14); // beside f1 and g1
    CHECK(countMoves(lone, STONE_X, 1) == 3 + 2);

    for (int const first : {1, 8}) {
        FoaPosition position = FoaPosition::start();
        for (int i = 0, from = 8; i < FoaPosition::RUN_TO_WIN; ++i) {
            int const to = int(position.numbers.rend() -
                               std::find(position.numbers.rbegin(), position.numbers.rend(), first + i)) -
                           1;
            CHECK(position.play(STONE_X, {std::exchange(from, to), to}) == (i == 4 ? move_WIN : move_OK));
        }
    }
}
