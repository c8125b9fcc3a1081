#include "base/graphics.h"

#include "recorder.h"

#include <doctest/doctest.h>

TEST_CASE("the surface keeps colours and heights, and hands back the old ones") {
    Recorder g;
    CHECK(g.setPenColor(0, 0, 0).red == 0);
    CHECK(g.penChanges == 0);
    g.setPenColor(1, 2, 3);
    mylb::BaseRGB const old = g.setPenColor(4, 5, 6);
    CHECK(old.blue == 3);
    CHECK(g.penChanges == 2);
    CHECK(g.setTextHeight(12) == 12);
    CHECK(g.setTextHeight(20) == 12);
    CHECK(g.fontChanges == 1);
}

TEST_CASE("figures are made of lines and dots") {
    Recorder g;
    for (int value = 0; value <= 7; ++value) {
        g.ellipses = 0;
        g.drawDice(0, 0, 100, 100, value, {}, {});
        CHECK(g.ellipses == value % 7);
    }
    g.drawJapanNumber(2, 10, 10, 20, 20);
    CHECK(g.lines == std::vector<Recorder::Line>{{10, 12, 20, 12}, {11, 18, 19, 18}});
    g.lines.clear();
    g.drawJapanNumber(0, 0, 0, 9, 9);
    g.drawJapanNumber(10, 0, 0, 9, 9);
    CHECK(g.lines.empty());
    g.drawTr(10, 10, 5, true);
    CHECK(g.lines == std::vector<Recorder::Line>{{15, 15, 5, 15}, {5, 15, 10, 10}, {10, 10, 15, 15}});
    g.lines.clear();
    g.drawArrow(50, 50, 50, 0); // points down
    CHECK(g.lines ==
          std::vector<Recorder::Line>{{50, 50, 50, 0}, {50, 50, 45, 40}, {45, 40, 55, 40}, {55, 40, 50, 50}});
}

TEST_CASE("colours have names") {
    mylb::BaseRGB color{1, 2, 3, 4};
    CHECK_FALSE(mylb::colorByName(L"plaid", color));
    CHECK(color.green == 2);
    CHECK(mylb::colorByName(L"DarkGray", color));
    CHECK(color.green == 169);
    CHECK(color.alpha == 4);
    std::wstring name;
    CHECK(mylb::nameForColor(name, {192, 192, 192, 7}));
    CHECK(name == L"silver");
    CHECK_FALSE(mylb::nameForColor(name, {1, 2, 3}));
    CHECK(name.empty());
}
