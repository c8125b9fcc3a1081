#include "base/holidays.h"

#include "base/numbers.h"
#include "base/xml.h"

namespace mylb {

namespace {

struct Holiday {
    int month;
    int day;
    int weekDay; // the first one on or after the day; -1: the day itself
    std::wstring text;

    bool isOn(MyDate const& date) const {
        if (date.m_month - MyDate::_firstMonthIndex != month) return false;
        if (weekDay < 0) return date.m_day == day;
        return date.m_weekDay == weekDay && date.m_day >= day && date.m_day < day + 7;
    }
};

} // namespace

static std::vector<Holiday> readHolidays() {
    std::vector<Holiday> holidays;
    for (XmlElement const& event : readXml(L":/resources/holidays.xml").root.children) {
        XmlElement const* weekDay = event.child(L"weekday");
        holidays.push_back({toInt(event.childText(L"month")) - 1, toInt(event.childText(L"day")),
                            weekDay ? toInt(weekDay->text) : -1, event.childText(L"desc")});
    }
    return holidays;
}

void getDayDescription(std::vector<std::wstring>& out, MyDate const& date) {
    static std::vector<Holiday> const holidays = readHolidays();
    for (Holiday const& holiday : holidays)
        if (holiday.isOn(date)) out.push_back(L"Today is <br>" + holiday.text);
}

} // namespace mylb
