#include "base/date.h"

#include "base/applbase.h"
#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <chrono>
#include <tuple>
#include <vector>

namespace mylb {

using namespace std::chrono;

static std::wstring const g_dayNames[] = {L"Sun", L"Mon", L"Tue", L"Wed", L"Thu", L"Fri", L"Sat"};
static std::wstring const g_monthes[] = {
    L"Jan", L"Feb",  L"Mar",  L"Apr",    L"May",       L"Jun",      L"Jul",      L"Aug",
    L"Sep", L"Oct",  L"Nov",  L"Dec",    L"January",   L"February", L"March",    L"April",
    L"May", L"June", L"July", L"August", L"September", L"October",  L"November", L"December"};

std::wstring const& getDayShortName(int weekDay) {
    return weekDay < 0 || weekDay > 6 ? g_empty_string : g_dayNames[weekDay];
}
std::wstring const& getMonthShortName(int month) {
    return month < 0 || month > 11 ? g_empty_string : g_monthes[month];
}
std::wstring const& getMonthFullName(int month) {
    return month < 0 || month > 11 ? g_empty_string : g_monthes[12 + month];
}

std::array<int, 3> yearMonthDay(std::wstring_view text) {
    constexpr size_t DIGITS = 8;
    if (text.size() == DIGITS && std::ranges::all_of(text, isDigit))
        return {toInt(text.substr(0, 4)), toInt(text.substr(4, 2)), toInt(text.substr(6))};
    std::vector<std::wstring> parts = splitByWords(text, L".-/");
    parts.resize(3);
    return {toInt(parts[0]), toInt(parts[1]), toInt(parts[2])};
}

static sys_days toDays(int year, int month, int day) {
    return sys_days(std::chrono::year(year) / January / 1 + months(month - MyDate::_firstMonthIndex)) +
           days(day - 1);
}

bool isLeapYear(int year) { return std::chrono::year(year).is_leap(); }

int countOfFeb29(int year) { return year <= 0 ? 0 : (year + 3) / 4 - (year + 99) / 100 + (year + 399) / 400; }

int getDaysInMonth(int year, int month) {
    return int((toDays(year, month + 1, 1) - toDays(year, month, 1)).count());
}

int dayOfWeek(int year, int month, int day) { return int(weekday(toDays(year, month, day)).c_encoding()); }

long dateToDays(int day, int month, int year, int firstYear) {
    constexpr int USUAL_FIRST_YEAR = 1800;
    int const first = std::min(firstYear ? firstYear : USUAL_FIRST_YEAR, year);
    return (toDays(year, month, day) - toDays(first, MyDate::_firstMonthIndex, 1)).count() + 1;
}

void MyDate::set(int year, int month, int day) {
    m_year = year;
    m_month = month;
    m_day = day;
    m_dayOfYear = int(dateToDays(day, month, year, year));
    m_weekDay = mylb::dayOfWeek(year, month, day);
}

void MyDate::now() {
    time_t const now = std::time(nullptr);
    std::tm local = {};
    localtime_r(&now, &local);
    set(1900 + local.tm_year, _firstMonthIndex + local.tm_mon, local.tm_mday);
    m_hour = local.tm_hour;
    m_minute = local.tm_min;
    m_second = local.tm_sec;
}

void MyDate::copyTime(MyDate const& other) {
    m_hour = other.m_hour;
    m_minute = other.m_minute;
    m_second = other.m_second;
}

int MyDate::getTotalDaysInMonth() const { return getDaysInMonth(m_year, m_month); }

int MyDate::getWeekDaysCount(int weekDay) const {
    int const daysSince = (m_weekDay - weekDay + 7) % 7; // the last one was so many days ago
    return (m_day - daysSince + 6) / 7;
}

static auto ymd(MyDate const& date) { return std::tuple(date.m_year, date.m_month, date.m_day); }
static int seconds(MyDate const& date) { return (date.m_hour * 60 + date.m_minute) * 60 + date.m_second; }

bool MyDate::isTheSameDate(MyDate const& other) const { return ymd(*this) == ymd(other); }

int MyDate::compareYMD(MyDate const& other) const {
    return ymd(*this) == ymd(other) ? 0 : ymd(*this) < ymd(other) ? -1 : 1;
}

int MyDate::compare(MyDate const& other) const {
    int const byDate = compareYMD(other), later = seconds(*this) - seconds(other);
    return byDate ? byDate : later < 0 ? -1 : later > 0;
}

time_t MyDate::get_time_t() const {
    std::tm local = {};
    local.tm_year = m_year - 1900;
    local.tm_mon = m_month - _firstMonthIndex;
    local.tm_mday = m_day;
    local.tm_hour = m_hour;
    local.tm_min = m_minute;
    local.tm_sec = m_second;
    local.tm_isdst = -1; // mktime finds out
    return std::mktime(&local);
}

double MyDate::dateDiff(char unit, MyDate const& other) const {
    if (unit == 'y') {
        if (compareYMD(other) < 0) return -other.dateDiff('y', *this);
        bool const isComplete = std::pair(m_month, m_day) >= std::pair(other.m_month, other.m_day);
        return m_year - other.m_year - !isComplete;
    }
    double const days =
        double((toDays(m_year, m_month, m_day) - toDays(other.m_year, other.m_month, other.m_day)).count());
    if (unit == 'd') return days;
    double const all = days * 86400 + seconds(*this) - seconds(other);
    return unit == 'h' ? all / 3600 : unit == 'm' ? all / 60 : all;
}

std::wstring MyDate::getHello() const {
    if (m_hour < 5) return L"Helo";
    if (m_hour < 13) return L"Good morning";
    return m_hour < 21 ? L"Good afernoon" : L"Good evening";
}

void MyDate::addDays(long n) {
    year_month_day const date(toDays(m_year, m_month, m_day) + days(n));
    set(int(date.year()), int(unsigned(date.month())) - 1 + _firstMonthIndex, int(unsigned(date.day())));
}

void MyDate::addHours(long n) { addMinutes(n * 60); }

void MyDate::addMinutes(long n) {
    long const time = m_hour * 60 + m_minute + n;
    int const ofDay = int((time % 1440 + 1440) % 1440);
    m_hour = ofDay / 60;
    m_minute = ofDay % 60;
    addDays((time - ofDay) / 1440);
}

static std::wstring_view orDefault(std::wstring_view format) {
    if (!format.empty()) return format;
    return MyApplBase::_current ? std::wstring_view(MyApplBase::_current->m_dateFormat) : L"yyyy-mon-dd";
}

std::wstring MyDate::toString(std::wstring_view format) const {
    std::wstring const year = std::to_wstring(m_year);
    // The longer ones first: "mm" is part of "mmm".
    std::pair<std::wstring_view, std::wstring> const tokens[] = {
        {L"yyyy", year},
        {L"yy", year.substr(std::min<size_t>(2, year.size()))},
        {L"mmm", std::to_wstring(m_month - _firstMonthIndex + 1)},
        {L"mon", getMonthFullName(m_month - _firstMonthIndex)},
        {L"mn", getMonthShortName(m_month - _firstMonthIndex)},
        {L"dd", std::to_wstring(m_day)},
        {L"hh", std::to_wstring(m_hour)},
        {L"mm", std::to_wstring(m_minute)},
        {L"ss", std::to_wstring(m_second)},
        {L"wd", getDayShortName(m_weekDay)},
    };
    std::wstring text(orDefault(format));
    for (auto const& [token, value] : tokens) replacein(text, token, value);
    return text;
}

// 1 to 12; 0: no month.
static int monthOfName(std::wstring_view name) {
    for (int i = 0; i < 24; ++i)
        if (cmpi(name, g_monthes[i]) == 0) return i % 12 + 1;
    return 0;
}

static std::wstring_view separatorOf(std::wstring_view text) {
    size_t const found = text.find_last_of(L"-.");
    return found == text.npos ? L"/" : text.substr(found, 1);
}

// "hour:minute:second"; what is missing stays.
static bool readTime(std::wstring const& text, MyDate& date) {
    std::vector<std::wstring> const parts = splitByWords(text, L":");
    int* const fields[] = {&date.m_hour, &date.m_minute, &date.m_second};
    for (size_t i = 0; i < std::min<size_t>(3, parts.size()); ++i) {
        *fields[i] = toInt(parts[i]);
        if (*fields[i] < 0 || *fields[i] > (i == 0 ? 23 : 59)) return false;
    }
    return true;
}

bool MyDate::fromString(std::wstring_view text, std::wstring_view format) {
    std::wstring const trimmed = trim(text);
    size_t const blank = std::min(trimmed.find(L' '), trimmed.size());
    std::wstring const date = trimmed.substr(0, blank), time = trim(trimmed.substr(blank));
    std::wstring_view const separator = separatorOf(date);

    std::vector<std::wstring> const parts = splitByWords(date, separator);
    if (parts.size() < 3) return false;
    int values[3], monthAt = -1, dayAt = -1, yearAt = -1, century = 0;
    for (int i = 0; i < 3; ++i) {
        int const month = monthOfName(parts[i]);
        if (month) monthAt = i;
        values[i] = month ? month : toInt(parts[i]);
    }
    std::vector<std::wstring> const places = splitByWords(orDefault(format), separator);
    for (int i = 0; i < int(std::min<size_t>(3, places.size())); ++i) {
        std::wstring const& place = places[i];
        if (monthAt < 0 && (place == L"mmm" || place == L"mm" || place == L"mon")) monthAt = i;
        if (place == L"dd") dayAt = i;
        if (place == L"yyyy" || place == L"yy") yearAt = i;
        if (place == L"yy") century = 2000;
    }
    if (monthAt < 0) return false;

    // The two others, in their order: the format tells which is the year, or its size does.
    int const a = monthAt == 0 ? 1 : 0, b = monthAt == 2 ? 1 : 2;
    if (yearAt != a && yearAt != b)
        yearAt = dayAt == b ? a : dayAt == a ? b : values[a] > 31 ? a : values[b] > 31 ? b : -1;
    if (yearAt < 0) return false;
    int const year = std::min(values[yearAt], 10000) + century, month = values[monthAt] - 1;
    int const day = values[a + b - yearAt];
    if (values[yearAt] < 1 || year > 9999 || month < 0 || month > 11 || day < 1 ||
        day > getDaysInMonth(year, _firstMonthIndex + month))
        return false;

    MyDate read(year, _firstMonthIndex + month, day);
    if (!time.empty()) {
        read.copyTime(*this);
        if (!readTime(time, read)) return false;
    }
    *this = read;
    return true;
}

void MyDate::easterSunday(int year) {
    int const y = year < 0 ? m_year : year;
    int const a = y % 19, b = y / 100, c = y % 100, d = b / 4, e = b % 4, f = (b + 8) / 25,
              g = (b - f + 1) / 3;
    int const h = (19 * a + b - d - g + 15) % 30, l = (32 + 2 * e + 2 * (c / 4) - h - c % 4) % 7;
    int const days = h + l - 7 * ((a + 11 * h + 22 * l) / 451) + 114;
    set(y, _firstMonthIndex + days / 31 - 1, days % 31 + 1);
}

void MyDate::palmSunday(int year) {
    easterSunday(year);
    addDays(-7);
}

void MyDate::goodFriday(int year) {
    easterSunday(year);
    addDays(-2);
}

void MyDate::orthodoxEasterSunday(int year) {
    int const y = year < 0 ? m_year : year;
    int const r = (19 * (y % 19) + 16) % 30, s = (4 * (y % 7) + 2 * (y % 4) + 6 * r) % 7;
    int const calendars = y / 100 - y / 400 - 2; // so many days lie between the old one and ours
    set(y, _firstMonthIndex + 2, 21);
    addDays(r + s + calendars);
}

} // namespace mylb
