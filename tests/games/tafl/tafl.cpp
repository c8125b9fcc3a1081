#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

// The king, then his men, then the attackers, by their cells. The mover is to move.
bool setUp(Program& p, STONE attackers, STONE mover, std::wstring const& defenders,
           std::wstring const& others) {
    std::wstring const army = defenders.empty() ? L"" : L'K' + defenders;
    return attackers == STONE_X ? setUpPieces(p, others, army, mover) : setUpPieces(p, army, others, mover);
}

struct Variant {
    GameSettings const& settings;
    STONE attackers;
    int subCode = 0;

    void begin(Program& p) const {
        BaseGame& game = p.begin(settings);
        game.setSizes(9, 9);
        game.setSubCode(subCode);
        p.engine.startNewGame();
    }
};
Variant const TABLUT{settings::Tablut, STONE_O}, TAWLBWRDD{settings::Tawlbwrdd, STONE_X},
    HNEFATAFL{settings::Hnefatafl, STONE_X}, BRANDUB{settings::Brandub, STONE_X},
    BRANDUB_2{settings::Brandub, STONE_X, 2}, ARD_RI{settings::ArdRi, STONE_O},
    ARD_RI_CORNER{settings::ArdRi, STONE_O, 2};

} // namespace

TEST_CASE("Tafl: first moves") {
    Program p;
    struct {
        GameSettings const& settings;
        int subCode;
        size_t moves;
    } const cases[] = {{settings::Tablut, 0, 56},     {settings::Tawlbwrdd, 0, 136},
                       {settings::Hnefatafl, 0, 116}, {settings::Brandub, 0, 40},
                       {settings::Brandub, 1, 32},    {settings::ArdRi, 0, 8}};
    for (auto const& c : cases) {
        p.begin(c.settings).setSubCode(c.subCode);
        p.engine.startNewGame();
        CHECK(p.legalMoves().size() == c.moves);
    }
}

TEST_CASE("Tafl: what sets the games apart") {
    enum Outcome { nothing, takes, wins };
    struct {
        Variant const& variant;
        wchar_t const *defenders, *attackers, *move;
        Outcome outcome;
    } const cases[] = {
        // the king beside the throne, with three attackers
        {TABLUT, L"e6 b2", L"d6 f6 e8", L"e8-e7", wins},
        {HNEFATAFL, L"e6 b2", L"d6 f6 e8", L"e8-e7", nothing},
        {BRANDUB_2, L"d5 b2", L"c5 e5 d7", L"d7-d6", wins},
        // between two
        {TABLUT, L"c7 b2", L"b7 d9", L"d9-d7", nothing},
        {TAWLBWRDD, L"c7 b2", L"b7 d9", L"d9-d7", wins},
        {BRANDUB, L"d5 b2", L"c5 e7", L"e7-e5", wins},
        {BRANDUB_2, L"d5 b2", L"c5 e7", L"e7-e5", nothing},
        {ARD_RI, L"c5 b2", L"b5 d6", L"d6-d5", nothing},
        // a man against the empty throne, and against a corner
        {TABLUT, L"b2 e6", L"a7", L"a7-e7", takes},
        {BRANDUB, L"b2 d5", L"a6", L"a6-d6", nothing},
        {BRANDUB_2, L"b2 d5", L"a6", L"a6-d6", takes},
        {TABLUT, L"e5 b1", L"c3", L"c3-c1", nothing},
        {HNEFATAFL, L"e5 b1", L"c3", L"c3-c1", takes},
        {ARD_RI_CORNER, L"d4 b1", L"c2", L"c2-c1", takes},
        // the king as the far piece
        {TABLUT, L"c3 e2", L"d3 h8", L"e2-e3", nothing},
        {HNEFATAFL, L"c3 e2", L"d3 h8", L"e2-e3", takes},
        // escapes, and a side that can't move
        {TABLUT, L"c3", L"h8", L"c3-c1", wins},
        {HNEFATAFL, L"c3", L"h8", L"c3-c1", nothing},
        {HNEFATAFL, L"c1", L"h8", L"c1-a1", wins},
        {TABLUT, L"e5 a2 b3", L"a1", L"b3-b1", wins},
    };
    Program p;
    p.engine.m_handleEnd = false;
    for (auto const& c : cases) {
        std::wstring const move = c.move, game = c.variant.settings.key;
        CAPTURE(game);
        CAPTURE(move);
        c.variant.begin(p);
        bool const attacks = std::wstring(c.attackers).find(move.substr(0, 2)) != move.npos;
        STONE const attackers = c.variant.attackers;
        REQUIRE(setUp(p, attackers, attacks ? attackers : otherSide(attackers), c.defenders, c.attackers));
        int const before = p.board.calculateTotals();
        CHECK(p.type(move) == (c.outcome == wins ? move_WIN : move_OK));
        CHECK(before - p.board.calculateTotals() == (c.outcome == takes));
    }
}

