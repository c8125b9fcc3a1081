#include "base/markup.h"

#include "base/numbers.h"
#include "base/text.h"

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

std::wstring myTextToHTML(std::wstring text) {
    for (std::wstring const tag :
         {L"p", L"br", L"b", L"/b", L"h1", L"/h1", L"h2", L"/h2", L"h3", L"/h3", L"h4", L"/h4"})
        text = searchAndReplace(text, L'(' + tag + L')', L'<' + tag + L'>');
    std::wstring out;
    bool inPicture = false;
    for (size_t i = 0; i < text.size(); ++i) {
        bool const isEscape = text[i] == L'\\' && i + 1 < text.size() && text[i + 1] == L'\'';
        if (text[i] == L'{') inPicture = true;
        if (!inPicture && !isEscape && text[i] != L'}') out += text[i];
        if (text[i] == L'}') inPicture = false;
    }
    return out;
}

} // namespace mylb
