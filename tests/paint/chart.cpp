#include "paint/chart/chart.h"
#include "paint/surface/qtgraphics.h"

#include <doctest/doctest.h>

#include <QPainter>

#include <cmath>

TEST_CASE("bars reach from the axis to their values") {
    QImage picture(220, 220, QImage::Format_RGB32);
    QPainter painter(&picture);
    MyQTGraphics surface(&painter);
    mylb::MyChart chart;
    chart.m_showValues = false;
    chart.m_bar.setRGBb(255, 0, 0);
    chart.setSize(220, 220);
    auto const paint = [&](std::initializer_list<double> values) {
        picture.fill(Qt::white);
        chart.reset();
        for (double const value : values) chart.add(value);
        chart.paint(&surface);
    };
    auto const isBar = [&](int x, int y) { return picture.pixelColor(x, y) == QColor(255, 0, 0); };

    paint({});
    CHECK(picture.pixelColor(110, 110) == Qt::white);
    paint({-2, 4});
    CHECK(chart.getYDraw(4) == 10);
    CHECK(chart.getYDraw(-2) == 160);
    CHECK(isBar(60, 150));
    CHECK(!isBar(60, 165));
    CHECK(!isBar(60, 100));
    CHECK(isBar(160, 12));
    paint({0, 0, 0});
    CHECK(chart.getYDraw(0) == 110);
    for (int x = 0; x < 220; ++x) CHECK(!isBar(x, 100));
    paint({INFINITY, NAN, -1e308, 5e307});
    CHECK(chart.getYDraw(INFINITY) == 10);
    CHECK(chart.getYDraw(5e307) == 60);
    chart.m_isBars = false;
    paint({1, -1});
    CHECK(picture.pixelColor(110, 110) == Qt::black);
    surface.bind(nullptr);
}
