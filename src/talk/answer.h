// An answer is plain text: whatever was typed or read from a file is shown as it is written. Two signs that
// the typed line never holds give it a shape.
#pragma once
#include <string>

namespace chat {

constexpr wchar_t NEW_LINE = L'\u2028';
constexpr wchar_t HELP_LINK = L'\uE000'; // before and behind the name of a game

inline std::wstring inQuotes(std::wstring const& text) { return L'"' + text + L'"'; }

inline void append(std::wstring& list, std::wstring const& separator, std::wstring const& item) {
    if (!item.empty()) list += list.empty() ? item : separator + item;
}

inline void addLine(std::wstring& answer, std::wstring const& line) { append(answer, {NEW_LINE}, line); }

} // namespace chat
