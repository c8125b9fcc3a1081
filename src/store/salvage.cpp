#include "store/salvage.h"

#include <sqlite3.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <limits>
#include <memory>
#include <vector>

#include "base/text.h"

namespace nuvik {

namespace {

using Connection = std::unique_ptr<sqlite3, decltype(&sqlite3_close)>;
using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

Connection open(std::wstring const& path) {
    constexpr int LONGEST_WAIT = 1500; // for a lock, in milliseconds
    sqlite3* file = nullptr;
    sqlite3_open_v2(mylb::unicodeStringToStdString(path).c_str(), &file, SQLITE_OPEN_READWRITE, nullptr);
    sqlite3_busy_timeout(file, LONGEST_WAIT);
    return {file, &sqlite3_close};
}

// Null if the file can't be read that far.
Statement prepare(Connection const& file, std::string const& sql) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(file.get(), sql.c_str(), -1, &statement, nullptr);
    return {statement, &sqlite3_finalize};
}

std::vector<std::string> names(Connection const& file, std::string const& sql) {
    std::vector<std::string> found;
    Statement const rows = prepare(file, sql);
    while (rows && sqlite3_step(rows.get()) == SQLITE_ROW)
        found.emplace_back(reinterpret_cast<char const*>(sqlite3_column_text(rows.get(), 0)));
    return found;
}

std::string joined(std::vector<std::string> const& parts) {
    std::string all;
    for (std::string const& part : parts) all += (all.empty() ? "" : ",") + part;
    return all;
}

// The rows of a table by their ids.
class Reader {
public:
    explicit Reader(sqlite3_stmt* rows)
        : m_rows(rows) {}

    // Goes to the first row behind that id, or over a torn place to the next one. false: there is none.
    bool seek(int64_t id) {
        while (!isReadable(id))
            if (!skipFrom(id)) return false;
        m_first = m_highest = current();
        return m_result == SQLITE_ROW;
    }
    // A page that stands in another's place brings rows out of turn. Behind it nothing is sought twice.
    bool next() {
        int64_t const before = current();
        m_highest = std::max(m_highest, before);
        m_result = sqlite3_step(m_rows);
        bool const isTorn = m_result != SQLITE_ROW && m_result != SQLITE_DONE;
        return isTorn ? seek(before > m_first ? before : m_highest) : m_result == SQLITE_ROW;
    }

private:
    int64_t current() const { return sqlite3_column_int64(m_rows, 0); }

    bool isReadable(int64_t id) {
        sqlite3_reset(m_rows);
        sqlite3_bind_int64(m_rows, 1, id);
        m_result = sqlite3_step(m_rows);
        return m_result == SQLITE_DONE || (m_result == SQLITE_ROW && current() > id);
    }

    // Finds the end of the torn place behind the id: in growing steps, then by halves.
    bool skipFrom(int64_t& id) {
        int64_t torn = id, step = 1;
        for (; !isReadable(id + step); step *= 2) {
            torn = id + step;
            if (step > (std::numeric_limits<int64_t>::max() - std::max<int64_t>(id, 0)) / 4) return false;
        }
        for (id += step; id - torn > 1;) {
            int64_t const middle = torn + (id - torn) / 2;
            (isReadable(middle) ? id : torn) = middle;
        }
        return true;
    }

    sqlite3_stmt* const m_rows;
    int m_result = SQLITE_DONE;
    int64_t m_first = 0, m_highest = 0; // since the last place that was sought
};

void copyTable(Connection const& from, Connection const& to, std::string const& table) {
    std::string const listColumns = "select name from pragma_table_info('" + table + "')";
    std::vector<std::string> columns = names(to, listColumns);
    std::vector<std::string> const known = names(from, listColumns);
    std::erase_if(columns, [&](auto const& column) { return !std::ranges::count(known, column); });
    if (columns.empty()) return;

    std::string const list = joined(columns);
    Statement const rows = prepare(from, "select rowid," + list + " from " + table +
                                             " not indexed where rowid > ? order by rowid");
    Statement const insert =
        prepare(to, "insert or ignore into " + table + "(rowid," + list + ") values (?," +
                        joined(std::vector<std::string>(columns.size(), "?")) + ")");
    if (!rows || !insert) return;
    Reader reader(rows.get());
    for (bool isRow = reader.seek(-1); isRow; isRow = reader.next()) {
        for (int i = 0; i <= std::ssize(columns); ++i)
            sqlite3_bind_value(insert.get(), i + 1, sqlite3_column_value(rows.get(), i));
        sqlite3_step(insert.get());
        sqlite3_reset(insert.get());
    }
}

} // namespace

bool salvageRows(std::wstring const& damaged, std::wstring const& into) {
    Connection const from = open(damaged), to = open(into);
    // Otherwise SQLite reads nothing of a file that was cut off.
    sqlite3_exec(from.get(), "pragma writable_schema = on", nullptr, nullptr, nullptr);
    sqlite3_exec(to.get(), "begin", nullptr, nullptr, nullptr);
    for (std::string const& table : names(to, "select name from sqlite_master where type = 'table'"))
        copyTable(from, to, table);
    return sqlite3_exec(to.get(), "commit", nullptr, nullptr, nullptr) == SQLITE_OK;
}

bool replaceFile(std::wstring const& damaged, std::wstring const& by) {
    int result = SQLITE_OK;
    {
        Connection const from = open(by), to = open(damaged);
        constexpr int ALL_PAGES = -1;
        if (sqlite3_backup* const copy = sqlite3_backup_init(to.get(), "main", from.get(), "main")) {
            sqlite3_backup_step(copy, ALL_PAGES);
            result = sqlite3_backup_finish(copy);
        } else {
            result = sqlite3_errcode(to.get());
        }
    }
    bool const isDatabase =
        result != SQLITE_NOTADB && result != SQLITE_CORRUPT; // so far that SQLite opens it
    if (isDatabase) return result == SQLITE_OK;
    for (char const* const part : {"-journal", "-wal", "-shm"}) // they would be played into the new one
        std::remove((mylb::unicodeStringToStdString(damaged) + part).c_str());
    return std::rename(mylb::unicodeStringToStdString(by).c_str(),
                       mylb::unicodeStringToStdString(damaged).c_str()) == 0;
}

} // namespace nuvik
