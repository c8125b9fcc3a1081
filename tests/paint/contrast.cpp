// What must be told apart on a board can be, in every scheme.
#include "base/color.h"
#include "paint/board/helperboard.h"
#include "program.h"
#include "wide.h"

#include <QPainter>
#include <doctest/doctest.h>

#include <functional>

namespace {

constexpr double CLEAR = 1.8;            // the contrast of two pixels that the eye tells apart at once
constexpr double SHARE = 0.04;           // of a cell, that must differ so
constexpr int WIDTH = 300, HEIGHT = 300; // some 30 pixels a cell

mylb::BaseRGB colorAt(QImage const& picture, int x, int y) {
    QRgb const pixel = picture.pixel(x, y);
    return {uint8_t(qRed(pixel)), uint8_t(qGreen(pixel)), uint8_t(qBlue(pixel))};
}

// By brightness, or by hue.
bool differ(mylb::BaseRGB a, mylb::BaseRGB b) {
    int const distance = std::abs(a.red - b.red) + std::abs(a.green - b.green) + std::abs(a.blue - b.blue);
    return mylb::contrast(a, b) >= CLEAR || distance >= 100;
}

struct Scene {
    using Change = std::function<void(CELL&)>;

    QImage paint() {
        QImage picture(WIDTH, HEIGHT, QImage::Format_RGB32);
        p.board.setSizes(WIDTH, HEIGHT);
        p.board.refresh();
        QPainter on(&picture);
        on.setRenderHint(QPainter::Antialiasing);
        painter.paint(&on, WIDTH, HEIGHT);
        return picture;
    }

    QImage cellAfter(GameSettings const& game, Change const& change) {
        p.begin(game);
        p.board.setAvailable(available_NO);
        CELL& cell = *p.cell(L"d4");
        change(cell);
        QImage const picture = paint();
        return picture.copy(cell.m_left, cell.m_top, p.board.m_layout.m_cellWidth,
                            p.board.m_layout.m_cellHeight);
    }

    Program p;
    HelperBoard painter;
};

double differingShare(QImage const& a, QImage const& b) {
    int count = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) count += differ(colorAt(a, x, y), colorAt(b, x, y));
    return double(count) / (a.width() * a.height());
}

Scene::Change piece(STONE stone, STONE_TYPE type = type_STONE) {
    return [=](CELL& cell) { cell.m_stone = stone, cell.m_type = type; };
}

Scene::Change mark(int number) {
    return [=](CELL& cell) { cell.m_stone = STONE_FREE, cell.m_mark = number; };
}

} // namespace

TEST_CASE("pieces, marks and texts stand out in every scheme") {
    loadStylesFromResource();
    Scene scene;
    BaseBoard& board = scene.p.board;
    Scene::Change const plain = [](CELL&) {}, target = [](CELL&cell) { cell.m_available = available_YES; },
                        picked = [&](CELL&cell) { board.m_pSelectedFrom = &cell; },
                        chosen = [&](CELL&cell) { board.m_pSelectedTo = &cell; },
                        advised = [&](CELL&cell) { board.m_highlightTo = cell.m_index; },
                        last = [&](CELL&cell) { scene.p.type(L"d2-d4"), cell.m_stone = STONE_FREE; };
    struct {
        char const* what;
        GameSettings const& game;
        Scene::Change a, b;
    } const pairs[] = {
        {"dark stone, marked", settings::Stack4, piece(STONE_X), piece(STONE_X_MARKED)},
        {"light stone, marked", settings::Stack4, piece(STONE_O), piece(STONE_O_MARKED)},
        {"dark man, king", settings::AmericanCheckers, piece(STONE_X), piece(STONE_X, type_KING)},
        {"light man, king", settings::AmericanCheckers, piece(STONE_O), piece(STONE_O, type_KING)},
        {"plain, black piece", settings::Breakthrough, plain, piece(STONE_O, type_PAWN)},
        {"plain, tinted", settings::Chad, mark(0), mark(2)},
        {"a mark, its colour's second", settings::Chad, mark(2), mark(8)},
        {"plain, target", settings::Chess, plain, target},
        {"picked, chosen", settings::Chess, picked, chosen},
        {"picked, advised", settings::Chess, picked, advised},
        {"picked, last", settings::Chess, picked, last},
        {"chosen, advised", settings::Chess, chosen, advised},
        {"chosen, last", settings::Chess, chosen, last},
        {"advised, last", settings::Chess, advised, last},
    };
    for (XStyle const* style : g_styles) {
        CAPTURE(style->name);
        selectStyle(style->id);
        for (auto const& pair : pairs) {
            CAPTURE(std::string(pair.what));
            CHECK(differingShare(scene.cellAfter(pair.game, pair.a), scene.cellAfter(pair.game, pair.b)) >
                  SHARE);
        }
        QImage const picture = scene.paint();
        mylb::BaseRGB const card = mylb::meanColor(style->card), square = style->darkTile->meanColor();
        for (auto [text, ground] : {std::pair{style->regCoordText, colorAt(picture, WIDTH - 2, 2)},
                                    {style->regCoordText, colorAt(picture, WIDTH - 2, HEIGHT - 2)},
                                    {mylb::readableOn(square, style->textOnBoard), square},
                                    {style->textColor, card},
                                    {style->linkColor, card}})
            CHECK(mylb::contrast(text, ground) >= mylb::READABLE);
    }
    selectStyle(0);
}
