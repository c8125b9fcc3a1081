// Every picture and sound that the tables name is there.
#include "base/messages.h"
#include "core/game/basegame.h"
#include "games/registry.h"
#include "paint/board/helperboard.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <QFile>

#include <map>

TEST_CASE("every icon of the message table has a picture, every game one of its own") {
    mylb::loadMessages();
    HelperBoard const painter;
    for (int code = 0; code < 350; ++code) {
        std::wstring const& icon = mylb::getIcon(MSGCode(code));
        if (icon.empty()) continue;
        CAPTURE(icon);
        auto const* const image = mylb::MyBaseImage::findMyImage(icon);
        REQUIRE(image);
        CHECK(image->width() > 0);
    }
    std::map<std::wstring, std::wstring> gameOfIcon;
    for (auto const& game : makeGames()) {
        std::wstring const name = mylb::getMessage(game->m_nameCode);
        auto const [same, isNew] = gameOfIcon.emplace(mylb::getIcon(game->m_nameCode), name);
        CAPTURE(name);
        CAPTURE(same->second);
        CHECK(isNew);
    }
}

TEST_CASE("the sounds and the picture of the start are there") {
    for (char const* name : {"beep5", "error", "hello", "kills", "move", "move_slide", "oops", "tada"})
        CHECK(QFile::exists(QString(":/sounds/%1.mp3").arg(name)));
    CHECK(QFile::exists(":/images/splash/main.jpeg"));
}
