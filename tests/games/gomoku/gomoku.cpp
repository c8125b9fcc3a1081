#include "games/gomoku/gomoku.h"
#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <set>

namespace {

struct Five : Program {
    BaseGame& game;

    explicit Five(GameSettings const& settings, int subCode = -1)
        : game(begin(settings)) {
        if (subCode >= 0) game.setChosenSubCode(subCode);
        engine.startNewGame();
    }

    // The first side is to move, unless another is named.
    void setUp(std::wstring const& x, std::wstring const& o, STONE side = STONE_X) {
        REQUIRE(setUpPieces(*this, x, o, side));
    }

    MoveCode put(std::wstring const& name) { return play({-1, cell(name)->m_index}); }
    void putAll(std::wstring const& names) {
        for (std::wstring const& name : wordsOf(names)) REQUIRE(put(name) == move_OK);
    }

    std::wstring computersMove() {
        REQUIRE(engine.computer(mtype_PERMANENT) != move_INVALID);
        return board.cell(engine.m_history[engine.m_moveNumber - 1].to)->toString(notation_AN);
    }
    int count(STONE stone) { return int(std::ranges::count(board.cells(), stone, &CELL::m_stone)); }
};

constexpr GameSettings const* FAMILY[] = {&settings::Gomoku, &settings::Renju, &settings::Pente,
                                          &settings::KPente};

} // namespace

TEST_CASE("five in a row: the opening rules") {
    struct {
        GameSettings const& settings;
        int rule;
        size_t first, second, third;
    } const cases[] = {{settings::Gomoku, 0, 225, 224, 223}, {settings::Gomoku, 1, 1, 224, 223},
                       {settings::Gomoku, 2, 1, 8, 200},     {settings::Gomoku, 3, 1, 8, 192},
                       {settings::KPente, 2, 1, 224, 200},   {settings::Renju, 0, 1, 224, 223}};
    for (auto const& c : cases) {
        CAPTURE(c.rule);
        Five p(c.settings, c.rule);
        p.game.setLevel(0);
        CHECK(p.legalMoves().size() == c.first);
        CHECK(p.computersMove() == L"h8");
        CHECK(p.legalMoves().size() == c.second);
        p.putAll(L"h9");
        CHECK(p.legalMoves().size() == c.third);
        p.computersMove();
        CHECK(p.legalMoves().size() == 222);
    }
    Five p(settings::Gomoku, 0);
    p.game.setSizes(20, 20);
    p.engine.startNewGame();
    CHECK(p.computersMove() == L"k11");
}

TEST_CASE("five in a row: what wins") {
    struct {
        GameSettings const& settings;
        int subCode;
        wchar_t const* stones;
        int lit;
    } const cases[] = {
        {settings::Gomoku, 1, L"f8 g8 i8 j8", 5},
        {settings::Gomoku, 1, L"e8 f8 g8 i8 j8", 0},
        {settings::Gomoku, 65, L"e8 f8 g8 i8 j8", 6},
        {settings::Gomoku, 1, L"e8 f8 g8 i8 j8 h4 h5 h6 h7", 5}, // a five beside a six
        {settings::Pente, 1, L"e8 f8 g8 i8 j8", 0},
        {settings::Renju, 0, L"e8 f8 g8 i8 j8", 0},
    };
    for (auto const& c : cases) {
        CAPTURE(std::wstring(c.stones));
        Five p(c.settings, c.subCode);
        p.setUp(L"a1", c.stones, STONE_O);
        CHECK(p.put(L"h8") == (c.lit ? move_WIN : move_OK));
        CHECK(p.count(STONE_O_MARKED) == c.lit);
    }
}

TEST_CASE("five in a row: the last free point draws") {
    Five p(settings::Gomoku);
    p.board.setSetupMode(setup_EDITING);
    for (CELL& cell : p.board.cells().subspan(2)) cell.m_stone = STONE((cell.m_col / 2 + cell.m_row) % 2);
    REQUIRE(p.board.setSetupMode(setup_PLAYED));
    CHECK(p.engine.computer(mtype_PERMANENT) == move_OK);
    CHECK(p.play(p.legalMoves().at(0)) == move_NULL);
}

