// A column of a list of games, and a condition on it.
#pragma once

#include <span>
#include <string>
#include <vector>

namespace nuvik {

enum PropertyType { property_TEXT, property_NUMBER, property_DATE };

struct GameColumn {
    int field = 0; // tells the list which of its columns is meant
    std::wstring title;
    PropertyType type = property_TEXT;
    std::wstring toolTip = {};
    std::vector<std::wstring> choices = {}; // not empty: all that can stand in it
};

enum Oper {
    oper_CONTAINS,
    oper_EQUALS,
    oper_LACKS,
    oper_DIFFERS,
    oper_STARTS,
    oper_LESS,
    oper_AT_MOST,
    oper_GREATER,
    oper_AT_LEAST,
};

struct OperName {
    Oper oper;
    wchar_t const* name;
};

class MyProperty {
public:
    explicit MyProperty(GameColumn);

    std::span<OperName const> operators() const; // that its column offers
    std::wstring const& value() const { return m_value; }
    void setValue(std::wstring); // of a date: "2024-03-05"
    bool isSet() const { return !m_value.empty(); }
    void clear();

    bool isMatch(std::wstring const& cell) const; // for texts and numbers

    GameColumn m_column;
    Oper m_oper;

private:
    std::wstring m_value, m_lowerValue;
};

} // namespace nuvik
