// Words from outside, a person's or an engine's, inside a page of the program's markup.
#pragma once
#include <string>
#include <string_view>

namespace mylb {

constexpr wchar_t NO_TAG = L'\u200B'; // invisible; behind a bracket: no markup begins here

inline std::wstring asWritten(std::wstring_view text) {
    std::wstring out;
    for (wchar_t const c : text) {
        if (c == L'\\') out += c;
        out += c == L'\n' ? L"(br)" : std::wstring(1, c);
        if (c == L'(' || c == L'{' || c == L'[') out += NO_TAG;
    }
    return out;
}

} // namespace mylb
