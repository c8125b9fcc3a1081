#pragma once
#include <ctime>
#include <sstream>
#include <string>
#include <string_view>

// Numbers as text, always with a decimal point, whatever the locale.
namespace mylb {

enum class NumeralSystem { Octal, Decimal, Unsigned, Hexadecimal };

std::wstring const& toString(NumeralSystem system);
// Decimal for an unknown name.
NumeralSystem numeralSystemFromString(std::wstring_view name);

namespace Int {
// Filled up with blanks on the left to the width.
std::wstring toStr(NumeralSystem system, int value, int width = 0);
} // namespace Int

std::wstring intToText(int value);
// A negative precision: 6 decimals.
std::wstring doubleToStr(double value, int precision = -1);
// The number the text begins with; 0: there is none. Too large a number becomes the largest.
int toInt(std::wstring_view text);
double toDouble(std::wstring_view text);

// Appends first, first + 1 ..., each followed by the separator, then the end; 0 for none.
void cat_numbers(std::wstring& text, int first, int count, wchar_t separator, wchar_t end);
int total_digit(int value);
// 32 binary digits.
void u32ToStream(std::wostream& out, unsigned value);
bool isPrime(unsigned long n);

double get_duration_in_sec(time_t start);
void delay(int ms);

} // namespace mylb
