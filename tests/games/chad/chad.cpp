#include "games/chad/chad.h"

#include "base/text.h"
#include "countmoves.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

// White's castle is c3 to e5, Black's h8 to j10.
struct Castles : Program {
    // "Kd4 Ra1 ki9": White in capitals; White is to move.
    std::wstring fenOf(std::wstring const& pieces) {
        std::vector<std::wstring> rows(12, std::wstring(12, L'.'));
        for (std::wstring const& piece : mylb::splitByWords(pieces, L" "))
            rows[12 - std::stoi(piece.substr(2))][piece[1] - L'a'] = piece[0];
        std::wstring fen;
        for (std::wstring const& row : rows) fen += row + L'/';
        for (size_t at; (at = fen.find(L'.')) != fen.npos;) {
            size_t const run = fen.find_first_not_of(L'.', at) - at;
            fen.replace(at, run, std::to_wstring(run));
        }
        fen.back() = L' ';
        return fen + L'w';
    }
    bool setUp(std::wstring const& pieces) { return game.fromFEN(fenOf(pieces)); }

    Chad& game = begin<Chad>(settings::Chad);
};

} // namespace

TEST_CASE("the number of positions of Chad after some moves is known") {
    for (auto const& [depth, count] : {std::pair{1, 54}, {2, 2844}, {3, 187228}})
        CHECK(countMoves(ChadPosition::start(), STONE_X, depth) == count);
}

TEST_CASE_FIXTURE(Castles, "one position for each rule of Chad") {
    struct {
        wchar_t const *pieces, *move;
        MoveCode code;
        STONE_TYPE becomes = type_STONE; // not looked at
    } const cases[] = {
        {L"Kc3 ki9", L"c3-d5", move_OK},                      // a knight's jump
        {L"Kc3 ki9", L"c3-b3", move_INVALID},                 // out of the castle
        {L"Kc3 rd5 ki9", L"c3-d5", move_OK},                  // the king takes
        {L"Kc3 rd5 ki9", L"c3-d4", move_INVALID},             // into check
        {L"Kd4 Ra8 kj10", L"a8-h8", move_OK, type_QUEEN},     // stops in the castle
        {L"Kd4 Ra8 kj10", L"a8-l8", move_OK, type_ROOK},      // passes through it
        {L"Kd4 Rg8 rh8 kj10", L"g8-h8", move_OK, type_QUEEN}, // from the wall into the castle
        {L"Kd4 Rf8 rh8 kj10", L"f8-h8", move_INVALID},        // from the open board
        {L"Kd4 Rg8 rg12 kj10", L"g8-g12", move_INVALID},      // from the wall onto the open board
        {L"Kd4 Rg8 rg9 kj10", L"g8-g9", move_INVALID},        // along the wall
        {L"Kd4 Rc5 rf5 kj10", L"c5-f5", move_OK, type_ROOK},  // from the castle onto its wall
        {L"Kd4 Rc5 re5 kj10", L"c5-e5", move_INVALID},        // within the castle
        {L"Kd4 Rd7 rd12 kj10", L"d7-a7", move_INVALID},       // pinned through the wall
        {L"Kd4 Ra2 qa1 kj10", L"a2-a3", move_INVALID},        // a queen checks on a diagonal
        {L"Kd4 Ra2 ra1 kj10", L"a2-a3", move_OK},             // a rook doesn't
        {L"Kd4 Ra8 Ra9 Rb1 kj10", L"b1-b10", move_WIN},
        {L"Kd4 Ra8 Rb1 kj10", L"b1-b10", move_OK},
        {L"Kd4 Ra8 Ra9 Rh1 Rk2 kj10", L"k2-i2", move_NULL}, // no move, no check
    };
    for (auto const& c : cases) {
        CAPTURE(c.pieces);
        CAPTURE(c.move);
        REQUIRE(setUp(c.pieces));
        CHECK(type(c.move) == c.code);
        if (c.becomes != type_STONE) CHECK(engine.m_history[0].typeTo == c.becomes);
    }
}

TEST_CASE_FIXTURE(Castles, "only the move that brings a position of Chad up for the fifth time is refused") {
    wchar_t const* const circle[] = {L"c3-b3", L"j10-k10", L"b3-c3", L"k10-j10"};
    for (int i = 0; i < 15; ++i) REQUIRE(type(circle[i % 4]) == move_OK);
    for (int again = 0; again < 2; ++again) {
        CHECK(type(circle[3]) == move_INVALID);
        game.onSelectCell(cell(L"k10"), STONE_O);
        CHECK(cell(L"j10")->m_available == available_NO);
        CHECK(type(L"k10-l10") == move_OK);
        REQUIRE(engine.back(false, 1));
    }
}

TEST_CASE_FIXTURE(Castles, "a position that Chad can't have is refused with the reason") {
    for (auto const& [pieces, reason] : {std::pair{L"Kd4 ri9", L"setup_kings"},
                                         {L"Kd4 Kc3 ki9", L"setup_kings"},
                                         {L"Kb4 ki9", L"setup_chad_castle"},
                                         {L"Kd4 Na1 ki9", L"setup_chad_pieces"},
                                         {L"Kd4 Ri1 ki9", L"setup_in_check"},
                                         {L"Kc3 ra3 ra4 ra5 ki9", L"setup_over"}}) {
        CAPTURE(pieces);
        CHECK_FALSE(setUp(pieces));
        CHECK(board.m_promptText == mylb::getText(reason));
        CHECK(legalMoves().size() == 54);
    }
}

TEST_CASE_FIXTURE(Castles, "the walls stay whatever is cleared") {
    board.setSetupMode(setup_EDITING);
    drag(cell(L"a1"), cell(L"l12"));
    CHECK(std::ranges::count(board.cells(), STONE_FREE, &CELL::m_stone) == 144);
    CHECK(std::ranges::count(board.cells(), 1, &CELL::m_mark) == 24);
}

TEST_CASE_FIXTURE(Castles, "the computer mates in Chad when it can") {
    REQUIRE(setUp(L"Kd4 Ra8 Rc1 Rb2 kj10"));
    game.setLevel(2);
    for (int i = 0; i < 3; ++i) engine.computer(mtype_PERMANENT);
    CHECK(game.m_result == result_X_WON);
}