TEST_CASE("Renju: fouls") {
    struct {
        char const* what;
        wchar_t const *x, *o, *point;
        MoveCode code;
    } const cases[] = {
        {"two threes", L"g8 i8 h7 h9", L"a1", L"h8", move_INVALID},
        {"broken threes", L"e8 f8 h9 h11", L"a1", L"h8", move_INVALID},
        {"a broken three with little room", L"e8 f8 h7 h9", L"c8 j8", L"h8", move_INVALID},
        {"a three at the edge", L"a8 b8 c7 c9", L"a1", L"c8", move_OK},
        {"a three between enemy stones", L"g8 i8 h7 h9", L"e8 k8", L"h8", move_OK},
        {"a three that would grow to six", L"g8 i8 d8 l8 h7 h9", L"a1", L"h8", move_OK},
        {"a three that only a foul makes four", L"f8 i8 h7 h9 g5 g6 g7 g9 g10", L"g4 g11", L"h8", move_OK},
        {"four and three", L"e8 f8 g8 h7 h9", L"d8", L"h8", move_OK},
        {"two fours", L"e8 f8 g8 h5 h6 h7", L"d8 h4", L"h8", move_INVALID},
        {"two fours in one line", L"e8 g8 i8 k8", L"a1", L"h8", move_INVALID},
        {"two fours in one line, in pairs", L"d8 e8 g8 j8 k8", L"a1", L"h8", move_INVALID},
        {"overline", L"e8 f8 g8 i8 j8", L"a1", L"h8", move_INVALID},
        {"a five with two threes", L"d8 e8 f8 g8 h7 h9 g7 i9", L"a1", L"h8", move_WIN},
    };
    Five p(settings::Renju);
    for (auto const& c : cases) {
        CAPTURE(std::string(c.what));
        p.setUp(c.x, c.o);
        CHECK((p.cell(c.point)->m_available == available_NO) == (c.code == move_INVALID));
        CHECK(p.put(c.point) == c.code);
        if (c.code != move_INVALID) continue;
        CHECK(p.cell(c.point)->isFree());
        p.putAll(L"o15");
        CHECK(p.cell(c.point)->m_available == available_YES);
        CHECK(p.put(c.point) == move_OK);
    }
}

TEST_CASE("Renju: each opening has its name, on each size") {
    Five p(settings::Renju);
    for (int const size : {15, 11}) {
        p.game.setSizes(size, size);
        p.engine.startNewGame();
        for (Opening& opening : p.game.m_vecOpenings) {
            opening.play();
            CHECK(p.game.getStoneInfoText() == opening.name);
            CHECK(opening.parsedMoves.at(0).first == size * size / 2);
        }
    }
    p.engine.startNewGame();
    p.putAll(L"f6 g6 g7");
    CHECK(p.game.getStoneInfoText() == L"Kagetsu");
}

TEST_CASE("Pente and Keryo-Pente: captures") {
    struct {
        wchar_t const *x, *o;
        int pente, keryo;
    } const cases[] = {{L"k8", L"i8 j8", 2, 2},
                       {L"l8", L"i8 j8 k8", 0, 3},
                       {L"j8", L"i8", 0, 0},
                       {L"k8 e5", L"i8 j8 g7 f6", 4, 4},
                       {L"i8", L"g8 j8", 0, 0}}; // moving in between is safe
    for (GameSettings const* const row : {&settings::Pente, &settings::KPente}) {
        Five p(*row);
        for (auto const& c : cases) {
            CAPTURE(std::wstring(c.o));
            p.setUp(c.x, c.o);
            int const before = p.count(STONE_O), taken = row == &settings::Pente ? c.pente : c.keryo;
            p.putAll(L"h8");
            CHECK(p.game.getStoneInfo(STONE_X) == taken);
            CHECK(p.count(STONE_O) == before - taken);
        }
    }
}

