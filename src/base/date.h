#pragma once
#include <array>
#include <ctime>
#include <string>
#include <string_view>

namespace mylb {

// A local date and time of the Gregorian calendar. Months count from 0 (January), as everywhere in the
// program; files and texts carry them from 1.
class MyDate {
public:
    // The number of January in dates and in the functions below that take a year, too. The program's is 0.
    static inline int _firstMonthIndex = 0;
    static void setFirstMonthIndex(int index) { _firstMonthIndex = index; }

    MyDate() = default;
    MyDate(int year, int month, int day) { set(year, month, day); }

    void set(int year, int month, int day);
    void now();
    void copyTime(MyDate const& other);

    int getTotalDaysInMonth() const;
    // How many days of this kind the month had up to this date.
    int getWeekDaysCount(int weekDay) const;
    // The Saturdays among them.
    int getWeekNo() const { return getWeekDaysCount(6); }
    bool isTheSameDate(MyDate const& other) const;
    // -1, 0 or 1; compareYMD leaves the time out.
    int compareYMD(MyDate const& other) const;
    int compare(MyDate const& other) const;
    time_t get_time_t() const;
    // From the other date to this one: 'y' completed years, 'd' days, 'h' hours, 'm' minutes, else seconds.
    double dateDiff(char unit, MyDate const& other) const;
    // The greeting for the hour.
    std::wstring getHello() const;

    void next() { addDays(1); }
    void prev() { addDays(-1); }
    void addDays(long n);
    void addHours(long n);
    void addMinutes(long n);

    // yyyy yy: year, mmm: month number, mon mn: its name, full or short, dd: day, hh mm ss: time, wd: week
    // day. Without a format that of the application.
    std::wstring toString(std::wstring_view format = {}) const;
    // The format tells the order of day, month and year. false: no date, nothing is changed.
    bool fromString(std::wstring_view text, std::wstring_view format = {});

    // A negative year: that of this date.
    void easterSunday(int year = -1);
    void palmSunday(int year = -1);
    void goodFriday(int year = -1);
    void orthodoxEasterSunday(int year = -1);

    int m_year = 1970;
    int m_month = _firstMonthIndex;
    int m_day = 1;
    int m_dayOfYear = 1;
    int m_weekDay = 4; // 0 Sunday
    int m_hour = 0;
    int m_minute = 0;
    int m_second = 0;
};

std::wstring const& getDayShortName(int weekDay);
inline std::wstring const& getDayFullName(int weekDay) { return getDayShortName(weekDay); }
std::wstring const& getMonthShortName(int month);
std::wstring const& getMonthFullName(int month);

// Of "2019.05.17", "2019-5", "20190517"; 0: missing or unknown. The month as it is written.
std::array<int, 3> yearMonthDay(std::wstring_view text);

bool isLeapYear(int year);
int countOfFeb29(int year); // in the years from 0 up to the one before
int getDaysInMonth(int year, int month);
int dayOfWeek(int year, int month, int day);
// Days since the first of January of the first year, that day being 1. 0 stands for 1800; an earlier
// date counts within its own year.
long dateToDays(int day, int month, int year, int firstYear = 0);

} // namespace mylb
