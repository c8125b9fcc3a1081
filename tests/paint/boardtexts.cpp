// What stands on and round a board, as a surface hears of it.
#include "core/testgame.h"
#include "games/settings.h"
#include "paint/board/gboard.h"
#include "recorder.h"
#include "wide.h"

#include <algorithm>

namespace {

struct Picture : Table {
    explicit Picture(GameSettings const& settings)
        : Table(settings) {
        painter.set(&surface);
    }

    void draw(bool fromTop = false) {
        board.refresh();
        board.setSizes(600, 600);
        board.setRowStartFromTop(fromTop);
        surface.texts.clear();
        surface.ellipses = 0;
        painter.drawBoard();
    }

    // The one-letter texts where `isThere`, from left to right and from top to bottom; the counts are all 0.
    template<class Place>
    std::wstring labels(Place isThere) {
        std::vector<Recorder::Text> found;
        std::ranges::copy_if(surface.texts, std::back_inserter(found), [&](auto const& text) {
            return text.text.size() == 1 && text.text != L"0" && isThere(text);
        });
        std::ranges::sort(found, {}, [](auto const& text) { return std::pair(text.x, text.y); });
        std::wstring result;
        for (auto const& text : found) result += text.text;
        return result;
    }

    Recorder surface;
    GBoard painter;
};

} // namespace

TEST_CASE("letters and digits name the rows and columns where they are") {
    struct Case {
        GameSettings const& settings;
        bool fromTop;
        std::wstring above, left, below;
    };
    std::wstring const letters = L"abcdefgh", turned = L"hgfedcba", up = L"87654321", down = L"12345678";
    for (auto const& [settings, fromTop, above, left, below] : {
             Case{settings::Chess, false, letters, up, L""},
             {settings::Chess, true, turned, down, L""},
             {settings::SpanishCheckers, true, turned, down, L""},
             {settings::Othello, true, letters, down, L""},
             {settings::Shogi, false, L"987654321", L"abcdefghi", L""},
             {settings::Shogi, true, L"123456789", L"ihgfedcba", L""},
             {settings::Xiangqi, false, L"123456789", L"", L"987654321"},
             {settings::Xiangqi, true, L"987654321", L"", L"123456789"},
         }) {
        Picture p(settings);
        CAPTURE(mylb::getMessage(settings.name));
        CAPTURE(fromTop);
        if (settings.boardKind == field_XIANGQI) p.game.m_notation = notation_XIANGQI;
        p.draw(fromTop);
        OutputAttributes const& field = p.board.m_layout;
        CHECK(p.labels([&](auto const& text) { return text.y < field.m_top; }) == above);
        CHECK(p.labels([&](auto const& text) { return text.x < field.m_left && text.y > field.m_top; }) ==
              left);
        CHECK(p.labels([&](auto const& text) { return text.y > field.m_bottom; }) == below);

        // The letter over a selected cell is lit.
        if (above != letters && above != turned) continue;
        g_curStyle->selCoordText = {1, 2, 3};
        p.board.m_pSelectedFrom = &p.at(0, 0);
        p.draw(fromTop);
        CHECK(p.labels([&](auto const& text) { return text.y < field.m_top && text.color.blue == 3; }) ==
              L"a");
    }
    loadStylesFromResource();
}

TEST_CASE("a page, a menu or the board is shown, and the window hears of it") {
    struct Painter : GBoard {
        void onNewMode() override { modes.push_back(m_boardMode); }
        std::vector<BoardMode> modes;
    } painter;
    Table table(settings::Chess);
    Recorder surface;
    painter.set(&surface);
    auto const draw = [&] {
        surface.texts.clear();
        painter.draw({0, 599, 0, 599});
        return painter.m_isTextPage;
    };
    table.board.setSizes(600, 600);
    CHECK_FALSE(draw());
    MyMenuP::s_text = L"because";
    CHECK(draw());
    CHECK(painter.m_pageText.find(L"because") != std::wstring::npos);
    CHECK(draw());
    MyMenuP::s_text.clear();
    CHECK_FALSE(draw());
    table.m_pBase->m_mode = mode_GAME_OVER;
    CHECK(draw());
    // The way back from a page isn't told: who closed it knows.
    CHECK(painter.modes == std::vector{board_BOARD, board_TEXT, board_TEXT});
}
