// Walks through every menu on the board, of every registered game, with the clicks of a person.
#include "base/style.h"
#include "program.h"
#include "recorder.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <set>

namespace {

// All that a menu may change.
struct Settings {
    std::wstring cells;
    BaseGame* game;
    int subCode, rows, cols, level, maxMoves, notation, style;
    GAME_PLAYER x, o;
    int64_t moveTime, gameTime;
    bool animated, sound, speech, moveTimes, fromTop, setup;

    bool operator==(Settings const&) const = default;
};

Settings settingsOf(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    return {p.board.saveToString(p.engine.m_sideToMove),
            &game,
            game.getSubCode(),
            game.m_rows,
            game.m_cols,
            game.m_computerLevel,
            game.m_maxMoves,
            game.m_notation,
            getStyleIndex(),
            p.board.m_players[0].kind,
            p.board.m_players[1].kind,
            p.engine.m_moveTimeLimit,
            game.m_gameTimeLimit,
            p.engine.m_animate,
            p.base.m_soundOn,
            p.base.m_speechOn,
            p.base.m_showMoveTimes,
            p.board.m_rowsFromTop,
            p.board.m_setupState == setup_EDITING};
}

int clickAt(Program& p, int x, int y) {
    sg::onMenuSelect(x, y);
    return p.base.onClick(x, y);
}

int choose(Program& p, MenuItem const& item) {
    return clickAt(p, item.m_x + item.m_width / 2, item.m_y + item.m_height / 2);
}

// The places of the items that lead to a menu, from the one that is opened first.
using Path = std::vector<int>;

class Walk {
public:
    Walk(Program& program, MENU_TYPE type)
        : p(program)
        , m_type(type) {
        visit({});
    }

private:
    MyMenuP& open(Path const& path) {
        p.base.selectMenu(m_type);
        for (int const place : path) // in menus that were drawn when they were visited
            REQUIRE(choose(p, *MyMenuP::s_me->m_items[place]) == menu_SUBMENU);
        Recorder surface;
        MyMenuP::s_me->draw(&surface, {0, WIDTH - 1, 0, HEIGHT - 1});
        return *MyMenuP::s_me;
    }

    void visit(Path const& path) {
        MyMenuP& menu = open(path);
        CAPTURE(menu.m_title);
        CHECK(menu.m_title != L"");
        checkPlaces(menu);
        checkWaysBack(menu, path);
        for (int i = 0; i < menu.itemCount(); ++i) {
            MenuItem const& item = *menu.m_items[i];
            if (!item.m_visible || item.m_pSubmenu == &p.base.m_newGameMenu) continue;
            CAPTURE(item.m_label);
            Path next = path;
            next.push_back(i);
            item.m_pSubmenu ? visit(next) : checkChoice(menu, path, i);
        }
    }

    // Each item has a place of its own in the window.
    void checkPlaces(MyMenuP const& menu) {
        for (auto const& item : menu.m_items) {
            if (!item->m_visible) continue;
            CHECK(item->m_label != L"");
            CHECK(item->m_x >= 0);
            CHECK(item->m_y >= 0);
            CHECK(item->m_x + item->m_width <= WIDTH);
            CHECK(item->m_y + item->m_height <= HEIGHT);
            for (int const x : {item->m_x, item->m_x + item->m_width})
                for (int const y : {item->m_y, item->m_y + item->m_height})
                    CHECK(const_cast<MyMenuP&>(menu).findMenuItem(x, y) == item.get());
        }
    }

    void checkWaysBack(MyMenuP& menu, Path const& path) {
        Settings const before = settingsOf(p);
        CHECK(clickAt(p, 0, 0) == menu_NOTHING);
        CHECK(MyMenuP::s_me == &menu);
        for (int depth = 0; depth < menu.m_depth; ++depth) {
            mylb::IRect const title = menu.m_titleRects[depth];
            CHECK(clickAt(p, title.left + 1, title.top + 1) == menu_MOVED);
            CHECK(MyMenuP::s_me == menu.getParent(depth));
            open(path);
        }
        if (MenuItem const* const back = menu.getItemByCode(msg_BACK)) {
            CHECK(choose(p, *back) == (menu.m_pParent ? menu_MOVED : menu_CLOSE));
            CHECK(MyMenuP::s_me == (menu.m_pParent ? menu.m_pParent : &menu));
            open(path);
        }
        CHECK(choose(p, *menu.getItemByCode(msg_CANCEL)) == menu_CLOSE);
        CHECK(settingsOf(p) == before);
    }

    // What was chosen is marked when the menu is opened again.
    void checkChoice(MyMenuP& menu, Path const& path, int place) {
        if (p.base.m_mode != mode_MENU || MyMenuP::s_me != &menu) open(path);
        MenuItem const& item = *menu.m_items[place];
        if (item.m_code == msg_BACK || item.m_code == msg_CANCEL) return;
        bool const isSwitch = item.m_code >= msg_HALMA_RULE_1 && item.m_code <= msg_HALMA_RULE_4;
        bool const wasMarked = item.m_checked;
        bool const hasMarks =
            std::ranges::any_of(menu.m_items, [](auto const& other) { return other->m_checked; });
        BaseGame* const game = p.base.m_pGame;
        p.env.messages.clear();

        choose(p, item);
        REQUIRE(MyMenuP::s_me != nullptr);
        CHECK_FALSE(p.engine.m_busy);
        if (game != p.base.m_pGame || !hasMarks || !p.env.messages.empty()) return;
        if (item.m_code == msg_GENERAL_INFORMATION) return; // a page, no choice
        if (item.m_code == msg_OFF &&
            p.board.m_setupState == setup_EDITING) { // morris refuses its empty board
            CHECK(p.env.prompt != L"");
            return p.engine.startNewGame();
        }
        open(path);
        if (isSwitch) {
            CHECK(item.m_checked != wasMarked);
            return;
        }
        for (int i = 0; i < menu.itemCount(); ++i) CHECK(menu.m_items[i]->m_checked == (i == place));
    }

    static constexpr int WIDTH = 640, HEIGHT = 500;
    Program& p;
    MENU_TYPE const m_type;
};

} // namespace

TEST_CASE("every menu of every game can be walked through") {
    Program p;
    for (auto const& game : p.games) {
        std::wstring const name = game->m_displayName;
        CAPTURE(name);
        p.base.setGame(game.get());
        Walk(p, menu_MAIN);

        CHECK(game->m_hasGameMenu == (game->getGameMenu() != nullptr));
        if (game->m_hasGameMenu) Walk(p, menu_GAME);
        CHECK(p.base.m_pGame == game.get());
    }
}

TEST_CASE("the new-game menu starts every game, each from one place") {
    Program p;
    std::vector<BaseGame*> started;
    auto const visit = [&](auto const& self, MyMenuP& menu) -> void {
        for (auto const& item : menu.m_items) {
            if (item->m_pSubmenu) self(self, *item->m_pSubmenu);
            if (item->m_pSubmenu || item->m_code == msg_BACK || item->m_code == msg_CANCEL) continue;
            MyMenuP::s_me = &menu;
            Recorder surface;
            menu.draw(&surface, {0, 639, 0, 499});
            CHECK(choose(p, *item) == menu_CLOSE);
            started.push_back(p.base.m_pGame);
        }
    };
    visit(visit, p.base.m_newGameMenu);
    CHECK(started.size() == p.games.size());
    CHECK(std::set(started.begin(), started.end()).size() == p.games.size());
}