TEST_CASE("Pente: the computer makes the fifth capture, and stops it") {
    Five p(settings::Pente);
    p.setUp(L"a1 a4 a7 a10 a13", L"b1 c1 b4 c4 b7 c7 b10 c10 b13 c13");
    p.putAll(L"d1 s1 d4 s4 d7 s7 d10");
    CHECK(p.computersMove() == L"d13");
    p.engine.back(false, 1);
    p.putAll(L"s10");
    CHECK(p.computersMove() == L"d13");
    CHECK(p.engine.m_endReason == L"10 stones captured");
}

TEST_CASE("five in a row: the computer sees fours and threes") {
    struct {
        wchar_t const *own, *other;
        std::set<std::wstring> good;
    } const cases[] = {
        {L"d8 c3 d3 e3", L"e8 f8 g8 h8", {L"i8"}},
        {L"d8 j8 c3 d3 e3", L"e8 f8 h8 i8", {L"g8"}},
        {L"b3 c3 d3 e3 d8", L"a3 e8 f8 g8 h8", {L"f3"}},
        {L"g7 i10", L"f8 g8 h8", {L"e8", L"i8"}},
        {L"g7 i10", L"f8 g8 i8", {L"e8", L"h8", L"j8"}},
        {L"d3 e3 f3", L"f8 g8 h8 i9 i11", {L"c3", L"g3"}}, // its own three is faster
    };
    for (GameSettings const* const row : FAMILY) {
        Five p(*row);
        for (auto const& c : cases)
            for (STONE const side : {STONE_X, STONE_O}) {
                CAPTURE(p.game.m_displayName);
                CAPTURE(std::wstring(c.other));
                side == STONE_X ? p.setUp(c.own, c.other) : p.setUp(c.other, c.own, STONE_O);
                std::wstring const move = p.computersMove();
                CAPTURE(move);
                CHECK(c.good.contains(move));
            }
    }
}

TEST_CASE("five in a row: the computer wins with an open three that isn't answered") {
    for (GameSettings const* const row : FAMILY) {
        Five p(*row);
        p.setUp(L"f8 g8 i8", L"g10 h10 k5");
        for (int move = 0; move < 3; ++move) p.computersMove();
        CHECK(p.game.m_result == result_X_WON);
    }
}

TEST_CASE("Renju: the computer wins with a four that only a foul would stop") {
    Five p(settings::Renju);
    p.setUp(L"g8 i8 h7 h9 c3", L"d4 e5 f6", STONE_O);
    CHECK(p.computersMove() == L"g7");
    p.computersMove();
    CHECK(p.computersMove() == L"h8");
    CHECK(p.game.m_result == result_O_WON);
}

TEST_CASE("five in a row: the search lists legal moves, and leaves the cells as they were") {
    for (GameSettings const* const row : FAMILY) {
        Five p(*row);
        auto const& position = static_cast<GomokuBase&>(p.game).position();
        p.game.setLevel(0);
        p.putAll(position.rules.size == 15 ? L"h8 i9 f6" : L"j10 k11 g7");
        while (!p.game.m_isEnded && p.engine.m_moveNumber < 24) {
            REQUIRE(p.engine.computer(mtype_PRE_MOVE) != move_INVALID);
            REQUIRE(std::ranges::all_of(p.board.cells(), [&](CELL const& cell) {
                return cell.m_stone == position.stone(cell.m_index);
            }));
            p.computersMove();
        }
    }
}

TEST_CASE("five in a row: a smaller board knows nothing of the stones on a larger one") {
    Five p(settings::Gomoku);
    for (int const size : {19, 11}) {
        REQUIRE(p.game.setSizes(size, size));
        p.engine.startNewGame();
        p.setUp(size == 19 ? L"s19" : L"a1", L"a2");
        CHECK(p.put(L"f6") == move_OK);
    }
}
