#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Text functions. Case, white space and conversions follow Unicode, whatever the locale.
namespace mylb {

// What a look-up returns by reference when it finds nothing.
inline std::wstring const g_empty_string;

// Letters of the board's columns; g_ABC1 leaves out the "i", which is easily taken for a 1.
inline constexpr std::wstring_view g_ABC = L"abcdefghijklmnopqrstuvwxyz";
inline constexpr std::wstring_view g_ABC1 = L"abcdefghjklmnopqrstuvwxyz";

// UTF-8; what isn't valid becomes U+FFFD.
std::wstring stdStringToUnicodeString(std::string_view utf8);
std::string unicodeStringToStdString(std::wstring_view text);

constexpr bool isDigit(wchar_t c) { return c >= L'0' && c <= L'9'; } // in every locale
bool isSpace(wchar_t c);
wchar_t lowerCase(wchar_t c);
std::wstring lowerCase(std::wstring_view text);
std::wstring upperCase(std::wstring_view text);
// 0 when both are equal but for case, else negative or positive by their order.
int cmpi(std::wstring_view a, std::wstring_view b);

std::wstring trim(std::wstring_view text);
std::wstring trim(std::wstring_view text, std::wstring_view set);
// These two leave a text alone that has nothing but characters of the set.
void trimRight(std::wstring& text, std::wstring_view set);
void trimLeft(std::wstring& text, std::wstring_view set);
// Trims as well, and drops what stands behind position n of the source.
std::wstring cpy_trim(std::wstring_view source, size_t n);

// Replaces in passes, so that what a replacement forms with its neighbours is replaced too: at most n passes,
// n <= 0: until nothing is found. A pass that would make the text longer than MAX_REPLACED_TEXT isn't made: a
// value may contain its own pattern.
inline constexpr size_t MAX_REPLACED_TEXT = 1 << 20;
void replace(std::wstring& text, std::wstring_view pattern, std::wstring_view with, int n = 1);
// One pass.
void replacein(std::wstring& text, std::wstring_view sub, std::wstring_view with);
// The position of the replaced text, -1: not found.
int replaceFirst(std::wstring& text, std::wstring_view search, std::wstring_view with);
// At most n replacements (n <= 0: all), each next search starting one character behind the last place.
std::wstring searchAndReplace(std::wstring_view text, std::wstring_view search, std::wstring_view with,
                              int n = 0);
// Fills "(0)", "(1)", "(2)" ... in one pass: a part that holds "(1)" itself stays as it is. A part {} isn't
// given: its place stays.
std::wstring fillParts(std::wstring_view text, std::initializer_list<std::wstring_view> parts);

// Without word number index (from 0) and the delimiters behind it.
std::wstring removeWord(std::wstring_view text, int index, std::wstring_view delimiters);
// Two delimiters in a row have an empty word between them.
std::vector<std::wstring> splitByWords(std::wstring_view text, std::wstring_view delimiters);
// The first word in lower case, and the rest as it stands.
std::pair<std::wstring, std::wstring> splitByCommandArgument(std::wstring_view line);

struct KeyValue {
    std::wstring key, value;

    // "key = value more": the value is one word. Without the separator nothing changes.
    void setFor(std::wstring_view text, wchar_t separator);
};

} // namespace mylb
