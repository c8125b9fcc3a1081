#include "app/widgets/boardwidget.h"

#include "base/applbase.h"
#include "base/logger.h"

#include "app/input.h"
#include "paint/board/helperboard.h"
#include "program.h"

#include <QApplication>
#include <doctest/doctest.h>

namespace {

struct Window : QObject {
    Window() {
        loadStylesFromResource();
        program.base.setGameForCode(game_CHESS);
        program.engine.startNewGame();
        widget.installEventFilter(this);
        widget.resize(500, 500);
        widget.show();
        settle();
    }

    bool eventFilter(QObject*, QEvent* event) override {
        paints += event->type() == QEvent::Paint;
        return false;
    }

    void settle() { QApplication::processEvents(); }

    void click(std::wstring const& name) {
        CELL const* cell = program.cell(name);
        sendClick(widget, QPointF(cell->m_x, cell->m_y));
        settle();
    }

    mylb::Logger log;
    mylb::MyApplBase application;
    Program program;
    HelperBoard painter;
    WidgetBoard widget{&painter, nullptr};
    int paints = 0;
};

} // namespace

TEST_CASE("two clicks move a piece, which slides to its place") {
    Window w;
    w.program.engine.m_animate = true;
    w.click(L"e2");
    w.click(L"e4");
    w.click(L"e4");
    CHECK(w.program.cell(L"e4")->m_stone == STONE_X);
    CHECK(w.program.board.m_animationRunning);
    QImage const start = w.widget.grab().toImage();
    for (int i = 0; w.program.board.m_animationRunning && i < 1000; ++i) w.widget.animate();
    w.settle();
    CHECK(start != w.widget.grab().toImage());

    // Nothing happens, nothing is painted.
    w.paints = 0;
    for (int i = 0; i < 100; ++i) w.widget.animate();
    w.settle();
    CHECK(w.paints == 0);
}

TEST_CASE("while the computer thinks on the board, its last picture stays and clicks do nothing") {
    Window w;
    QImage const before = w.widget.grab().toImage();
    w.program.engine.m_busy = true;
    w.program.board.setBoardTo(STONE_FREE);
    w.program.board.refresh();
    w.click(L"e2");
    CHECK(w.widget.grab().toImage() == before);
    CHECK_FALSE(w.program.board.m_pSelectedFrom);
    w.program.engine.m_busy = false;
    CHECK(w.widget.grab().toImage() != before);
}

TEST_CASE("a click beside the links of a page leaves the board alone") {
    Window w;
    MyMenuP::s_text = L"because";
    w.program.base.setMode(mode_WHY);
    w.widget.update();
    w.settle();
    w.click(L"e2");
    CHECK_FALSE(w.program.board.m_pSelectedFrom);
    CHECK(MyMenuP::s_text.empty());
    CHECK(w.program.base.m_mode == mode_PLAY);
}
