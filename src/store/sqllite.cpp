#include "store/sqllite.h"

#include <sqlite3.h>

#include "base/logger.h"
#include "base/text.h"

namespace mylb {

namespace {

constexpr int LONGEST_WAIT = 5000; // for a lock, in milliseconds

class Rows : public MyRecordset {
public:
    explicit Rows(sqlite3_stmt* statement)
        : m_statement(statement) {}
    ~Rows() override { sqlite3_finalize(m_statement); }

    bool moveNext() override {
        if (!m_eof) m_eof = sqlite3_step(m_statement) != SQLITE_ROW;
        return !m_eof;
    }
    bool eof() const override { return m_eof; }
    int getFieldCount() const override { return sqlite3_column_count(m_statement); }
    std::wstring getFieldName(int column) const override {
        return stdStringToUnicodeString(sqlite3_column_name(m_statement, column));
    }
    char getFieldType(int column) const override {
        return " IRTBT"[sqlite3_column_type(m_statement, column)];
    }
    int getIntValue(int column) const override { return sqlite3_column_int(m_statement, column); }
    double getDoubleValue(int column) const override { return sqlite3_column_double(m_statement, column); }
    std::wstring getStrWValue(int column) const override {
        auto const* text = reinterpret_cast<char const*>(sqlite3_column_text(m_statement, column));
        return text ? stdStringToUnicodeString(
                          {text, static_cast<size_t>(sqlite3_column_bytes(m_statement, column))})
                    : std::wstring();
    }

private:
    sqlite3_stmt* m_statement;
    bool m_eof = false;
};

void bind(sqlite3_stmt* statement, int index, SqlValue const& value) {
    if (auto const* number = std::get_if<int64_t>(&value)) {
        sqlite3_bind_int64(statement, index, *number);
    } else if (auto const* real = std::get_if<double>(&value)) {
        sqlite3_bind_double(statement, index, *real);
    } else if (auto const* text = std::get_if<std::wstring>(&value)) {
        std::string const utf8 = unicodeStringToStdString(*text);
        sqlite3_bind_text(statement, index, utf8.data(), static_cast<int>(utf8.size()), SQLITE_TRANSIENT);
    }
}

void logFaultyStatement(std::wstring const& error) {
    constexpr int RULE_LENGTH = 50;
    Logger::me().log_date_time().println("Error of SQLLite: ", error).log_line(L'=', RULE_LENGTH);
}

} // namespace

bool SQLLite::connectToFile(std::wstring const& path, DBRole role) {
    if (m_opened) return true;
    int const flags = role == role_CREATE  ? SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE
                      : role == role_WRITE ? SQLITE_OPEN_READWRITE
                                           : SQLITE_OPEN_READONLY;
    m_fileName = path;
    int const result = sqlite3_open_v2(unicodeStringToStdString(path).c_str(), &m_pSQLite, flags, nullptr);
    if (result == SQLITE_OK) {
        sqlite3_busy_timeout(m_pSQLite, LONGEST_WAIT);
        m_opened = true;
        return succeed();
    }
    sqlite3_close_v2(m_pSQLite);
    m_pSQLite = nullptr;
    Logger::me() << Logger::appl;
    Logger::me().println("Connection fail:", path, ", ", sqlite3_errstr(result));
    return fail(result, stdStringToUnicodeString(sqlite3_errstr(result)));
}

void SQLLite::disconnect() {
    m_opened = false;
    sqlite3_close_v2(m_pSQLite); // waits for recordsets that are still held
    m_pSQLite = nullptr;
}

std::unique_ptr<MyRecordset> SQLLite::execute(std::string const& sql, SqlValues const& values) {
    if (!m_opened || sql.empty()) {
        fail(SQLITE_MISUSE, sql.empty() ? L"No SQL" : L"Not connected");
        return nullptr;
    }
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(m_pSQLite, sql.c_str(), -1, &statement, nullptr) == SQLITE_OK && statement) {
        auto rows = std::make_unique<Rows>(statement);
        for (size_t i = 0; i < values.size(); i++) bind(statement, static_cast<int>(i) + 1, values[i]);
        rows->moveNext();
        int const result = sqlite3_errcode(m_pSQLite);
        if (result == SQLITE_ROW || result == SQLITE_DONE || result == SQLITE_OK) {
            succeed();
            return rows;
        }
    }
    fail(statement ? sqlite3_errcode(m_pSQLite) : SQLITE_ERROR,
         stdStringToUnicodeString(sqlite3_errmsg(m_pSQLite)));
    if (!statement) logFaultyStatement(m_error);
    return nullptr;
}

} // namespace mylb
