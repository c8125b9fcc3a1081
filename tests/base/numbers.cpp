#include "base/numbers.h"

#include "base/files.h"
#include "base/random.h"
#include "fulldisk.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>

#include <algorithm>
#include <array>
#include <cerrno>
#include <climits>
#include <cstring>

using namespace mylb;

TEST_CASE("numbers as text") {
    CHECK(Int::toStr(NumeralSystem::Hexadecimal, 255, 4) == L"  FF");
    CHECK(Int::toStr(NumeralSystem::Octal, 255) == L"377");
    CHECK(Int::toStr(NumeralSystem::Unsigned, -1) == L"4294967295");
    CHECK((numeralSystemFromString(L"Octal") == NumeralSystem::Octal));
    CHECK((numeralSystemFromString(L"hexadecimal") == NumeralSystem::Decimal));
    CHECK(intToText(INT_MIN) == L"-2147483648");
    CHECK(doubleToStr(2.5) == L"2.500000");
    CHECK(doubleToStr(2.5, 2) == L"2.50");
    std::wstring text;
    cat_numbers(text, 1, 3, L',', L';');
    CHECK(text == L"1,2,3,;");
    std::wstringstream bits;
    u32ToStream(bits, 5);
    CHECK(bits.str() == std::wstring(29, L'0') + L"101");
}

TEST_CASE("text as numbers") {
    struct {
        wchar_t const* text;
        int whole;
        double real;
    } const cases[] = {{L"12abc", 12, 12},
                       {L" -7.25 x", -7, -7.25},
                       {L"abc", 0, 0},
                       {L"", 0, 0},
                       {L"+1e3e", 1, 1000},
                       {L".5", 0, .5},
                       {L"1-2", 1, 1},
                       {L"1,5", 1, 1},
                       {L"nan", 0, 0},
                       {L"٣", 0, 0},
                       {L"-2147483648", INT_MIN, INT_MIN}};
    for (auto const& [text, whole, real] : cases) {
        CAPTURE(std::wstring(text));
        CHECK(toInt(text) == whole);
        CHECK(toDouble(text) == real);
    }
    CHECK(toInt(L"99999999999999999999") == INT_MAX);
    CHECK(toInt(L"-99999999999999999999") == INT_MIN);
}

TEST_CASE("prime numbers and digit sums") {
    for (unsigned long n : {2, 3, 5, 47}) CHECK(isPrime(n));
    for (unsigned long n : {0, 1, 4, 9, 25, 49}) CHECK_FALSE(isPrime(n));
    CHECK(total_digit(1203) == 6);
}

TEST_CASE("a seed repeats the random numbers") {
    auto const draw = [] {
        std::array<int, 600> numbers;
        for (int& n : numbers) n = getMyRandValue(6);
        return numbers;
    };
    seedRandom(7);
    auto const first = draw();
    CHECK(draw() != first);
    seedRandom(7);
    CHECK(draw() == first);
    for (int value = 0; value < 6; ++value) CHECK(std::count(first.begin(), first.end(), value) > 60);
    CHECK(std::all_of(first.begin(), first.end(), [](int n) { return n >= 0 && n < 6; }));
    std::array<int, 5> order = {0, 1, 2, 3, 4};
    shuffle(order);
    std::sort(order.begin(), order.end());
    CHECK(order == std::array<int, 5>{0, 1, 2, 3, 4});
}

TEST_CASE("paths") {
    CHECK(getPathForFolderName(L"a/", L"b") == L"a/b");
    CHECK(getPathForFolderName(L"a", L"b") == L"a/b");
    CHECK(getPathForFolderName(L"", L"b") == L"b");
    CHECK(getFolderForFilePath(L"a/b/c.txt", true) == L"a/b/");
    CHECK(getFolderForFilePath(L"a/b/c.txt", false) == L"a/b");
    std::wstring drive, folder;
    for (auto const& [path, parts] : {std::pair{L"a:b:/c", L"a:b|/c"}, {L"/c", L"|/c"}}) {
        getDriveFolderForFilePath(path, drive, folder);
        CHECK(drive + L'|' + folder == std::wstring(parts));
    }
    CHECK(getNameForFilePath(L"a/b\\c.txt") == L"c.txt");
    CHECK(getExtForFilePath(L"a.b/c.d.txt") == L"txt");
    CHECK(getExtForFilePath(L"a.b/readme") == L"readme");
    CHECK(removeExtForFilePath(L"a.b/readme") == L"a.b/readme");
    CHECK(removeExtForFilePath(L"a.b/c.txt") == L"a.b/c");
}

TEST_CASE("a file is written completely or not at all") {
    QTemporaryDir folder;
    std::wstring const deep = folder.path().toStdWString() + L"/ä/b", path = deep + L"/text.txt";
    CHECK(saveText(path, L"x") != L"");
    CHECK(wmkdir(deep));
    CHECK(isFolder(deep));
    CHECK(saveText(path, L"old") == L"");
    CHECK(saveText(path, L"é\n") == L"");
    CHECK(saveText(deep, L"a folder isn't overwritten") != L"");
    {
        FullDisk const disk(100);
        std::wstring const reason = QString::fromLocal8Bit(std::strerror(EFBIG)).toStdWString();
        CHECK(saveText(path, std::wstring(101, L'x')).ends_with(L"(" + reason + L")"));
    }
    CHECK(isFileExist(path));
    CHECK_FALSE(isFolder(path));
    CHECK_FALSE(wmkdir(path + L"/below a file"));
    QFile file(QString::fromStdWString(path));
    REQUIRE(file.open(QIODevice::ReadOnly));
    CHECK(file.readAll() == "é\n");
}
