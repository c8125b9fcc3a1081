// The rules of the small games, each by a few positions.
#include "base/random.h"
#include "base/text.h"
#include "core/play/endreason.h"
#include "pieces.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

// Rows from the first: "xo../.#..". What is missing is free.
bool setUp(Program& p, std::wstring const& rows) {
    std::wstring cells = L"x";
    for (std::wstring row : mylb::splitByWords(rows, L"/")) {
        row.resize(std::max<size_t>(row.size(), p.board.m_cols), L'.');
        cells += row;
    }
    cells.resize(p.board.m_cellCount + 1, L'.');
    p.engine.startNewGame(cells, {});
    return !p.base.m_pGame->m_boardSetup.empty();
}

// With best play, by trying everything.
bool moverWins(Program& p) {
    for (XMove const& move : p.legalMoves()) {
        MoveCode const code = p.play(move);
        bool const wins = code == move_WIN || (code == move_OK && !moverWins(p));
        p.engine.back(false, 1);
        if (wins) return true;
    }
    return false;
}

} // namespace

TEST_CASE("Small games: first moves") {
    Program p;
    for (auto const& [settings, moves] : {std::pair{&settings::Clobber, 112u},
                                          {&settings::Zonesh, 8},
                                          {&settings::Entropy, 35},
                                          {&settings::Neutron, 13},
                                          {&settings::Bluenile, 61},
                                          {&settings::Barrier, 49}}) {
        p.begin(*settings);
        CHECK(p.legalMoves().size() == moves);
    }
}

TEST_CASE("Stack 4 stands upright, however other boards are turned") {
    Program p;
    p.board.setRowStartFromTop(true);
    p.begin(settings::Stack4);
    p.board.setSizes(500, 500);
    CHECK(p.cell(L"a1")->m_y > p.cell(L"a2")->m_y);
}

TEST_CASE("Small games: what the last of some moves answers") {
    struct {
        GameSettings const& settings;
        int subCode;
        wchar_t const *rows, *moves;
        MoveCode code;
    } const cases[] = {
        {settings::Clobber, 0, L"xo.o", L"a1-b1", move_WIN},
        {settings::Clobber, 0, L"xxo", L"a1-b1", move_INVALID},
        {settings::Clobber, 2, L"xxo", L"a1-b1", move_OK},
        {settings::Clobber, 1, L"", L"a1-a2", move_INVALID},
        {settings::Barrier, 6, L"x/////......o", L"a1-b1 b1-b3", move_OK},
        {settings::Barrier, 6, L"x/////......o", L"a1-b1 b1-b2", move_INVALID},
        {settings::Barrier, 6, L"x/.#////......o", L"a1-b1", move_LOSE},
        {settings::Barrier, 4, L"x/.#////......o", L"a1-b1 b1-b3", move_OK},
        {settings::Barrier, 6, L"xo", L"a1-c1", move_INVALID},
        {settings::Barrier, 2, L"xo", L"a1-c1", move_AGAIN},
        {settings::Barrier, 6, L"o.x/#", L"c1-b1", move_WIN},
        {settings::Bluenile, 0, L"", L"1 2 7", move_INVALID},
        {settings::Bluenile, 0, L"", L"1 2 8", move_OK},
        {settings::Bluenile, 0, L"", L"12 6 1 2", move_OK},
        {settings::Zonesh, 0, L"x////.o", L"1-8", move_INVALID},
        {settings::Zonesh, 0, L"////o...x", L"29-36", move_WIN},
        {settings::Zonesh, 0, L"xo", L"1-2", move_WIN},
        {settings::CatsDogs, 0, L"o", L"2", move_INVALID},
        {settings::CatsDogs, 0, L"o", L"10", move_OK},
        {settings::Entropy, 0, L"xx///.o/oo", L"b1-e1", move_WIN},
        {settings::Entropy, 0, L"xx..x///.o/oo", L"b1-b2", move_INVALID},
        {settings::Entropy, 0, L"xx..x///.o/oo", L"b1-d1", move_OK},
        {settings::Neutron, 12, L"", L"a1-a4 c3-a3 a5-d2", move_OK},
        {settings::Neutron, 12, L"", L"a1-a3", move_INVALID},
        {settings::Neutron, 12, L"x//..#//o", L"c3-c5", move_WIN},
        {settings::Neutron, 14, L"x//..#//o", L"c3-c5", move_LOSE},
        {settings::Neutron, 4, L"x//..#//.o", L"c3-e3 a1-a4", move_OK},
    };
    Program p;
    p.engine.m_handleEnd = false;
    for (auto const& c : cases) {
        std::wstring const game = c.settings.key, moves = c.moves;
        CAPTURE(game);
        CAPTURE(moves);
        p.begin(c.settings).setSubCode(c.subCode);
        p.engine.startNewGame();
        if (*c.rows) REQUIRE(setUp(p, c.rows));
        CHECK(typeMoves(p, moves) == c.code);
    }
}

