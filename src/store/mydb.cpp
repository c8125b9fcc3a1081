#include "store/mydb.h"

#include <sqlite3.h>

#include <algorithm>
#include <cwctype>
#include <tuple>

#include "base/logger.h"
#include "base/text.h"

namespace mylb {

namespace {

// An empty entry for a name the catalogue doesn't know: running it fails and is logged.
template<class Entry>
Entry find(std::map<std::string, Entry> const& entries, std::string const& name) {
    auto const found = entries.find(name);
    return found == entries.end() ? Entry() : found->second;
}

void logLine(auto const&... parts) {
    Logger::me() << Logger::appl;
    Logger::me().println(parts...);
}

} // namespace

int MyRecordset::getFieldIndex(std::wstring const& name) const {
    for (int i = 0; i < getFieldCount(); i++)
        if (cmpi(getFieldName(i), name) == 0) return i;
    return -1;
}

int MyRecordset::getIntValue(std::wstring const& name) const {
    int const column = getFieldIndex(name);
    return column < 0 ? 0 : getIntValue(column);
}

double MyRecordset::getDoubleValue(std::wstring const& name) const {
    int const column = getFieldIndex(name);
    return column < 0 ? 0 : getDoubleValue(column);
}

std::wstring MyRecordset::getStrWValue(std::wstring const& name) const {
    int const column = getFieldIndex(name);
    return column < 0 ? std::wstring() : getStrWValue(column);
}

bool MyDB::action(std::string const& sql, SqlValues const& values) {
    Logger::me().mark();
    if (execute(sql, values)) return true;
    Logger::me() << Logger::appl << sql << Logger::duration;
    Logger::me().println(" ", m_error);
    return false;
}

int MyDB::insert(std::string const& sql, SqlValues const& values) {
    return action(sql, values) ? getOneIntField("select last_insert_rowid()") : 0;
}

int MyDB::getOneIntField(std::string const& sql, SqlValues const& values, int defaultValue) {
    auto const rows = execute(sql, values);
    return rows && !rows->eof() ? rows->getIntValue(0) : defaultValue;
}

std::optional<std::wstring> MyDB::getOneStrField(std::string const& sql, SqlValues const& values) {
    auto const rows = execute(sql, values);
    if (!rows || rows->eof()) return {};
    return rows->getStrWValue(0);
}

bool MyDB::isData(std::string const& sql, SqlValues const& values) {
    auto const rows = execute(sql, values);
    return rows && !rows->eof();
}

int MyDB::coundRecords(std::string const& table) {
    bool const wasOpen = m_opened;
    if (!wasOpen && !connectToFile(m_fileName, role_READ)) return 0;
    int const count = getOneIntField("select count(*) from " + table);
    if (!wasOpen) disconnect();
    return count;
}

bool MyDB::actionByCode(std::string const& name, SqlParams const& params) {
    for (std::string code = name; !code.empty();) {
        SQLStatement const statement = find(m_sqlManager.m_sqls, code);
        auto const [sql, values] = SQLManager::decode(statement.text, params);
        if (!action(sql, values)) {
            logLine("Fail:", statement.message, " ", sql);
            return false;
        }
        if (!statement.message.empty() && Logger::me().m_level >= m_logLevel) logLine(statement.message);
        code = statement.next;
    }
    return true;
}

std::unique_ptr<MyRecordset> MyDB::executeByCode(std::string const& name, SqlParams const& params) {
    auto const [sql, values] = SQLManager::decode(find(m_sqlManager.m_sqls, name).text, params);
    return execute(sql, values);
}

int MyDB::getOneIntFieldByCode(std::string const& name, SqlParams const& params, int defaultValue) {
    auto const rows = executeByCode(name, params);
    return rows && !rows->eof() ? rows->getIntValue(0) : defaultValue;
}

bool MyDB::doEdit(std::string const& name, SqlParams const& params) {
    SQLEdit const edit = find(m_sqlManager.m_edits, name);
    auto const log = [&](char const* what, std::string const& sql) {
        if (edit.level >= m_logLevel) logLine(what, sql);
    };
    auto const [check, checkValues] = SQLManager::decode(edit.check, params);
    log("select: ", check);
    bool const exists = isData(check, checkValues);
    auto const [sql, values] = SQLManager::decode(exists ? edit.update : edit.insert, params);
    log(exists ? "update: " : "insert: ", sql);
    return action(sql, values);
}

void MyDB::beginTransaction() { action(m_transactions++ ? "savepoint step" : "begin exclusive"); }

bool MyDB::commitTransaction() {
    if (!action(m_transactions > 1 ? "release step" : "commit")) return false;
    --m_transactions;
    return true;
}

// The error stays that of the step that failed.
void MyDB::rollbackTransaction() {
    auto const failure = std::pair(m_errorCode, m_error);
    if (--m_transactions == 0)
        action("rollback");
    else if (action("rollback to step"))
        action("release step");
    std::tie(m_errorCode, m_error) = failure;
}

std::vector<DatabaseTable> MyDB::getAllTable() {
    std::vector<DatabaseTable> tables;
    auto const rows = execute("select name from sqlite_master where type='table' order by name");
    for (; rows && !rows->eof(); rows->moveNext()) tables.push_back({rows->getStrWValue(0), {}});
    return tables;
}

void MyDB::getFields(DatabaseTable& table) {
    auto const rows =
        execute("select name, type, [notnull], dflt_value, pk from pragma_table_info(?)", {table.name});
    for (; rows && !rows->eof(); rows->moveNext()) {
        std::wstring const type = rows->getStrWValue(1);
        bool const isInteger = !type.empty() && std::towlower(type[0]) == L'i';
        table.fields.push_back({rows->getStrWValue(0), isInteger ? 'I' : 'T', rows->getIntValue(2) == 0,
                                rows->getStrWValue(3), rows->getIntValue(4) != 0});
    }
}

void MyDB::logLastError(std::wstring const& context) const {
    if (context.empty()) return;
    Logger& logger = Logger::me();
    LogStatus const status = logger.status(log_ERROR);
    logLine("SQL Error:", context);
    logger.println(m_error);
    logger.status(status);
}

bool MyDB::succeed() {
    m_errorCode = 0;
    return true;
}

bool MyDB::fail(int code, std::wstring const& text) {
    m_errorCode = code;
    m_error = text;
    int const kind = code & 0xff; // without SQLite's finer distinctions
    m_isDamaged |= kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB;
    return false;
}

} // namespace mylb
