#include "base/text.h"

#include <QChar>
#include <QString>

#include <algorithm>
#include <cassert>

namespace mylb {

std::wstring stdStringToUnicodeString(std::string_view utf8) {
    return QString::fromUtf8(utf8.data(), int(utf8.size())).toStdWString();
}

std::string unicodeStringToStdString(std::wstring_view text) {
    std::wstring valid(text);
    for (wchar_t& c : valid)
        if (QChar::isSurrogate(uint(c)) || uint(c) > QChar::LastValidCodePoint)
            c = QChar::ReplacementCharacter;
    return QString::fromStdWString(valid).toStdString();
}

// White space between words: no-break spaces hold them together.
bool isSpace(wchar_t c) {
    if (c < 0x80) return c == L' ' || (c >= L'\t' && c <= L'\r');
    return QChar::isSpace(uint(c)) && c != 0x85 && c != 0xa0 && c != 0x2007 && c != 0x202f;
}

wchar_t lowerCase(wchar_t c) {
    if (c < 0x80) return c >= L'A' && c <= L'Z' ? c + (L'a' - L'A') : c;
    return wchar_t(QChar::toLower(uint(c)));
}

std::wstring lowerCase(std::wstring_view text) {
    std::wstring result(text);
    for (wchar_t& c : result) c = lowerCase(c);
    return result;
}

std::wstring upperCase(std::wstring_view text) {
    std::wstring result(text);
    for (wchar_t& c : result) c = wchar_t(QChar::toUpper(uint(c)));
    return result;
}

int cmpi(std::wstring_view a, std::wstring_view b) {
    size_t const common = std::min(a.size(), b.size());
    for (size_t i = 0; i < common; ++i) {
        wchar_t const x = lowerCase(a[i]), y = lowerCase(b[i]);
        if (x != y) return x < y ? -1 : 1;
    }
    return a.size() == b.size() ? 0 : a.size() < b.size() ? -1 : 1;
}

std::wstring trim(std::wstring_view text) {
    while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
    while (!text.empty() && isSpace(text.back())) text.remove_suffix(1);
    return std::wstring(text);
}

std::wstring trim(std::wstring_view text, std::wstring_view set) {
    size_t const first = text.find_first_not_of(set);
    if (first == text.npos) return {};
    return std::wstring(text.substr(first, text.find_last_not_of(set) - first + 1));
}

void trimRight(std::wstring& text, std::wstring_view set) {
    size_t const last = text.find_last_not_of(set);
    if (last != text.npos) text.erase(last + 1);
}

void trimLeft(std::wstring& text, std::wstring_view set) {
    size_t const first = text.find_first_not_of(set);
    if (first != text.npos) text.erase(0, first);
}

std::wstring cpy_trim(std::wstring_view source, size_t n) {
    size_t first = 0;
    while (first < source.size() && isSpace(source[first])) ++first;
    std::wstring const trimmed = trim(source);
    return n < first ? L"" : trimmed.substr(0, n - first + 1);
}

void replacein(std::wstring& text, std::wstring_view sub, std::wstring_view with) {
    assert(!sub.empty());
    size_t found = text.find(sub);
    if (found == text.npos) return;
    std::wstring result;
    size_t from = 0;
    for (; found != text.npos; found = text.find(sub, from)) {
        result.append(text, from, found - from).append(with);
        from = found + sub.size();
    }
    text = result.append(text, from);
}

void replace(std::wstring& text, std::wstring_view pattern, std::wstring_view with, int n) {
    if (pattern.empty() || pattern == with) return;
    for (bool const all = n <= 0; all || n > 0; --n) {
        size_t count = 0;
        for (size_t at = text.find(pattern); at != text.npos; at = text.find(pattern, at + pattern.size()))
            ++count;
        bool const grows = with.size() > pattern.size();
        if (!count || (grows && text.size() + count * (with.size() - pattern.size()) > MAX_REPLACED_TEXT))
            return;
        replacein(text, pattern, with);
    }
}

int replaceFirst(std::wstring& text, std::wstring_view search, std::wstring_view with) {
    size_t const found = text.find(search);
    if (found == text.npos) return -1;
    text.replace(found, search.size(), with);
    return int(found);
}

std::wstring searchAndReplace(std::wstring_view text, std::wstring_view search, std::wstring_view with,
                              int n) {
    std::wstring result(text);
    if (search.empty()) return result;
    if (n <= 0) {
        replacein(result, search, with);
        return result;
    }
    for (size_t found = result.find(search); found != result.npos; found = result.find(search, found + 1)) {
        result.replace(found, search.size(), with);
        if (--n == 0) break;
    }
    return result;
}

std::wstring fillParts(std::wstring_view text, std::initializer_list<std::wstring_view> parts) {
    std::wstring result;
    for (size_t i = 0; i < text.size(); ++i) {
        size_t const part =
            i + 2 < text.size() && text[i] == L'(' && text[i + 2] == L')' ? text[i + 1] - L'0' : 10;
        if (part < parts.size() && parts.begin()[part].data()) {
            result += parts.begin()[part];
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::wstring removeWord(std::wstring_view text, int index, std::wstring_view delimiters) {
    size_t from = text.find_first_not_of(delimiters);
    auto next = [&](size_t start) {
        return text.find_first_not_of(delimiters, text.find_first_of(delimiters, start));
    };
    for (; index > 0 && from != text.npos; --index) from = next(from);
    std::wstring result(text);
    if (index == 0 && from != text.npos) result.erase(from, std::min(next(from), text.size()) - from);
    return result;
}

std::vector<std::wstring> splitByWords(std::wstring_view text, std::wstring_view delimiters) {
    std::vector<std::wstring> words;
    for (size_t from = 0;;) {
        size_t const end = text.find_first_of(delimiters, from);
        words.emplace_back(text.substr(from, end - from));
        if (end == text.npos) return words;
        from = end + 1;
    }
}

std::pair<std::wstring, std::wstring> splitByCommandArgument(std::wstring_view line) {
    auto const end = std::find_if(line.begin(), line.end(), isSpace);
    auto const rest = std::find_if_not(end, line.end(), isSpace);
    return {lowerCase(std::wstring_view(line.begin(), end)), std::wstring(rest, line.end())};
}

void KeyValue::setFor(std::wstring_view text, wchar_t separator) {
    size_t const found = text.find(separator);
    if (found == text.npos) return;
    key = trim(text.substr(0, found));
    value = trim(text.substr(found + 1));
    value.erase(std::min(value.find(L' '), value.size()));
}

} // namespace mylb
