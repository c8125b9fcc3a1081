#include "app/pickers/promotion.h"
#include "app/pickers/setuppicker.h"
#include "app/testwindow.h"
#include "wide.h"

#include <doctest/doctest.h>

namespace {

struct ChessWindow : TestWindow {
    ChessWindow() { base.setGameForCode(game_CHESS); }

    void begin(std::wstring const& fen) {
        REQUIRE(base.m_pGame->fromFEN(fen));
        settle();
    }
    ChessSelectForm* picker() { return window->findChild<ChessSelectForm*>(); }
    void press(QWidget* form, char const* button) {
        REQUIRE(form);
        form->findChild<QPushButton*>(button)->click();
        settle();
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    std::wstring fen() { return base.m_pGame->toFEN(); }
};

} // namespace

TEST_CASE_FIXTURE(ChessWindow, "a pawn becomes the piece that was clicked") {
    begin(L"8/7P/8/8/k7/8/8/K7 w");
    move(L"h7", L"h8");
    REQUIRE(picker());
    CHECK(window->rect().contains(picker()->geometry()));
    CHECK(base.m_engine.m_moveNumber == 0);
    click(L"a1"); // another piece is looked at meanwhile
    press(picker(), "cmdRook");
    CHECK(fen() == L"7R/8/8/8/k7/8/8/K7 b - - 0 1");
    CHECK(base.m_mode == mode_PLAY);
    CHECK_FALSE(picker());
    CHECK(base.m_engine.back(false, 1));
    CHECK(base.m_engine.forward(false, 1));
    CHECK(fen() == L"7R/8/8/8/k7/8/8/K7 b - - 0 1");
}

TEST_CASE_FIXTURE(ChessWindow,
                  "a promotion that isn't chosen ends with another move, an undone one or another game") {
    begin(L"4k3/8/8/8/8/8/p7/4K3 w");
    move(L"e1", L"e2");
    move(L"a2", L"a1");
    REQUIRE(picker());
    SUBCASE("another move") {
        move(L"e8", L"e7");
        CHECK(fen() == L"8/4k3/8/8/8/8/p3K3/8 w - - 2 2");
    }
    SUBCASE("undo") {
        window->prev();
        CHECK(base.m_engine.m_moveNumber == 0);
    }
    SUBCASE("new game") { base.m_engine.startNewGame(); }
    SUBCASE("another game") {
        base.setGame(base.m_games[0] == base.m_pGame ? base.m_games[1] : base.m_games[0]);
    }
    settle();
    QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    CHECK_FALSE(picker());
    CHECK(base.m_mode == mode_PLAY);
}

TEST_CASE_FIXTURE(ChessWindow, "a position is set up with the piece picker") {
    base.m_pBoard->setSetupMode(setup_EDITING);
    window->clear();
    struct {
        wchar_t const* cell;
        char const* button;
    } const cases[] = {{L"a1", "cmdKingWhite"}, {L"h8", "cmdKingBlack"}, {L"c3", "cmdQueenWhite"},
                       {L"c3", "cmdCancel"},    {L"b6", "cmdPawnBlack"}, {L"d4", "cmdRookWhite"},
                       {L"d4", "cmdClear"}};
    for (auto const& c : cases) {
        click(c.cell);
        auto* const stones = window->findChild<MyChessSelectStone*>();
        REQUIRE(stones);
        CHECK(stones->isVisible());
        press(stones, c.button);
        CHECK_FALSE(stones->isVisible());
    }
    window->done(); // White could take the king
    CHECK(base.m_pBoard->m_setupState == setup_EDITING);
    window->changePlayer();
    window->done();
    CHECK(base.m_pBoard->m_setupState == setup_PLAYED);
    CHECK(fen() == L"7k/8/1p6/8/8/2Q5/8/K7 b - - 0 1");
}

TEST_CASE_FIXTURE(ChessWindow,
                  "a game with clicks: en passant, both castlings, taken back, left and resumed") {
    std::wstring const moves = L"e2e4 b8c6 e4e5 d7d5 e5d6 d8d6 g1f3 c8g4 f1e2 e8c8 e1g1";
    for (size_t i = 0; i < moves.size(); i += 5) move(moves.substr(i, 2), moves.substr(i + 2, 2));
    std::wstring const end = L"2kr1bnr/ppp1pppp/2nq4/8/6b1/5N2/PPPPBPPP/RNBQ1RK1 b - - 5 6";
    CHECK(fen() == end);
    window->undo();
    CHECK(fen() == L"r3kbnr/ppp1pppp/2nq4/8/6b1/5N2/PPPPBPPP/RNBQK2R b KQkq - 3 5");
    window->last();
    CHECK(fen() == end);
    BaseGame* const chess = base.m_pGame;
    base.setGame(base.m_games[0] == chess ? base.m_games[1] : base.m_games[0]);
    base.setGame(chess);
    CHECK(fen() == end);
}

TEST_CASE_FIXTURE(ChessWindow,
                  "only a FEN that names the rights lets a set-up king castle, also after a take-back") {
    begin(L"r3k2r/8/8/3pP3/8/8/8/R3K2R w KQkq d6 7");
    move(L"e1", L"c1");
    CHECK(fen() == L"r3k2r/8/8/3pP3/8/8/8/2KR3R b kq - 8 1");
    window->prev();
    CHECK(fen() == L"r3k2r/8/8/3pP3/8/8/8/R3K2R w KQkq d6 7 1");
    begin(L"r3k2r/8/8/3pP3/8/8/8/R3K2R w");
    move(L"e1", L"c1");
    CHECK(base.m_engine.m_moveNumber == 0);
}
