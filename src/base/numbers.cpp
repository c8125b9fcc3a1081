#include "base/numbers.h"

#include "base/text.h"

#include <QString>

#include <algorithm>
#include <array>
#include <bitset>
#include <chrono>
#include <climits>
#include <thread>

namespace mylb {

static std::array<std::wstring, 4> const g_systems = {L"Octal", L"Decimal", L"Unsigned", L"Hexadecimal"};

std::wstring const& toString(NumeralSystem system) {
    return size_t(system) < g_systems.size() ? g_systems[size_t(system)] : g_empty_string;
}

NumeralSystem numeralSystemFromString(std::wstring_view name) {
    auto const found = std::find(g_systems.begin(), g_systems.end(), name);
    return found == g_systems.end() ? NumeralSystem::Decimal : NumeralSystem(found - g_systems.begin());
}

std::wstring Int::toStr(NumeralSystem system, int value, int width) {
    QString text;
    switch (system) {
    case NumeralSystem::Octal: text = QString::number(unsigned(value), 8); break;
    case NumeralSystem::Unsigned: text = QString::number(unsigned(value)); break;
    case NumeralSystem::Hexadecimal: text = QString::number(unsigned(value), 16).toUpper(); break;
    default: text = QString::number(value);
    }
    return text.rightJustified(width).toStdWString();
}

std::wstring intToText(int value) { return std::to_wstring(value); }

std::wstring doubleToStr(double value, int precision) {
    return QString::number(value, 'f', precision < 0 ? 6 : precision).toStdWString();
}

int toInt(std::wstring_view text) {
    while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
    bool const negative = text.starts_with(L'-');
    if (negative || text.starts_with(L'+')) text.remove_prefix(1);
    long long value = 0;
    for (wchar_t c : text) {
        if (c < L'0' || c > L'9') break;
        value = std::min<long long>(value * 10 + (c - L'0'), 1LL + INT_MAX);
    }
    return int(negative ? -value : std::min<long long>(value, INT_MAX));
}

double toDouble(std::wstring_view text) {
    while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
    QString number = QString::fromWCharArray(
        text.data(), int(std::min(text.find_first_not_of(L"+-.0123456789eE"), text.size())));
    for (; !number.isEmpty(); number.chop(1)) {
        bool valid = false;
        double const value = number.toDouble(&valid);
        if (valid) return value;
    }
    return 0;
}

void cat_numbers(std::wstring& text, int first, int count, wchar_t separator, wchar_t end) {
    for (int i = 0; i < count; ++i) {
        text += std::to_wstring(first + i);
        if (separator) text += separator;
    }
    if (end) text += end;
}

int total_digit(int value) {
    int sum = 0;
    for (wchar_t c : std::to_wstring(value)) sum += c - L'0';
    return sum;
}

void u32ToStream(std::wostream& out, unsigned value) { out << std::bitset<32>(value).to_string<wchar_t>(); }

bool isPrime(unsigned long n) {
    if (n == 2) return true;
    if (n < 2 || n % 2 == 0) return false;
    for (unsigned long d = 3; d <= n / d; d += 2)
        if (n % d == 0) return false;
    return true;
}

double get_duration_in_sec(time_t start) { return std::difftime(std::time(nullptr), start); }

void delay(int ms) {
    if (ms > 0) std::this_thread::sleep_for(std::chrono::milliseconds(ms));
}

} // namespace mylb
