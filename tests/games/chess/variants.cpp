// The chess games outside the list.
#include "countmoves.h"
#include "games/chess/chessbase.h"
#include "games/chess/shakti.h"
#include "pieces.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

struct Case {
    wchar_t const* fen;   // null: the start
    wchar_t const* moves; // the code is the last one's
    MoveCode code;
};

void check(Program& p, std::initializer_list<Case> cases) {
    for (Case const& test : cases) {
        CAPTURE(test.moves);
        p.engine.startNewGame();
        if (test.fen) REQUIRE(p.base.m_pGame->fromFEN(test.fen));
        CHECK(typeMoves(p, test.moves) == test.code);
    }
}

} // namespace

TEST_CASE("the number of positions after some moves is known for the chess games outside the list") {
    ChessPosition const start{ChessBoard::start()};
    CHECK(countMoves(ChessBasePosition<Pawns::usual>{start}, STONE_X, 4) == 197281);
    CHECK(countMoves(ChessBasePosition<Pawns::berolina>{start}, STONE_X, 3) == 28328);
    CHECK(countMoves(ChessBasePosition<Pawns::berolina>{start}, STONE_X, 4) == 882717);
    CHECK(countMoves(ShaktiPosition::start(), STONE_X, 1) == 26);
    CHECK(countMoves(ShaktiPosition::start(), STONE_X, 3) == 16549);
}

TEST_CASE("the rules of the base of chess variants") {
    GameSettings row = settings::BerolinaChess;
    row.code = game_NONE;
    Program p;
    p.games.push_back(std::make_unique<ChessBase<>>(row));
    p.base.setGame(p.games.back().get());
    check(p,
          {
              {nullptr, L"f2-f3,e7-e5,g2-g4,d8-h4", move_WIN},
              {nullptr, L"e2-e4,a7-a6,e4-e5,d7-d5,e5-d6", move_INVALID}, // no en passant
              {nullptr, L"e2-e4,e7-e5,g1-f3,a7-a6,f1-c4,a6-a5,e1-g1", move_OK},
              {nullptr, L"e2-e4,e7-e5,g1-f3,a7-a6,f1-c4,a6-a5,e1-f1,a5-a4,f1-e1,h7-h6,e1-g1", move_INVALID},
              {L"8/5P1k/5K2/8/8/8/8/8 w", L"f7-f8=R", move_OK},
              {L"8/5P1k/5K2/8/8/8/8/8 w", L"f7-f8=Q", move_NULL}, // stalemate
              {L"7k/8/8/8/8/8/4p3/4K3 w", L"e1-e2", move_OK},     // bare kings play on
          });
}

TEST_CASE("the rules of Berolina chess") {
    Program p(Program::ALL);
    p.begin(settings::BerolinaChess);
    check(p, {
                 {nullptr, L"e2-e3", move_INVALID},
                 {nullptr, L"e2-c4,a7-c5,c4-c5", move_OK},
                 {nullptr, L"e2-c4,b7-d5,c4-d5", move_INVALID},
                 {nullptr, L"g1-f3,a7-b6,e2-g4", move_INVALID},       // over a piece
                 {L"7k/8/8/8/8/4p3/8/4K3 w", L"e1-e2", move_INVALID}, // before the pawn
                 {L"7k/8/8/8/8/4p3/8/4K3 w", L"e1-d2", move_OK},
             });
}

TEST_CASE("the rules of Shakti") {
    Program p(Program::ALL);
    p.begin(settings::Shakti);
    check(p, {
                 {nullptr, L"b2-a1", move_INVALID},                  // a corner
                 {nullptr, L"d2-d4", move_INVALID},                  // a king stops at the first block
                 {nullptr, L"b2-b4,d6-d7,b4-b2", move_OK},           // over the cell that it has freed
                 {nullptr, L"b2-b4,d6-d7,b4-b3", move_INVALID},      // and never onto it
                 {L"3k3/7/7/7/7/7/1K1q3 w", L"b1-d1", move_AGAIN},   // takes a queen; the other can't move
                 {L"3k3/7/7/7/7/7/1q1K3 w", L"d1-d7", move_INVALID}, // but no king
                 {L"3k3/7/7/7/7/1Q1b3/1K5 w", L"b2-d2", move_OK},    // the king can take the queen
                 {L"3k3/7/7/7/7/1Q1b1Q1/1K5 w", L"b2-d2", move_WIN},
                 {L"7/7/7/7/7/7/1kKb3 w", L"c1-d1", move_NULL}, // neither can move
             });
}
