#include "base/date.h"

#include "base/holidays.h"
#include "wide.h"

using namespace mylb;

static std::wstring text(MyDate const& date) { return date.toString(L"yyyy-mmm-dd wd hh:mm:ss"); }

static MyDate at(MyDate date, int hour, int minute = 0) {
    date.m_hour = hour;
    date.m_minute = minute;
    return date;
}

TEST_CASE("the calendar") {
    MyDate date(2023, 11, 31);
    date.next();
    CHECK(text(date) == L"2024-1-1 Mon 0:0:0");
    CHECK(date.m_dayOfYear == 1);
    date.prev();
    CHECK(date.m_dayOfYear == 365);
    date.set(2024, 2, 1);
    date.prev();
    CHECK(text(date) == L"2024-2-29 Thu 0:0:0");
    CHECK(date.m_dayOfYear == 60);
    date.addDays(-60);
    CHECK(text(date) == L"2023-12-31 Sun 0:0:0");

    date = at({2023, 11, 31}, 23, 30);
    date.addMinutes(60);
    CHECK(text(date) == L"2024-1-1 Mon 0:30:0");
    date.addMinutes(-40);
    CHECK(text(date) == L"2023-12-31 Sun 23:50:0");
    date.addHours(-48);
    CHECK(text(date) == L"2023-12-29 Fri 23:50:0");

    int const days[][2] = {{2000, 29}, {2024, 29}, {1900, 28}, {2023, 28}};
    for (auto const& [year, count] : days) CHECK(MyDate(year, 1, 1).getTotalDaysInMonth() == count);
    CHECK(MyDate(2024, 6, 6).getWeekNo() == 1);
    CHECK(MyDate(2024, 6, 5).getWeekNo() == 0);
    CHECK(MyDate(2024, 6, 31).getWeekDaysCount(3) == 5);
    CHECK(dateToDays(1, 0, 1800) == 1);
    CHECK(dateToDays(1, 0, 1801, 0) == 366);
    CHECK(dateToDays(1, 1, 1799) == 32);
}

TEST_CASE("comparing dates") {
    MyDate const early = at({2024, 0, 1}, 10), late = at({2024, 0, 1}, 10, 1);
    CHECK(early.compare(late) == -1);
    CHECK(late.compare(early) == 1);
    CHECK(early.compareYMD(late) == 0);
    CHECK(MyDate(1700, 5, 1).compare(MyDate(1650, 7, 1)) == 1);

    MyDate const born(2000, 5, 15);
    CHECK(MyDate(2020, 5, 14).dateDiff('y', born) == 19);
    CHECK(MyDate(2020, 5, 15).dateDiff('y', born) == 20);
    CHECK(born.dateDiff('y', MyDate(2020, 5, 14)) == -19);
    CHECK(MyDate(2000, 6, 15).dateDiff('d', born) == 30);
    CHECK(late.dateDiff('s', early) == 60);

    MyDate now;
    now.now();
    time_t const seconds = now.get_time_t();
    CHECK(std::abs(std::difftime(seconds, std::time(nullptr))) <= 1);
}

TEST_CASE("dates as text") {
    MyDate date = at({2020, 2, 3}, 9, 7);
    date.m_second = 5;
    CHECK(date.toString(L"yyyy-mon-dd hh:mm:ss") == L"2020-March-3 9:7:5");
    CHECK(date.toString(L"dd.mmm.yy") == L"3.3.20");
    CHECK(date.toString(L"wd, dd mn yyyy") == L"Tue, 3 Mar 2020");
    CHECK(MyDate(999, 0, 1).toString(L"yy") == L"9");
    struct {
        int hour;
        wchar_t const* text;
    } const hello[] = {{4, L"Helo"}, {5, L"Good morning"}, {20, L"Good afernoon"}, {21, L"Good evening"}};
    for (auto const& [hour, greeting] : hello) CHECK(at(date, hour).getHello() == greeting);
}

