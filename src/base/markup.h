// The markup of the program's text pages, "(h1)Goal(/h1)", as far as it needs no page.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace mylb {

struct MyTextAttribute {
    std::wstring m_name, m_value;
};

// One tag: "(fun mode=win,sizeX=64)" is the command "fun" with two attributes. A text without parentheses is
// a command as a whole.
class MyTextCommand {
public:
    explicit MyTextCommand(std::wstring_view tag);

    std::wstring const* find(std::wstring_view name) const; // null: no such attribute
    int getInt(std::wstring_view name, int standard = 0) const;

    std::wstring m_command;
    std::vector<MyTextAttribute> m_attributes;
};

// As HTML: paragraphs, lines, letters, headings, lists and tables. A picture is what the function makes of
// its name, or left out. Small boards keep their tags, for whoever can paint them.
std::wstring myTextToHTML(std::wstring text,
                          std::function<std::wstring(std::wstring const& name)> const& picture = {});

} // namespace mylb
