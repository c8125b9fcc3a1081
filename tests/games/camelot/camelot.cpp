#include "games/camelot/camelot.h"

#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

// White's castle is f1 and g1, Black's f16 and g16.
struct Castles : Program {
    std::wstring names(std::vector<int> const& way) {
        std::wstring text;
        for (int const index : way) text += board.cell(index)->toString(notation_AN);
        return text;
    }

    Camelot& game = begin<Camelot>(settings::Camelot);
};

} // namespace

TEST_CASE("the camelot games have their boards and first moves, and the computer opens from its list") {
    struct {
        GameSettings const& settings;
        int cells;
        size_t moves, listed;
    } const cases[] = {{settings::Camelot, 160, 100, 48},
                       {settings::Cam, 67, 54, 4},
                       {settings::Camette, 23, 22, 10},
                       {settings::Chivalry, 176, 132, 3}};
    Program p;
    for (auto const& [settings, cells, moves, listed] : cases) {
        auto& game = p.begin<CamelotBase>(settings);
        CHECK(game.position().field->cells.count() == cells);
        std::vector<XMove> const legal = p.legalMoves(), first = game.firstMoves();
        CHECK(legal.size() == moves);
        CHECK(first.size() == listed);
        for (XMove const& move : first) CHECK(std::ranges::count(legal, move) == 1);
        p.engine.computer(mtype_PERMANENT);
        CHECK(std::ranges::count(first, XMove{p.engine.m_history[0].from, p.engine.m_history[0].to}));
    }
}

TEST_CASE_FIXTURE(Castles, "one position for each rule of Camelot") {
    struct {
        wchar_t const *white, *black, *moves;
        MoveCode code; // of the last move
    } const cases[] = {
        {L"e5 e6 f8", L"a12", L"e5-g9", move_OK},      // two canters
        {L"f2", L"a12", L"f2-f1", move_INVALID},       // no step into the own castle,
        {L"f5 f4 f2", L"a12", L"f5-f1", move_INVALID}, // and no canter
        {L"f3 a5", L"f2 a12", L"f3-f1", move_OK},      // but a jump
        {L"f1 a5", L"a6", L"a5-a7", move_INVALID},     // leaving it comes before a capture
        {L"f1 a5", L"a6", L"f1-f2", move_OK},
        {L"f1", L"a6", L"f1-g1", move_INVALID},
        {L"e5 a5", L"e6 a12", L"a5-a6", move_INVALID}, // a capture is due
        {L"e5 a5", L"e6 e8 a12", L"e5-e7", move_AGAIN},
        {L"e5 a5", L"e6 e8 a6", L"e5-e7 a5-a7", move_INVALID},
        {L"Ne5 e6", L"e8 a12", L"e5-e7", move_AGAIN},      // a charge
        {L"e5 e6", L"e8 a12", L"e5-e7", move_OK},          // a man has none
        {L"Ne5", L"e7 a12", L"e5-e6", move_OK},            // nor does a step begin one
        {L"Ne5 e6 a5", L"e8 a6", L"e5-e7 e7-e9", move_OK}, // in place of another capture
        {L"Ne5 f5 a5", L"e8 a6", L"e5-g5", move_INVALID},
        {L"Ne5 f7", L"e6 e8 a12", L"e5-e7 e7-g7", move_INVALID}, // no canter after a jump
        {L"f14 a5", L"f15 g15", L"f14-f16", move_OK},            // the enemy's castle ends the jumps
        {L"f16 a5", L"a12", L"f16-f15", move_INVALID},
        {L"f16 g15", L"a12", L"g15-g16", move_WIN},
        {L"e5 a5", L"e6", L"e5-e7", move_WIN},
        {L"e5", L"e6", L"e5-e7", move_NULL},
        {L"e5", L"f1", L"e5-e6", move_WIN}, // Black's only piece has to stay
    };
    for (auto const& [white, black, moves, code] : cases) {
        CAPTURE(std::wstring(white) + L": " + moves);
        REQUIRE(setUpPieces(*this, white, black));
        CHECK(typeMoves(*this, moves) == code);
    }
}

TEST_CASE_FIXTURE(Castles, "a charge is played by clicks, and its whole way is kept") {
    REQUIRE(setUpPieces(*this, L"Nc5 d5 e6", L"e8 f10 a12"));
    CHECK(names(game.wayOf({cell(L"c5")->m_index, cell(L"e7")->m_index})) == L"c5e5e7");
    for (wchar_t const* name : {L"c5", L"e7", L"e7", L"e9", L"e9", L"g11", L"g11"}) click(cell(name));
    CHECK(engine.m_sideToMove == STONE_O);
    CHECK(names(game.lastWay()) == L"c5e5e7e9g11");
    engine.back(false, 1);
    CHECK(names(game.lastWay()) == L"c5e5e7e9");
}

TEST_CASE_FIXTURE(Castles, "a piece that may not move is told why") {
    for (auto const& [white, picked, reason] : {std::tuple{L"e5 a5", L"a5", L"must_take"},
                                                {L"f1 a5", L"a5", L"camelot_leave_castle"},
                                                {L"f16 a5", L"f16", L"camelot_stays"}}) {
        REQUIRE(setUpPieces(*this, white, L"e6"));
        click(cell(picked));
        CHECK(env.prompt == mylb::getText(reason));
        CHECK(env.prompt != L"");
    }
}

TEST_CASE_FIXTURE(Castles, "a position that Camelot can't have is refused with the reason") {
    for (auto const& [white, reason] :
         {std::pair{L"", L"setup_no_piece"},
          {L"f16 g16", L"setup_over"},
          {L"f16", L"setup_stuck"},
          {L"a4 b4 c4 d4 e4 f4 g4 h4 i4 j4 k4 a5 b5 c5 d5 e5 f5 g5 h5 i5 j5", L"setup_too_many"}}) {
        CHECK_FALSE(setUpPieces(*this, white, L"a12"));
        CHECK(env.prompt == mylb::getText(reason));
    }
}

TEST_CASE_FIXTURE(Castles, "from a position that was set up the computer runs to the castle") {
    REQUIRE(setUpPieces(*this, L"f16 g12 a5", L"a8 l8"));
    while (!game.m_isEnded && engine.m_moveNumber < 10) engine.computer(mtype_PERMANENT);
    CHECK(game.m_result == result_X_WON);
}
