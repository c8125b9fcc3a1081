#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Embedded XML (texts, SQL, schemes, books, holidays) as a tree:
//
//     auto [root, error] = readXml(L":/resources/holidays.xml");
//     for (XmlElement const& event : root.children) use(event.childText(L"desc"), event.attribute(L"month"));
namespace mylb {

struct XmlElement {
    std::wstring name;
    std::wstring text; // its own, without that of its children
    std::vector<std::pair<std::wstring, std::wstring>> attributes;
    std::vector<XmlElement> children;
    int line = 0;

    // Empty when there is none.
    std::wstring const& attribute(std::wstring_view name) const;
    std::wstring const& childText(std::wstring_view name) const;
    // The first of that name, or null.
    XmlElement const* child(std::wstring_view name) const;
};

struct XmlDocument {
    XmlElement root;
    std::wstring error; // "path:line: what is wrong", empty when all was read
};

// After an error the root holds what was read before it.
XmlDocument readXml(std::wstring const& path);

} // namespace mylb