TEST_CASE("text as a date") {
    struct {
        wchar_t const *text, *format, *date;
    } const cases[] = {
        {L"03/12/2020", L"dd/mmm/yyyy", L"2020-12-3 Thu 0:0:0"},
        {L"03/12/2020", L"mmm/dd/yyyy", L"2020-3-12 Thu 0:0:0"},
        {L"12-Mar-2020 10:20:30", L"dd-mon-yyyy", L"2020-3-12 Thu 10:20:30"},
        {L"12-march-2020 10", L"mmm-dd-yyyy", L"2020-3-12 Thu 10:11:0"},
        {L"5.6.20", L"dd.mm.yy", L"2020-6-5 Fri 0:0:0"},
        {L"2024-Feb-29", L"", L"2024-2-29 Thu 0:0:0"},
        {L"2020.13", L"", nullptr},
        {L"45/45/2020", L"dd/mm/yyyy", nullptr},
        {L"3/13/2020", L"dd/mm/yyyy", nullptr},
        {L"31/Feb/2020", L"dd/mm/yyyy", nullptr},
        {L"5/6/7", L"", nullptr},
        {L"1/1/99999999999", L"dd/mm/yyyy", nullptr},
        {L"1/1/2020 25:00", L"dd/mm/yyyy", nullptr},
        {L"", L"", nullptr},
    };
    for (auto const& [input, format, expected] : cases) {
        CAPTURE(std::wstring(input));
        MyDate date = at({1999, 8, 9}, 10, 11);
        CHECK(date.fromString(input, format) == (expected != nullptr));
        CHECK(text(date) == (expected ? expected : L"1999-9-9 Thu 10:11:0"));
    }
}

TEST_CASE("easter") {
    MyDate date(2024, 0, 1);
    date.easterSunday();
    CHECK(text(date) == L"2024-3-31 Sun 0:0:0");
    date.goodFriday();
    CHECK(text(date) == L"2024-3-29 Fri 0:0:0");
    date.palmSunday();
    CHECK(text(date) == L"2024-3-24 Sun 0:0:0");
    struct {
        int year;
        wchar_t const* text;
    } const orthodox[] = {{2023, L"16.4"}, {2024, L"5.5"}, {2025, L"20.4"}};
    for (auto const& [year, expected] : orthodox) {
        date.orthodoxEasterSunday(year);
        CHECK(date.toString(L"dd.mmm") == expected);
    }
}

TEST_CASE("holidays") {
    struct {
        MyDate date;
        std::vector<std::wstring> texts;
    } const cases[] = {
        {{2024, 11, 25}, {L"Today is <br>Christmas Day"}},
        {{2024, 10, 28}, {L"Today is <br>Thanksgiving in USA"}},
        {{2024, 10, 29}, {L"Today is <br>The day after Thanksgiving in USA"}},
        {{2024, 10, 21}, {}},
        {{2024, 4, 12}, {L"Today is <br>Mother Day"}},
        {{2024, 4, 27}, {L"Today is <br>Memorial day  - United States federal holiday"}},
        {{2026, 1, 1}, {}},
    };
    for (auto const& [date, expected] : cases) {
        CAPTURE(text(date));
        std::vector<std::wstring> texts;
        getDayDescription(texts, date);
        CHECK(texts == expected);
    }
    std::vector<std::wstring> texts;
    getDayDescription(texts, {2024, 6, 20});
    CHECK(texts.size() == 3);
}

TEST_CASE("leap days are counted, and months may count from 1") {
    for (auto const& [year, count] : {std::pair{0, 0}, {1, 1}, {4, 1}, {5, 2}, {101, 25}, {401, 98}})
        CHECK(mylb::countOfFeb29(year) == count);

    mylb::MyDate::setFirstMonthIndex(1);
    mylb::MyDate date(2024, 2, 29);
    date.next();
    CHECK(date.m_month == 3);
    CHECK(date.toString(L"yyyy mmm mon dd") == L"2024 3 March 1");
    date.easterSunday(2025);
    CHECK(date.m_month == 4);
    mylb::MyDate::setFirstMonthIndex(0);
}
