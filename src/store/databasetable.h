// Tables and their columns, described.
#pragma once
#include <span>
#include <string>
#include <vector>

namespace mylb {

wchar_t const* getFieldTypeName(char type); // in SQL

struct DatabaseField {
    std::wstring name;
    char type = 'T'; // I or A integer, R real, any other text
    bool nullable = true;
    std::wstring defaultValue = {};
    bool primaryKey = false;

    std::wstring createField(std::wstring const& table) const; // the SQL that adds it there
};

struct DatabaseTable {
    static inline bool isAscOrder = true; // of compare

    std::wstring name;
    std::vector<DatabaseField> fields;

    void addField(std::wstring const& column, char type) { fields.push_back({column, type}); }
    // They replace those that it has.
    void addFields(std::span<DatabaseField const> all) { fields.assign(all.begin(), all.end()); }
    std::wstring sqlToReadAll() const;
    int compare(DatabaseTable const& other) const; // by name
};

} // namespace mylb
