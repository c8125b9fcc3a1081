#include "base/style.h"

#include "base/files.h"

#include <QTemporaryDir>
#include <doctest/doctest.h>

TEST_CASE("a scheme is known by its id, not by its place") {
    selectStyle(2);
    CHECK(g_curStyle == &g_orange);
    selectStyle(4);
    CHECK(g_curStyle == &g_winter);
    selectStyle(7);
    CHECK(getStyleIndex() == 4);
    selectStyle(0);
}

TEST_CASE("the built-in schemes give everything a colour") {
    loadStylesFromResource();
    CHECK(g_desert.background.values[0].blue == doctest::Approx(51 / 255.));
    CHECK(g_night.block.orientation == mylb::DIAGONAL);
    CHECK(g_night.textColor.red == 255);
    for (XStyle* style : g_styles) {
        CAPTURE(style->id);
        for (auto const* item : {&style->background, &style->board, &style->x, &style->oCheckersMan,
                                 &style->footerRow, &style->enable_dice_dot, &style->marked[5]})
            CHECK(item->count > 0);
    }
    setStoneAlpha(0.5f);
    CHECK(g_sea.x.values[1].alpha == 0.5);
    CHECK(g_sea.x.edge.alpha == 0);
    setStoneAlpha(1);
}

TEST_CASE("a scheme file changes what it reaches") {
    QTemporaryDir folder;
    std::wstring const path = folder.path().toStdWString();
    auto const load = [&](wchar_t const* text) {
        REQUIRE(mylb::saveText(path + L"/sea.xml", text).empty());
        return loadStyleFromFile(path.c_str(), L"Sea");
    };
    CHECK_FALSE(loadStyleFromFile(path.c_str(), L"sea"));
    CHECK_FALSE(loadStyleFromFile(path.c_str(), L"lagoon"));

    mylb::MyColorItem3 const stones = g_sea.x;
    mylb::BaseRGB const grid = g_sea.grid;
    CHECK(load(LR"(<style><a red="9"/><x orientation="diag" border="3"><b red="255"/><edge color="navy"/></x>
                   <grid red="77"/><o><a color="plaid"/></o><unknown/></style>)"));
    CHECK(g_sea.x.count == 2);
    CHECK(g_sea.x.border == 3);
    CHECK(g_sea.x.orientation == mylb::DIAGONAL);
    CHECK(g_sea.x.values[1].red == 1);
    CHECK(g_sea.x.edge.blue == doctest::Approx(128 / 255.));
    CHECK(g_sea.o.count == 0);
    CHECK(g_sea.grid.red == 77);
    CHECK(g_sea.grid.green == grid.green);

    CHECK_FALSE(load(L"<style><grid red=\"5\"/><board><grid"));
    CHECK(g_sea.grid.red == 5);
    g_sea.x = stones; // not every part of them is in the scheme's own file
    loadStylesFromResource();
}
