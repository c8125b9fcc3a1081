// The catalogue of named SQL in the resource sql.xml, and values for statements.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace mylb {

using SqlValue = std::variant<std::monostate, int64_t, double, std::wstring>; // monostate: NULL
using SqlValues = std::vector<SqlValue>;
using SqlParams = std::map<std::string, SqlValue>;

// Columns that may be NULL hold no empty texts.
inline SqlValue textOrNull(std::wstring const& text) { return text.empty() ? SqlValue() : SqlValue(text); }

struct SQLStatement {
    std::string next; // runs after this one
    std::string message;
    std::string text;
};

// Updates the row that check finds, else inserts one.
struct SQLEdit {
    int level = 0;
    std::string check, update, insert;
};

class SQLManager {
public:
    // Reads the statements of the group m_dbName.
    void load();
    // The text with "?" for every ${name} of params, and the values in their order.
    static std::pair<std::string, SqlValues> decode(std::string const& text, SqlParams const& params);

    std::string m_dbName;
    std::map<std::string, SQLStatement> m_sqls;
    std::map<std::string, SQLEdit> m_edits;
};

} // namespace mylb
