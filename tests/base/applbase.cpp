#include "base/applbase.h"

#include "wide.h"

using namespace mylb;

TEST_CASE("the program's path gives its folder and name") {
    MyApplBase& program = *MyApplBase::_current;
    program.setInstallForExec(L"/Applications/Nuvik.app");
    CHECK(program.m_installFolder == L"/Applications");
    CHECK(program.m_exeName == L"Nuvik");
}

TEST_CASE("versions are read and compared") {
    MyApplBase& program = *MyApplBase::_current;
    program.setVersion(L"1.2.3.4");
    CHECK(program.getVersion() == L"1.2.4");
    program.setVersion(L"2.3");
    CHECK(program.getVersion() == L"2.3.4");

    program.setVersion(L"1.2.3");
    for (auto later : {L"1.2.4", L"1.3.0", L"2", L"1.10"}) CHECK(program.isExistUpdate(later));
    for (auto same : {L"1.2.3", L"1.2.2", L"0.9.9", L"", L"soon"}) CHECK_FALSE(program.isExistUpdate(same));
}

TEST_CASE("texts take the program's own names") {
    MyApplBase& program = *MyApplBase::_current;
    program.m_author = L"Ann";
    std::wstring text = L"{$app_name} ({$app_short_name}) by {$author}";
    program.decode(text);
    CHECK(text == L"Nuvik (Nuvik) by Ann");

    program.m_webHome = L"https://nuvik.example/a/index.html";
    CHECK(program.getFullURLForMyPage(L"go.html") == L"https://nuvik.example/a/go.html");
}
