#include "store/xdatabase.h"

#include <sqlite3.h>

#include "base/logger.h"
#include "base/text.h"
#include "store/sqllite.h"

using namespace std::chrono_literals;
using std::chrono::steady_clock;

namespace {

constexpr auto LONGEST_WAIT = 1500ms;
constexpr auto WITHOUT_WAITING = 10s;
constexpr int PAGES_OF_LOG = 10'000; // no evening of games fills them, only an import

} // namespace

XDatabase g_XDB;

XDatabase* XDatabase::me() { return &g_XDB; }

bool XDatabase::connectToFile(std::wstring const& path, mylb::DBRole role) {
    if (m_opened) return true;
    if (!QSQLLite::connectToFile(path, role)) return false;
    m_gaveUpFor = SQLITE_OK;
    auto const wait = steady_clock::now() < m_waitsFrom ? 0ms : LONGEST_WAIT;
    execute("pragma busy_timeout = " + std::to_string(wait.count()));
    if (m_isReadOnly) execute("pragma query_only = on");
    if (getOneStrField("pragma journal_mode") == L"wal") { // see WriteAhead
        execute("pragma synchronous = normal");
        execute("pragma wal_autocheckpoint = " + std::to_string(PAGES_OF_LOG));
    }
    return true;
}

std::unique_ptr<mylb::MyRecordset> XDatabase::execute(std::string const& sql, mylb::SqlValues const& values) {
    if (m_gaveUpFor != SQLITE_OK && !sql.starts_with("rollback")) {
        m_errorCode = m_gaveUpFor;
        return nullptr;
    }
    auto rows = QSQLLite::execute(sql, values);
    if (m_errorCode == SQLITE_BUSY) m_waitsFrom = steady_clock::now() + WITHOUT_WAITING;
    if (m_errorCode == SQLITE_BUSY || m_errorCode == SQLITE_FULL || m_errorCode == SQLITE_IOERR)
        m_gaveUpFor = m_errorCode;
    return rows;
}

std::wstring XDatabase::reason() const {
    return mylb::stdStringToUnicodeString(sqlite3_errstr(m_errorCode > 0 ? m_errorCode : SQLITE_CANTOPEN));
}

void XDatabase::createAllTables() {
    struct {
        char const *table, *statement;
    } const schema[] = {
        {"tblAppl", "create_table_app"},
        {"tblDFGame", "create_table_df_game"},
        {"tblApplAttr", "create_appl_attr"},
        {"tblGameAttr", "create_game_attr"},
        {"tblDFGameVar", "create_df_game_var"},
        {"tblGameArchive", "create_game_archive"},
        {"tblGameEA", "create_game_ea"},
        {"tblOpenings", "create_table_opening"},
        {"tblPuzzle", "create_game_puzzle"},
        {"tblGameWebLinks", "create_gameweblinks"},
        {"tblQuotes", "create_quotes"},
        {"tblSudoku", "create_sudoku"},
        {"tblSokobanSet", "create_sokoban_set"},
        {"tblSokobanItems", "create_sokoban_items"},
        {"tblPositions", "create_positions"},
        {"tblEngine", "create_engine"},
        {"tblMoveEvaluation", "create_table_move_app"},
        {"vwGameArchive", "create_view"},
    };
    for (auto const& [table, statement] : schema)
        if (!actionByCode(statement) && !m_error.starts_with(L"index ")) // which is there already
            mylb::Logger::me().println("Cannot create table: ", table, ">", m_error);
}

void XDatabase::defineTable(std::string const& statement) {
    if (m_sqlManager.m_sqls.empty()) m_sqlManager.load();
    mylb::SQLLite scratch;
    scratch.connectToFile(L":memory:", mylb::role_CREATE);
    scratch.action(m_sqlManager.m_sqls[statement].text);
    for (mylb::DatabaseTable& table : scratch.getAllTable()) {
        scratch.getFields(table);
        m_tables.push_back(std::move(table));
    }
}

bool XDatabase::isCriticalError() const {
    return m_errorCode == SQLITE_NOTADB || m_errorCode == SQLITE_CORRUPT;
}
