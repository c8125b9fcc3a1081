#include "base/markup.h"
#include "wide.h"

#include <doctest/doctest.h>

using mylb::MyTextCommand;

TEST_CASE("a tag has a command and values") {
    MyTextCommand const tag(L"(fun \t mode = win,sizeX=64,odd,eq==a=b,)");
    CHECK(tag.m_command == L"fun");
    REQUIRE(tag.m_attributes.size() == 5);
    CHECK(*tag.find(L"MODE") == L"win");
    CHECK(tag.getInt(L"sizex") == 64);
    CHECK(tag.getInt(L"sizeY", 7) == 7);
    CHECK(*tag.find(L"odd") == L"");
    CHECK(*tag.find(L"eq") == L"a=b");
    for (wchar_t const* text : {L"", L"(", L"plain text", L"(open"}) {
        CHECK(MyTextCommand(text).m_command == text);
        CHECK(MyTextCommand(text).m_attributes.empty());
    }
}

TEST_CASE("markup becomes HTML") {
    CHECK(mylb::myTextToHTML(L"(h1)It\\'s(/h1)(p){king}a (b)b(/b)(br)(P) (i)c") ==
          L"<h1>It's</h1><p>a <b>b</b><br>(P) <i>c");
    CHECK(mylb::myTextToHTML(L"(ul)(li)a(br) (li)b(p)(board x=a1)c(/board)") ==
          L"<ol><li>a<li>b</ol><p>(board x=a1)c(/board)");
    CHECK(mylb::myTextToHTML(L"(table width=9)(left)(tr)(td){king}(/td)(/table)", [](auto& name) {
              return L"<img " + name + L">";
          }) == L"<table><tr><td><img king></td></table>");
    CHECK(mylb::myTextToHTML(L"a}b {c") == L"ab ");
}
