#include "base/command.h"

#include "base/applbase.h"
#include "base/logger.h"
#include "wide.h"

#include <algorithm>

using namespace mylb;

namespace {

std::wstring answer(std::wstring_view line) {
    std::wstringstream out;
    return MyCommand::execute(out, line) ? out.str() : L"no command";
}

} // namespace

TEST_CASE("typed commands answer") {
    MyApplBase& program = *MyApplBase::_current;
    program.setVersion(L"3.5.0");
    program.setIntsallDate(2019, 11, 25);
    addBaseCommands();
    addLogCommand({L"show", L"Show log", [](std::wstringstream&) {}});

    struct {
        wchar_t const *line, *answer;
    } const cases[] = {
        {L"log info", L"Log:  off , level=0<br>"},
        {L"log -", L"Log.level=0"},
        {L" LOG  + ", L"Log.level=1"},
        {L"log -", L"Log.level=0"},
        {L"log on", L"Log is on<br>"},
        {L"log info", L"Log:  on , level=0<br>"},
        {L"log off", L"Log is off<br>"},
        {L"log clear", L"Log is cleared<br>"},
        {L"log", L"log [info|off|on|clear|+|-|show]<br>"},
        {L"log sideways", L"Invalid attribute: log [info|off|on|clear|+|-|show]"},
        {L"version", L"My version is: 3.5.0<br>"},
        {L"about", L"About Nuvik\nVersion: 3.5.0\nInstalled: December 25, 2019<br>"},
        {L"logs", L"no command"},
        {L"", L"no command"},
    };
    for (auto const& c : cases) CHECK(answer(c.line) == c.answer);
}

TEST_CASE("commands are sorted, have other names and take further words") {
    MyCommand greet{L"greet", L"Greets", [](std::wstringstream& out) { out << L"Hello"; }};
    greet.aliases = {L"hi"};
    greet.actionWithAttributes = [](std::wstringstream& out, auto const& words) {
        out << L"Hello " << words.back();
    };
    MyCommand::add(greet);
    MyCommand::add({L"gre", L""});
    CHECK(answer(L"Hi") == L"Hello");
    CHECK(answer(L"greet my friend") == L"Hello friend");
    CHECK(std::ranges::is_sorted(MyCommand::all(), {}, &MyCommand::name));
}