TEST_CASE("Small games: the prompt names the step that is due, the result its reason") {
    Program p;
    p.begin(settings::Barrier);
    for (auto const* move : {L"d4", L"a1", L"d4-d6"}) p.type(move);
    CHECK(p.env.prompt == L"Now one cell to the side");

    p.begin(settings::Neutron);
    p.type(L"a1-a4");
    CHECK(p.env.prompt == L"Move the neutron");
    CHECK(p.type(L"c3-a1") == move_WIN);
    CHECK(nuvik::whyEnded(p.engine) == L"The neutron has reached a goal row");

    p.begin(settings::Zonesh);
    REQUIRE(setUp(p, L"////o...x"));
    p.type(L"29-36");
    CHECK(nuvik::whyEnded(p.engine) == L"A stone has reached the far corner");
    p.engine.back(false, 1);
    p.engine.forward(false, 1);
    CHECK(nuvik::whyEnded(p.engine) == L"A stone has reached the far corner"); // replayed, too
}

TEST_CASE("Small games: a model of blocked cells takes places away, and stays after a take-back") {
    Program p;
    for (GameSettings const* const settings : {&settings::Bluenile, &settings::CatsDogs}) {
        BaseGame& game = p.begin(*settings);
        game.m_preferredVariant = 2;
        p.engine.startNewGame();
        std::vector<XMove> const places = p.legalMoves();
        CHECK(std::ssize(places) < p.board.m_cellCount);
        p.play(places.back());
        p.engine.back(false, 1);
        CHECK(p.legalMoves() == places);
    }
}

TEST_CASE("Small games: set-ups that are refused") {
    Program p;
    for (auto const& [settings, rows] : {std::pair{&settings::Barrier, L"xx.o"},
                                         {&settings::Barrier, L"x"},
                                         {&settings::Neutron, L"x//##//o"},
                                         {&settings::Neutron, L"x////o"},
                                         {&settings::Bluenile, L"xo"}}) {
        p.begin(*settings);
        CHECK_FALSE(setUp(p, rows));
    }
}

TEST_CASE("Small games: the computer wins an ending that it can see through") {
    Program p;
    p.engine.m_handleEnd = false;
    BaseGame& game = p.begin(settings::Clobber);
    game.setSizes(4, 4);
    game.setLevel(game.m_levelCount - 1);
    mylb::seedRandom(3);
    for (int round = 0; round < 6; ++round) {
        p.engine.startNewGame();
        while (!game.m_isEnded && p.legalMoves().size() > 6) p.play(p.legalMoves()[mylb::getMyRandValue(6)]);
        if (game.m_isEnded) continue;
        STONE const winner = moverWins(p) ? p.engine.m_sideToMove : otherSide(p.engine.m_sideToMove);
        while (!game.m_isEnded) p.engine.computer(mtype_PERMANENT);
        CHECK(p.engine.m_history[p.engine.m_moveNumber - 1].side == winner);
    }
}
