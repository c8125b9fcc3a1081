// Every registered game's board, in every scheme, small and large, upright and turned.
#include "paint/board/helperboard.h"
#include "program.h"
#include "wide.h"

#include <QPainter>
#include <doctest/doctest.h>
#include <map>

namespace {

QImage paint(HelperBoard& painter, BaseBoard& board, int width, int height, double ratio = 1) {
    QImage picture(QSize(width, height) * ratio, QImage::Format_RGB32);
    picture.setDevicePixelRatio(ratio);
    picture.fill(Qt::magenta);
    board.setSizes(width, height);
    QPainter p(&picture);
    painter.paint(&p, width, height);
    return picture;
}

// All that the picture shows and that painting must leave alone.
std::wstring shown(Program& p) {
    std::wstring text = p.board.saveToString(p.engine.m_sideToMove);
    for (CELL const& cell : p.board.cells())
        text += std::to_wstring(cell.m_shownStone * 100 + cell.m_animationSteps) + L"," +
                std::to_wstring(cell.m_available);
    return text;
}

} // namespace

TEST_CASE("every board can be painted and clicked") {
    loadStylesFromResource();
    Program p;
    HelperBoard painter;
    for (auto const& game : p.games) {
        CAPTURE(game->m_displayName);
        p.base.setGame(game.get());
        p.engine.startNewGame();
        std::wstring const before = shown(p);
        for (XStyle* style : g_styles) {
            selectStyle(style->id);
            p.board.setRowStartFromTop(style->id % 2);
            int const size = style->id % 3 ? 200 : 400;
            QImage const picture = paint(painter, p.board, size, size);
            CHECK(picture.pixelColor(size / 2, size - 1) != Qt::magenta);
            if (style->id == 1) CHECK(picture == paint(painter, p.board, size, size));
        }
        paint(painter, p.board, 1000, 1000);
        CHECK(shown(p) == before);
        for (CELL const& cell : p.board.cells()) CHECK(p.board.findCell(cell.m_x, cell.m_y) == &cell);
    }
    paint(painter, p.board, 1, 1);
    paint(painter, p.board, 400, 200, 2);
    selectStyle(0);
}

TEST_CASE("every step of the last turn is marked, and nothing else") {
    loadStylesFromResource();
    Program p;
    HelperBoard painter;
    auto const checkMarks = [&](std::map<std::wstring, bool> const& expected) {
        QImage const marked = paint(painter, p.board, 600, 600);
        int const moves = std::exchange(p.engine.m_moveNumber, 0);
        QImage const plain = paint(painter, p.board, 600, 600);
        p.engine.m_moveNumber = moves;
        for (auto const& [name, isMarked] : expected) {
            CAPTURE(QString::fromStdWString(name).toStdString());
            CELL const& cell = *p.cell(name.c_str());
            QRect const place(cell.m_left, cell.m_top, p.board.m_layout.m_cellWidth,
                              p.board.m_layout.m_cellHeight);
            CHECK((marked.copy(place) != plain.copy(place)) == isMarked);
        }
    };
    p.begin(settings::Amazons);
    for (wchar_t const* const step : {L"d1-d2", L"d2-d3", L"d10-d7", L"d7-g7"})
        REQUIRE(p.type(step) != move_INVALID);
    checkMarks({{L"d10", true}, {L"d7", true}, {L"g7", true}, {L"d2", false}});

    p.begin(settings::Go);
    REQUIRE(p.type(L"c3") == move_OK);
    REQUIRE(p.engine.doMove(mtype_PERMANENT, nullptr, nullptr) == move_OK);
    REQUIRE(p.type(L"e7") == move_OK);
    checkMarks({{L"c3", false}, {L"e7", true}});
}
