#include "store/databasetable.h"

namespace mylb {

wchar_t const* getFieldTypeName(char type) {
    return type == 'A' || type == 'I' ? L"int" : type == 'R' ? L"real" : L"text";
}

std::wstring DatabaseField::createField(std::wstring const& table) const {
    std::wstring sql = L"alter table " + table + L" add column " + name + L' ' + getFieldTypeName(type);
    if (!defaultValue.empty()) sql += L" default " + defaultValue;
    return nullable ? sql : sql + L" NOT NULL";
}

std::wstring DatabaseTable::sqlToReadAll() const {
    std::wstring columns;
    for (DatabaseField const& field : fields) columns += (columns.empty() ? L"" : L",") + field.name;
    return L"select " + columns + L" from " + name;
}

int DatabaseTable::compare(DatabaseTable const& other) const {
    return isAscOrder ? name.compare(other.name) : other.name.compare(name);
}

} // namespace mylb
