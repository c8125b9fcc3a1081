#include "store/lifecycle.h"

#include <sqlite3.h>

#include <QFile>
#include <algorithm>

#include "base/files.h"
#include "base/logger.h"
#include "store/quotes.h"

namespace nuvik {

using mylb::Logger;
using mylb::Transaction;

namespace {

// "x.db.damaged", "x.db.damaged2" ...: a name that no file has.
std::wstring freeName(std::wstring const& path, std::wstring const& ending) {
    std::wstring name = path + L"." + ending;
    for (int i = 2; mylb::isFileExist(name); i++) name = path + L"." + ending + std::to_wstring(i);
    return name;
}

bool renameFile(std::wstring const& from, std::wstring const& to) {
    return QFile::rename(QString::fromStdWString(from), QString::fromStdWString(to));
}

std::wstring replaceDamagedFile(std::wstring const& path, int version) {
    Logger::me().println("Critical database error");
    std::wstring const aside = freeName(path, L"damaged");
    if (!renameFile(path, aside)) {
        Logger::me().println("Cannot rename the database file: ", path);
        return L"The database is damaged: settings and games will not be kept";
    }
    renameFile(path + L"-journal", aside + L"-journal"); // else it would be played back into the new file
    Logger::me().println("Database file renamed: ", aside);
    createAllTables(version);
    Logger::me().println("Database created: ", path);
    return L"The database was damaged: a new one is begun, the old one is kept as " +
           mylb::getNameForFilePath(aside);
}

std::wstring upgrade(std::wstring const& path, int from, int to) {
    std::wstring const copy = freeName(path, L"version" + std::to_wstring(from));
    if (!QFile::copy(QString::fromStdWString(path), QString::fromStdWString(copy))) {
        Logger::me().println("The database stays at version ", from, ", it can't be copied to ", copy);
        return L"The database is of an older version and can't be copied: it stays as it is";
    }
    Logger::me().println("Database copied before its upgrade: ", copy);
    OpenDB const database;
    Transaction transaction(g_XDB);
    dropAlterTableForVersion(from);
    createAllTables(to);
    if (!transaction.commit()) return g_XDB.cannotWrite() + L": it stays at its older version";
    return L"The archive of games begins anew, the old one is kept in " + mylb::getNameForFilePath(copy);
}

} // namespace

std::wstring startDatabase(std::wstring const& path, int version) {
    if (createDBFiles(path)) {
        createAllTables(version);
        return {};
    }
    g_XDB.m_isReadOnly = true; // not even compacted before its version is known
    int const stored = getDbVersion();
    g_XDB.m_isReadOnly = stored > version;
    if (stored > version) return L"The database is of a newer version: settings and games will not be kept";
    if (stored == db_UNREADABLE) {
        Logger::me().println("The database can't be read, nothing will be kept: ", path);
        g_XDB.m_fileName.clear(); // what wasn't read must not be written over
    }
    if (stored == db_DAMAGED) return replaceDamagedFile(path, version);
    if (stored == db_NO_VERSION) createAllTables(version);
    return stored > db_NO_VERSION && stored < version ? upgrade(path, stored, version) : L"";
}

bool connect() {
    if (!g_XDB.connectToFile(g_XDB.m_fileName, mylb::role_WRITE)) return false;
    g_XDB.m_users++;
    return true;
}

void disconnect() {
    constexpr int DAYS_BETWEEN_COMPACTIONS = 7;
    if (g_XDB.m_users == 1 && g_XDB.m_errorCode == SQLITE_OK && !g_XDB.m_isReadOnly)
        optimizeDB(DAYS_BETWEEN_COMPACTIONS);
    if (--g_XDB.m_users == 0) g_XDB.disconnect();
}

int getDbVersion() {
    OpenDB const database;
    if (!database) return db_UNREADABLE;
    int const version = g_XDB.getOneIntFieldByCode("version");
    if (g_XDB.isCriticalError()) return db_DAMAGED;
    bool const lacksTable = g_XDB.m_errorCode == SQLITE_ERROR;
    bool const isAnswered = g_XDB.m_errorCode == SQLITE_OK || lacksTable;
    return isAnswered ? std::max(version, db_NO_VERSION) : db_UNREADABLE;
}

bool createDBFiles(std::wstring const& path) {
    g_XDB.disconnect();
    g_XDB.m_fileName = path;
    g_XDB.m_versionWritten = g_XDB.m_isReadOnly = false;
    if (mylb::isFileExist(path)) return false;
    OpenDB const database;
    return true;
}

void createAllTables(int version) {
    OpenDB const database;
    if (!database) return;
    Transaction transaction(g_XDB);
    g_XDB.createAllTables();
    if (!g_XDB.m_versionWritten)
        g_XDB.m_versionWritten = g_XDB.doEdit("initialTableApp", {{"db_version", int64_t(version)}});
    transaction.commit();
}

void dropAlterTableForVersion(int version) {
    struct {
        int lastVersion;
        char const* table;
    } const outdated[] = {{4, "tblEngine"}, {3, "tblMoveEvaluation"}, {5, "tblGameArchive"}};

    OpenDB const database;
    if (!database) return;
    g_XDB.dropAllViews();
    for (auto const& [lastVersion, table] : outdated) {
        if (version > lastVersion) continue;
        if (g_XDB.dropTable(table))
            Logger::me().println("Dropped table: ", table);
        else
            Logger::me().println("Cannot drop table: ", table, ">", g_XDB.m_error);
    }
    if (version <= 4) g_XDB.action("alter table tblAppl add column optimizedDate datetime null");
}

void dropCreateAllViews() {
    OpenDB const database;
    Transaction transaction(g_XDB);
    if (g_XDB.dropAllViews() && g_XDB.actionByCode("create_view")) transaction.commit();
}

bool fixDB() {
    OpenDB const database;
    return database && g_XDB.actionByCode("fixdb");
}

void optimizeDB(int days) {
    OpenDB const database;
    char const* const isDue = "select 1 from tblAppl where julianday('now') - julianday(optimizedDate) >= ?";
    if (!database || (days > 0 && !g_XDB.isData(isDue, {int64_t(days)}))) return;
    if (!g_XDB.action("update tblAppl set optimizedDate = date('now')")) return;
    if (g_XDB.compact()) Logger::me().println("Database optimized");
}

bool resetDataBaseData() {
    OpenDB const database;
    if (!database) return false;
    Transaction transaction(g_XDB);
    for (char const* table : {"tblOpenings", "tblQuotes", "tblGameEA"})
        if (!g_XDB.action("delete from " + std::string(table))) return false;
    mylb::MyQuote::loadQuotesFromResource();
    return transaction.commit();
}

} // namespace nuvik