TEST_CASE("Tafl: a repetition is refused and named") {
    Program p;
    p.begin(settings::Tablut);
    for (int round = 0; round < 2; ++round)
        for (auto const* move : {L"e7-f7", L"d9-c9", L"f7-e7", L"c9-d9"}) REQUIRE(p.type(move) == move_OK);
    CHECK(p.legalMoves().size() == 55);
    p.drag(p.cell(L"e7"), p.cell(L"f7"));
    CHECK(p.env.prompt == L"Repetition");
    CHECK(p.engine.m_moveNumber == 8);
}

TEST_CASE("Tafl: positions that can't be set up") {
    Program p;
    BRANDUB.begin(p);
    CHECK_FALSE(setUp(p, STONE_X, STONE_X, L"", L"a3"));
    CHECK(p.env.prompt == L"King is missing");
    CHECK_FALSE(setUp(p, STONE_X, STONE_X, L"b2", L"d4"));
    CHECK(p.env.prompt == L"Invalid stone in central");
    CHECK_FALSE(setUp(p, STONE_X, STONE_X, L"b2 c2 d2 e2 f2 g2", L"a3"));
    CHECK(p.env.prompt == L"Too many stones");
    CHECK_FALSE(setUp(p, STONE_X, STONE_X, L"b2", L"a1"));
    CHECK(p.env.prompt == L"Only the king may stand on a corner");
}

TEST_CASE("Tafl: the computer sees the king's ways") {
    struct {
        Variant const& variant;
        bool attacks;
        wchar_t const *defenders, *attackers, *target;
    } const cases[] = {{TABLUT, true, L"c3 b3 c4 d3", L"h2 h8", L"c2"},
                       {TAWLBWRDD, true, L"c3 c4 c2", L"b3 d8", L"d3"},
                       {TABLUT, false, L"c3 b3 c4 c2", L"h3 d9 d1 e9 e1 f9 f1", L"g3"}};
    Program p;
    for (auto const& c : cases) {
        c.variant.begin(p);
        STONE const attackers = c.variant.attackers;
        REQUIRE(setUp(p, attackers, c.attacks ? attackers : otherSide(attackers), c.defenders, c.attackers));
        p.engine.computer(mtype_PERMANENT);
        CHECK(p.engine.m_history[0].to == p.cell(c.target)->m_index);
    }
}

// Both moves open a line to the edge. The first can be closed again.
TEST_CASE("Tafl: a way out that can be closed is neither taken for a win nor promised as one") {
    struct {
        wchar_t const* fen;
        bool wins;
    } const cases[] = {{L"3ppp3/4p4/1p1P3p1/p3P4/p1P1K2pp/1P4P1p/p2PPP3/2p6/3ppp3 W", false},
                       {L"3pp4/9/9/4p4/p1PK4p/9/9/9/3pp4 W", true}};
    Program p;
    for (auto const& c : cases) {
        CAPTURE(c.fen);
        p.begin(settings::Tablut).setLevel(1);
        REQUIRE(p.base.m_pGame->fromFEN(c.fen));
        p.engine.computer(mtype_PRE_MOVE);
        CHECK((p.base.m_pGame->m_moveClass == class_WILL_WIN) == c.wins);
        CHECK((p.engine.why().find(L"will win") != std::wstring::npos) == c.wins);
    }
}

TEST_CASE("Breakthru: two slides a turn, and taking the flagship wins") {
    Program p(Program::ALL);
    p.begin(settings::Breakthru);
    REQUIRE(setUp(p, STONE_X, STONE_X, L"f6", L"e3 g2 h3"));
    CHECK(p.type(L"e3-e5") == move_AGAIN);
    CHECK(p.type(L"e5-f6") == move_INVALID);
    CHECK(p.type(L"g2-g3") == move_OK);
    CHECK(p.type(L"f6-f4") == move_OK);
    CHECK(p.type(L"e5-f4") == move_WIN);
}
