// Typed commands such as "log info": a tree of names, each with its answer.
#pragma once
#include <functional>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace mylb {

struct MyCommand {
    static constexpr wchar_t const* eol = L"<br>"; // ends the lines of answers

    std::wstring name, description;
    std::function<void(std::wstringstream& out)> action = {};
    std::vector<MyCommand> children = {};
    std::vector<std::wstring> aliases = {};
    // Answers further words that name no sub-command; without it they are refused.
    std::function<void(std::wstringstream& out, std::vector<std::wstring> const& words)>
        actionWithAttributes = {};
    std::function<bool()> isOffered = [] { return true; }; // in lists; it answers all the same

    void showShortDescription(std::wstringstream& out) const; // "log [info|off|on]"

    // Makes this one of the top-level commands, which are sorted by name.
    static void add(MyCommand command);
    static std::vector<MyCommand>& all();

    // Answers a typed line; false when it names no command.
    static bool execute(std::wstringstream& out, std::wstring_view line);
};

void addBaseCommands(); // "about", "log", "version"
void addLogCommand(MyCommand command);

} // namespace mylb
