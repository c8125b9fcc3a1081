// What must be told apart on the boards of sudoku and minesweeper, in every scheme.
#include "base/color.h"
#include "games/sudoku/sudoku.h"
#include "paint/board/helperboard.h"
#include "program.h"
#include "wide.h"

#include <QPainter>

namespace {

using mylb::BaseRGB;
using mylb::contrast;

// The colours of a cell: its ground, and what stands out most from that.
struct Look {
    BaseRGB ground, ink;

    double legibility() const { return contrast(ground, ink); }
};

int distance(BaseRGB a, BaseRGB b) {
    return std::abs(a.red - b.red) + std::abs(a.green - b.green) + std::abs(a.blue - b.blue);
}

struct Screen : Program {
    Screen() { loadStylesFromResource(); }
    ~Screen() { selectStyle(0); }

    void paint(XStyle const& style, int size) {
        selectStyle(style.id);
        picture = QImage(size, size, QImage::Format_RGB32);
        board.setSizes(size, size);
        QPainter surface(&picture);
        painter.paint(&surface, size, size);
    }

    BaseRGB at(int x, int y) const {
        QRgb const rgb = picture.pixel(x, y);
        return {uint8_t(qRed(rgb)), uint8_t(qGreen(rgb)), uint8_t(qBlue(rgb))};
    }

    Look lookAt(int x, int y) const {
        int const reach = board.m_layout.m_cellWidth * (board.m_dimension == 6 ? 2 : 1) / 3;
        BaseRGB const ground = at(x + reach, y);
        Look look{ground, ground};
        for (int dx = -reach / 2; dx <= reach / 2; ++dx)
            if (BaseRGB const ink = at(x + dx, y); contrast(ground, ink) > look.legibility()) look.ink = ink;
        return look;
    }
    Look lookAt(int index) const { return lookAt(board.m_cells[index].m_x, board.m_cells[index].m_y); }

    HelperBoard painter;
    QImage picture;
};

constexpr int OTHER_COLOUR = 100; // as a distance

} // namespace

TEST_CASE("a sudoku is read in every scheme") {
    constexpr int GIVEN[] = {0, 12}, ENTERED[] = {24, 27}, SELECTED = 40; // on a light and on a dark box
    Screen s;
    sudoku::Puzzle puzzle;
    for (int cell : GIVEN) puzzle.givens.digits[cell] = 8;
    puzzle.givens.digits[SELECTED + 1] = 3;
    Sudoku& game = s.begin<Sudoku>(settings::Sudoku);
    game.enterPuzzle(puzzle);
    for (int cell : ENTERED) {
        s.click(s.board.cell(cell));
        game.onFooterRowClick(5);
    }
    s.click(s.board.cell(SELECTED));

    for (XStyle const* style : g_styles) {
        CAPTURE(style->name);
        s.paint(*style, 800);
        for (int box : {0, 1}) {
            CHECK(s.lookAt(GIVEN[box]).legibility() >= mylb::READABLE);
            CHECK(s.lookAt(ENTERED[box]).legibility() >= mylb::READABLE);
            CHECK(distance(s.lookAt(GIVEN[box]).ink, s.lookAt(ENTERED[box]).ink) >= OTHER_COLOUR);
        }
        CELL const& selected = *s.board.cell(SELECTED);
        CHECK(contrast(s.at(selected.m_left + 1, selected.m_y), s.lookAt(SELECTED - 1).ground) >= 3);

        mylb::IRect const row = s.board.m_footerRect;
        auto const key = [&](int digit) {
            return s.lookAt(s.board.cell(digit - 1)->m_x, (row.top + row.bottom) / 2);
        };
        CHECK(key(5).legibility() >= mylb::READABLE);
        CHECK(key(5).legibility() >= 2 * key(3).legibility());
    }
}

TEST_CASE("a minefield is read in every scheme, on the smallest hexagons too") {
    Screen s;
    BaseGame& game = s.begin(settings::Mine);
    for (int subCode : {0x200, 0x208}) {
        game.setSubCode(subCode);
        s.engine.startNewGame();
        auto const find = [&](auto test) { return std::ranges::find_if(s.board.cells(), test)->m_index; };
        auto const isMine = [](CELL const* cell) { return cell && cell->m_tag; };
        int const hit = find(&CELL::m_tag);
        int const other = find([&](CELL const& cell) { return cell.m_tag && cell.m_index != hit; });
        int const opened = find(
            [&](CELL const& cell) { return !cell.m_tag && std::ranges::any_of(cell.m_neighbours, isMine); });
        int const closed = find([&](CELL const& cell) { return !cell.m_tag && cell.m_index != opened; });
        for (int cell : {opened, hit}) s.play({-1, cell});
        s.base.setMode(mode_NEW_GAME); // without the result's card

        for (XStyle const* style : g_styles) {
            CAPTURE(style->name);
            s.paint(*style, 300);
            CHECK(contrast(s.lookAt(opened).ground, s.lookAt(closed).ground) >= 2);
            s.paint(*style, 800);
            CHECK(s.lookAt(opened).legibility() >= mylb::READABLE);
            auto const besideMine = [&](int index) {
                CELL const& cell = *s.board.cell(index);
                int const half = s.board.m_layout.m_cellWidth / (s.board.m_dimension == 6 ? 1 : 2);
                return s.at(cell.m_x + half * 8 / 10, cell.m_y + half / 3);
            };
            CHECK(distance(besideMine(hit), besideMine(other)) >= OTHER_COLOUR);
        }
    }
}
