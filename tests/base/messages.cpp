#include "base/messages.h"

#include "wide.h"

using namespace mylb;

constexpr MSGCode NO_SUCH_CODE = MSGCode(100'000);

TEST_CASE("every code has its text and icon") {
    for (int code = msg_FOUR_TO_ROW_GAMES; code <= msg_HODGES; ++code) {
        CAPTURE(code);
        CHECK(getMessage(MSGCode(code)).empty() == (code == msg_G_RULE || code == msg_GAME_MATCH));
    }
    CHECK(getMessage(msg_BACK) == L"Back");
    CHECK(getIcon(msg_BACK) == L"back.png");
    CHECK(getMessage(msg_LEVEL_0) == L"Baby");
    CHECK(getMessage(msg_GAME_CHECKERS_2STEP) == L"Doublemove");
    CHECK(getIcon(msg_GAME_CHECKERS_2STEP) == L"");
    CHECK(getMessage(NO_SUCH_CODE) == L"");
    CHECK(getMessage(msg_NONE) == L"");
    CHECK(getIcon(NO_SUCH_CODE) == L"");
}

TEST_CASE("parts are appended to a text or filled into it") {
    CHECK(getMessage(msg_STRONGER_POSITION, L"White") == L"(0) has stronger positionWhite");
    CHECK(fillMessage(msg_STRONGER_POSITION, L"White") == L"White has stronger position");
    CHECK(fillMessage(msg_STRONGER_POSITION, {}) == L"(0) has stronger position");
    CHECK(fillMessage(msg_HEX_X, L"7") == L"Hex * 7");
    CHECK(fillMessage(NO_SUCH_CODE, L"White") == L"");
}

TEST_CASE("texts are found by key") {
    CHECK(getText(L"app_name") == L"Nuvik");
    CHECK(getText(L"end_text").find(L"[status]") != std::wstring::npos);
    CHECK(getText(L"no such key") == L"");
}
