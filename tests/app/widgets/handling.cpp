// Prompts, advice and notes, as a person meets them in the window.
#include "app/testwindow.h"
#include "app/widgets/note.h"
#include "app/widgets/prompt.h"

#include <doctest/doctest.h>

TEST_CASE("a hint and a refusal stand under the board, each in its own way") {
    TestWindow w;
    w.base.setGameForCode(game_CHESS);
    w.settle();
    PromptLabel const& prompt = w.window->findChild<WidgetBoard*>()->prompt();
    w.click(L"e2");
    w.click(L"e5");
    CHECK(prompt.kind() == PromptLabel::REFUSAL);
    w.click(L"e4");
    CHECK(prompt.kind() == PromptLabel::HINT);
    CHECK(prompt.text() == "Click once more to play this move");
    CHECK(prompt.y() > w.base.m_pBoard->m_layout.m_bottom);
    CHECK(prompt.height() > 0);
}

TEST_CASE("a click on the advised target plays the move, one on another piece drops the advice") {
    TestWindow w;
    w.base.setGameForCode(game_CHESS);
    w.settle();
    BaseBoard& board = *w.base.m_pBoard;
    auto const advise = [&] {
        w.base.advise();
        while (w.base.m_engine.m_busy) QApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return board.cell(board.m_highlightTo);
    };
    REQUIRE(advise());
    w.click(L"a1");
    CHECK(board.m_highlightTo == -1);
    CHECK(w.base.m_engine.m_moveNumber == 0);

    CELL const* const target = advise();
    w.click(target);
    CHECK(w.base.m_engine.m_moveNumber == 1);
    CHECK(target->m_stone == STONE_X);
}

TEST_CASE("a note covers nothing of the board, and is as large as its text") {
    TestWindow w;
    auto* const note = w.window->findChild<MyNote*>();
    auto const* const widget = w.window->findChild<WidgetBoard*>();
    QRect const board(widget->mapTo(w.window.get(), QPoint()), QSize(widget->width(), widget->boardHeight()));
    auto const show = [&](std::wstring const& text) {
        note->start(text, 5);
        CHECK_FALSE(note->geometry().intersects(board));
        return note->size();
    };
    QSize const small = show(L"Check");
    CHECK(show(L"one\ntwo\nthree\nfour\nfive").height() > small.height());
    CHECK(show(L"Check") == small);
}
