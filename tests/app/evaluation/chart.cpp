#include "app/evaluation/chartwindow.h"
#include "app/evaluation/evaluation.h"

#include <cmath>

namespace {

struct Charting : Evaluating, QObject {
    Charting() { widget.installEventFilter(this); }

    bool eventFilter(QObject*, QEvent* event) override {
        paints += event->type() == QEvent::Paint;
        return false;
    }
    // How light the bar of a move is, just off the axis.
    int lightness(int index) {
        double const step = (widget.width() - 20.) / double(moves.size());
        int const y = widget.height() / 2 + (moves[index].value > 0 ? -4 : 4);
        return widget.grab().toImage().pixelColor(int(10 + (index + 0.5) * step), y).lightness();
    }

    EvaluationChart& chart = open<EvaluationChart>("Evaluation Chart");
    EvaluationChartWidget& widget = *chart.findChild<EvaluationChartWidget*>();
    std::vector<mylb::EvChart::Move> const& moves = widget.m_chart.moves();
    int paints = 0;
};

} // namespace

TEST_CASE_FIXTURE(Charting, "the chart follows the game, with one repaint for a step") {
    begin(L"Chess");
    play("e2-e4 d7-d5 e4-d5 d8-d5 b1-c3 a7-a6 c3-d5 h7-h6");
    REQUIRE(moves.size() == 8);
    CHECK(moves[6].value > 500); // White has won the queen
    CHECK(moves[7].value > 500);
    CHECK(lightness(6) > lightness(7));

    paints = 0;
    choose("&Prev");
    window->refresh();
    settle();
    CHECK(moves.size() == 7);
    CHECK(paints == 1);
    choose("&First");
    CHECK(moves.empty());
    choose("&Last");
    CHECK(moves.size() == 8);
    begin(L"Breakthrough");
    CHECK(moves.empty());

    chart.close();
    play("a2-a3");
    CHECK_FALSE(chart.isVisible());
}

TEST_CASE_FIXTURE(Charting, "a mate reaches the edge and leaves the scale to the other moves") {
    begin(L"Chess");
    play("f2-f3 e7-e5 g2-g4 d8-h4");
    REQUIRE(moves.size() == 4);
    widget.grab();
    auto const& drawn = widget.m_chart;
    CHECK(drawn.getYDraw(moves[3].value) == widget.height() - 10);
    CHECK(drawn.getYDraw(moves[2].value) > drawn.getYDraw(0) + 20);
}
