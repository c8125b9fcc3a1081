#include "base/text.h"

#include "base/scrambler.h"
#include "wide.h"

#include <clocale>

using namespace mylb;

TEST_CASE("case, white space and conversions don't follow the locale") {
    std::string const before = std::setlocale(LC_ALL, nullptr);
    for (char const* locale : {"C", "C.UTF-8", "de_DE.UTF-8"}) {
        std::setlocale(LC_ALL, locale);
        CHECK(cmpi(L"Chess ÄÖ Шашки", L"cHESS äö шАШКИ") == 0);
        CHECK(cmpi(L"abc", L"ABD") < 0);
        CHECK(cmpi(L"abc", L"ab") > 0);
        CHECK(upperCase(L"é1") == L"É1");
        CHECK(trim(L" \t\u2003a b\r\n") == L"a b");
        CHECK(stdStringToUnicodeString("\xF0\x9F\x99\x82 \xC3\xA9") == L"\U0001F642 é");
        CHECK(unicodeStringToStdString(L"\U0001F642 é") == "\xF0\x9F\x99\x82 \xC3\xA9");
    }
    std::setlocale(LC_ALL, before.c_str());
    CHECK(stdStringToUnicodeString("a\xFF!") == L"a\uFFFD!");
    CHECK(unicodeStringToStdString(std::wstring{L'a', wchar_t(0xD800), wchar_t(0x7FFFFFFF)}) ==
          "a\uFFFD\uFFFD");
}

TEST_CASE("trimming") {
    CHECK(trim(L"   ") == L"");
    CHECK(trim(L"--a-b--", L"-") == L"a-b");
    CHECK(trim(L"   ", L" ") == L"");
    CHECK(trim(L" a ", L"") == L" a ");
    std::wstring blanks = L"   ", word = L"  a  ";
    trimLeft(blanks, L" ");
    trimRight(blanks, L" ");
    CHECK(blanks == L"   ");
    trimLeft(word, L" ");
    trimRight(word, L" ");
    CHECK(word == L"a");
    CHECK(cpy_trim(L"  hello  ", 3) == L"he");
    CHECK(cpy_trim(L"  hello  ", 512) == L"hello");
    CHECK(cpy_trim(L"  hello  ", 1) == L"");
}

static std::wstring replaced(std::wstring text, std::wstring_view pattern, std::wstring_view with, int n) {
    replace(text, pattern, with, n);
    return text;
}

TEST_CASE("replacing") {
    CHECK(replaced(L"${A}-${A}", L"${A}", L"x", 1) == L"x-x");
    CHECK(replaced(L"aabb", L"ab", L"", 1) == L"ab");
    CHECK(replaced(L"aabb", L"ab", L"", 0) == L"");
    CHECK(replaced(L"abc", L"", L"x", 100) == L"abc");
    CHECK(replaced(L"${A}", L"${A}", L"x${A}", 100) == std::wstring(100, L'x') + L"${A}");
    CHECK(replaced(L"${A}", L"${A}", L"${A}${A}", 0).size() == MAX_REPLACED_TEXT); // ends, with whole values

    std::wstring text = L"aa";
    replacein(text, L"a", L"aa");
    CHECK(text == L"aaaa");
    CHECK(replaceFirst(text, L"b", L"c") == -1);
    CHECK(replaceFirst(text, L"aa", L"b") == 0);
    CHECK(text == L"baa");

    CHECK(searchAndReplace(L"aa", L"a", L"ba") == L"baba");
    CHECK(searchAndReplace(L"aa", L"a", L"ba", 2) == L"bbaa"); // the second place lies in the first value
    CHECK(searchAndReplace(L"aa", L"", L"x") == L"aa");

    CHECK(fillParts(L"(0) beats (1) (2) (", {L"(1)", L"O"}) == L"(1) beats O (2) (");
    CHECK(fillParts(L"(0)(1)", {{}, L"x"}) == L"(0)x");
}

TEST_CASE("words") {
    CHECK(removeWord(L"one two  three", 1, L" ") == L"one three");
    CHECK(removeWord(L"one two  three", 2, L" ") == L"one two  ");
    CHECK(removeWord(L"one two  three", 5, L" ") == L"one two  three");
    CHECK(splitByWords(L"a,,b;", L",;") == std::vector<std::wstring>{L"a", L"", L"b", L""});
    CHECK(splitByCommandArgument(L"LOG  on 2") == std::pair<std::wstring, std::wstring>(L"log", L"on 2"));
    KeyValue pair;
    pair.setFor(L" level = 3 extra", L'=');
    pair.setFor(L"no separator", L'=');
    CHECK(pair.key == L"level");
    CHECK(pair.value == L"3");
}

TEST_CASE("a scrambled text can be read again") {
    std::wstring text;
    for (int i = 0; i < 300; ++i) text += wchar_t(1 + i * 7);
    std::wstring const scrambled = doCrypt(text);
    CHECK(scrambled.find(L'\0') == scrambled.npos);
    CHECK(scrambled != text);
    CHECK(deCrypt(scrambled) == text);
    CHECK(doCrypt(text, {}) == text);
}
