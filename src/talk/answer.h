// An answer is plain text: whatever was typed or read from a file is shown as it is written. Two signs that
// the typed line never holds give it a shape.
#pragma once
#include <string>
#include <vector>

namespace chat {

constexpr wchar_t NEW_LINE = L'\u2028';
constexpr wchar_t HELP_LINK = L'\uE000'; // before and behind the name of a game

inline std::wstring inQuotes(std::wstring const& text) { return L'"' + text + L'"'; }

inline void append(std::wstring& list, std::wstring const& separator, std::wstring const& item) {
    if (!item.empty()) list += list.empty() ? item : separator + item;
}

inline void addLine(std::wstring& answer, std::wstring const& line) { append(answer, {NEW_LINE}, line); }

// "a, b and 3 more"
inline std::wstring listOf(std::vector<std::wstring> const& items, size_t most) {
    std::wstring list;
    for (size_t i = 0; i < items.size() && i < most; ++i) append(list, L", ", items[i]);
    return items.size() > most ? list + L" and " + std::to_wstring(items.size() - most) + L" more" : list;
}

} // namespace chat
