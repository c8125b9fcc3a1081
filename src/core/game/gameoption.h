// Something that the person may choose in a game's own menu.
#pragma once

#include "core/menus/menu.h"

#include <functional>

struct GameOption {
    // A message, or a text where there is none.
    struct Label {
        Label(MSGCode code)
            : code(code) {}
        Label(wchar_t const* text)
            : text(text) {}

        MSGCode code = msg_NONE;
        wchar_t const* text = nullptr;
    };
    struct Choice {
        Label label;
        int value;
    };

    Label title; // of its submenu; msg_NONE: it stands in the game's menu itself
    std::function<void(MyMenuP&, bool addItems)> show; // marks what is in force
    std::function<void(int value)> choose = {};        // null: the controller knows the items
    MyMenuP submenu = {};

    MyMenuP& menuIn(MyMenuP& gameMenu) { return title.text || title.code != msg_NONE ? submenu : gameMenu; }
};
