#include "core/files/property.h"

#include "base/numbers.h"
#include "base/text.h"

namespace nuvik {

namespace {

constexpr OperName TEXT_OPERATORS[] = {
    {oper_CONTAINS, L"Containts"},   {oper_EQUALS, L"Equals"},      {oper_LACKS, L"Does not contain"},
    {oper_DIFFERS, L"Not equal to"}, {oper_STARTS, L"Starts with"},
};
constexpr OperName NUMERIC_OPERATORS[] = {
    {oper_EQUALS, L"="},  {oper_LESS, L"<"},      {oper_AT_MOST, L"<="},
    {oper_GREATER, L">"}, {oper_AT_LEAST, L">="}, {oper_DIFFERS, L"<>"},
};

bool holds(int number, Oper oper, int value) {
    switch (oper) {
    case oper_LESS: return number < value;
    case oper_AT_MOST: return number <= value;
    case oper_GREATER: return number > value;
    case oper_AT_LEAST: return number >= value;
    case oper_DIFFERS: return number != value;
    default: return number == value;
    }
}

} // namespace

MyProperty::MyProperty(GameColumn column)
    : m_column(std::move(column))
    , m_oper(operators().front().oper) {}

std::span<OperName const> MyProperty::operators() const {
    if (!m_column.choices.empty()) return std::span(NUMERIC_OPERATORS).first(1);
    if (m_column.type == property_TEXT) return TEXT_OPERATORS;
    return NUMERIC_OPERATORS;
}

void MyProperty::setValue(std::wstring value) {
    m_value = std::move(value);
    m_lowerValue = mylb::lowerCase(m_value);
}

void MyProperty::clear() {
    setValue({});
    m_oper = operators().front().oper;
}

bool MyProperty::isMatch(std::wstring const& cell) const {
    if (!isSet()) return true;
    if (m_column.type == property_NUMBER) return holds(mylb::toInt(cell), m_oper, mylb::toInt(m_value));
    if (m_oper == oper_EQUALS) return cell == m_value;
    if (m_oper == oper_DIFFERS) return cell != m_value;
    size_t const place = mylb::lowerCase(mylb::trim(cell)).find(m_lowerValue);
    if (m_oper == oper_STARTS) return place == 0;
    return (place == std::wstring::npos) == (m_oper == oper_LACKS);
}

} // namespace nuvik
