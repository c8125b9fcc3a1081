#include "base/markup.h"

#include "base/numbers.h"
#include "base/text.h"

#include <regex>
#include <utility>

namespace mylb {

MyTextCommand::MyTextCommand(std::wstring_view tag) {
    if (tag.size() < 2 || tag.front() != L'(' || tag.back() != L')') {
        m_command = tag;
        return;
    }
    tag = tag.substr(1, tag.size() - 2);
    size_t const end = std::min(tag.find_first_of(L" \t"), tag.size());
    m_command = tag.substr(0, end);
    size_t const start = tag.find_first_not_of(L" \t", end);
    if (start == tag.npos) return;
    for (std::wstring const& part : splitByWords(tag.substr(start), L",")) {
        size_t const equals = std::min(part.find(L'='), part.size());
        size_t const value = std::min(part.find_first_not_of(L'=', equals), part.size());
        m_attributes.push_back({trim(part.substr(0, equals)), trim(part.substr(value))});
    }
}

std::wstring const* MyTextCommand::find(std::wstring_view name) const {
    for (auto const& attribute : m_attributes)
        if (cmpi(attribute.m_name, name) == 0) return &attribute.m_value;
    return nullptr;
}

int MyTextCommand::getInt(std::wstring_view name, int standard) const {
    std::wstring const* const value = find(name);
    return value ? toInt(*value) : standard;
}

// A list has no closing tag: it ends with its paragraph.
static void closeLists(std::wstring& text) {
    for (size_t start = text.find(L"(ul)"); start != text.npos; start = text.find(L"(ul)", start + 1)) {
        size_t end = text.size();
        for (wchar_t const* const tag : {L"(p)", L"(h1)", L"(h2)", L"(h3)", L"(board", L"(ul)"})
            end = std::min(end, text.find(tag, start + 1));
        text.insert(end, L"</ol>");
    }
}

std::wstring myTextToHTML(std::wstring text,
                          std::function<std::wstring(std::wstring const& name)> const& picture) {
    static std::pair<std::wregex, wchar_t const*> const TAGS[] = {
        {std::wregex(LR"(\(br\)\s*(?=\(li\)|</ol>))"), L""},
        {std::wregex(LR"(\((p|br|hr|li|/?(?:b|i|h[1-4]|small|tr|th|td)|/table)\))"), L"<$1>"},
        {std::wregex(LR"(\(table\b[^()]*\))"), L"<table>"},
        {std::wregex(LR"(\(ul\))"), L"<ol>"},
        {std::wregex(LR"(\(space\))"), L"&nbsp;"},
        {std::wregex(LR"(\((?:left|right|/?center)\))"), L""},
        {std::wregex(LR"(\\')"), L"'"}};
    closeLists(text);
    for (auto const& [tag, html] : TAGS) text = std::regex_replace(text, tag, html);

    std::wstring out, name;
    bool inPicture = false;
    for (wchar_t const letter : text) {
        if (letter == L'}' && inPicture && picture) out += picture(std::exchange(name, {}));
        if (letter == L'{' || letter == L'}')
            inPicture = letter == L'{';
        else
            (inPicture ? name : out) += letter;
    }
    return out;
}

} // namespace mylb
