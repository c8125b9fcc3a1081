#include "core/notation/barefen.h"

#include "base/text.h"

std::wstring nuvik::bareFen(std::wstring const& source) {
    constexpr wchar_t const* QUOTES = L"\"'\u201C\u201D";
    size_t const open = source.find_first_of(QUOTES), close = source.find_last_of(QUOTES);
    std::wstring const text = mylb::trim(open < close ? source.substr(open + 1, close - open - 1) : source);
    auto const [word, rest] = mylb::splitByCommandArgument(text);
    return word == L"fen" || word == L"sfen" ? mylb::trim(rest) : text;
}
