// Every item of the menus on the board can be clicked where it is drawn, and does something.
#include "doors.h"

namespace {

using Path = std::vector<int>; // the item to click in each menu on the way

struct BoardMenus : Doors {
    void clickItem(int index) {
        MenuItem const& item = *sg::getMenu()->m_items.at(index);
        QRect const place(item.m_x, item.m_y, item.m_width, item.m_height);
        CHECK(boardWidget.rect().contains(place));
        clickAt(boardWidget, place.center());
    }

    // The way there has been clicked once; to paint it again for every item would take too long.
    MyMenuP& open(MENU_TYPE type, Path const& path) {
        window->cancel();
        base.onCommand(msg_YOU_PARTNER);
        command(type == menu_MAIN ? "&Menu" : "Pr&operties").trigger();
        REQUIRE(base.m_mode == mode_MENU);
        for (int const index : path) MyMenuP::s_me = MyMenuP::s_me->m_items.at(index)->m_pSubmenu;
        base.beforeSelectMenu(nullptr, nullptr);
        return *sg::getMenu();
    }

    void walk(MENU_TYPE type, Path const& path = {}) {
        for (int i = 0; i < open(type, path).itemCount(); ++i) {
            MyMenuP const& menu = *sg::getMenu();
            if (!menu.m_items[i]->m_visible || skipped.contains(menu.m_items[i]->m_pSubmenu)) continue;
            settle();
            MenuItem const item = *menu.m_items[i];
            CAPTURE(item.m_label);
            if (item.m_pSubmenu) {
                clickItem(i);
                CHECK(sg::getMenu() == item.m_pSubmenu);
                Path further = path;
                further.push_back(i);
                walk(type, further);
            } else if (item.m_code == msg_BACK || item.m_code == msg_CANCEL) {
                clickItem(i);
                CHECK((base.m_mode == mode_PLAY ||
                       (item.m_code == msg_BACK && sg::getMenu() == menu.m_pParent)));
            } else if (item.m_enabled) {
                // That the menu closes is no answer. A setting answers with its mark, a game by being played.
                bool const answered = isAnswered([&] {
                    clickItem(i);
                    if (base.m_mode == mode_PLAY && !MyMenuP::isTextPage()) base.setMode(mode_MENU);
                });
                CHECK((answered || item.m_code == base.m_pGame->m_nameCode ||
                       open(type, path).m_items.at(i)->m_checked));
            }
        }
    }

    std::set<MyMenuP const*> skipped;
};

} // namespace

TEST_CASE_FIXTURE(BoardMenus, "every item of the main menu on the board does something") {
    beginInMidGame(*base.m_pGame);
    walk(menu_MAIN);
}

TEST_CASE_FIXTURE(BoardMenus, "so do those that follow the game") {
    skipped = {&base.m_newGameMenu, &base.m_displayMenu, &base.m_timeMenu, &base.m_playersMenu};
    for (BaseGame* const game : someGames()) {
        CAPTURE(game->m_displayName);
        beginInMidGame(*game);
        if (game->m_hasGameMenu) walk(menu_GAME);
        beginInMidGame(*game);
        walk(menu_MAIN);
    }
}
