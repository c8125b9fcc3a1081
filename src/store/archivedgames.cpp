#include "store/archivedgames.h"

#include <QChar>

#include "base/numbers.h"
#include "base/text.h"
#include "core/files/replay.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::SqlValue;
using mylb::SqlValues;

namespace {

enum Shown {
    OWN = 1,
    CHESS_FILES = 2,
    OTHER_FILES = 4,
    FILES = CHESS_FILES | OTHER_FILES,
    ALL = OWN | FILES
};

struct Column {
    char const* sql;
    wchar_t const* title; // (0) and (1): the names of the sides
    PropertyType type;
    Shown shown;
    enum { PLAIN, RESULT, LEVEL } content = PLAIN;
};

constexpr Column COLUMNS[] = {
    {"ifnull(first_player, '')", L"(0)", property_TEXT, ALL},
    {"ifnull(second_player, '')", L"(1)", property_TEXT, ALL},
    {"case result when 0 then '1-0' when 1 then '0-1' when 2 then '1/2-1/2' else '' end", L"Result",
     property_TEXT, ALL, Column::RESULT},
    {"create_date", L"Date", property_DATE, OWN},
    // The computer's, counted from one as in the panel; a person has none.
    {"case first_player when 'Computer' then first_pl_level + 1 end", L"Level (0)", property_NUMBER, OWN,
     Column::LEVEL},
    {"case second_player when 'Computer' then second_pl_level + 1 end", L"Level (1)", property_NUMBER, OWN,
     Column::LEVEL},
    // "my" stands in every game that nobody has commented on.
    {"ifnull(replace(nullif(comments, 'my'), char(10), ' '), '')", L"Comment", property_TEXT, OWN},
    {"ifnull(round, '')", L"Round", property_TEXT, FILES},
    {"ifnull(event, '')", L"Event", property_TEXT, FILES},
    {"ifnull(site, '')", L"Site", property_TEXT, FILES},
    {"first_pl_level", L"(0)Elo", property_NUMBER, CHESS_FILES},
    {"second_pl_level", L"(1)Elo", property_NUMBER, CHESS_FILES},
    {"ifnull(plyCount, 0)", L"PlayCount", property_NUMBER, OTHER_FILES},
};

// "%" is any text and "_" any letter, as for LIKE; but that ignores case only from A to Z.
std::wstring globPattern(std::wstring const& value) {
    std::wstring pattern;
    for (wchar_t const c : value) {
        auto const lower = wchar_t(QChar::toLower(uint(c))), upper = wchar_t(QChar::toUpper(uint(c)));
        if (c == L'%' || c == L'_')
            pattern += c == L'%' ? L'*' : L'?';
        else if (lower != upper || c == L'*' || c == L'?' || c == L'[')
            pattern += {L'[', lower, upper, L']'};
        else
            pattern += c;
    }
    return pattern;
}

char const* sqlOf(Oper oper) {
    switch (oper) {
    case oper_CONTAINS:
    case oper_STARTS: return "glob";
    case oper_LACKS: return "not glob";
    case oper_EQUALS: return "=";
    case oper_DIFFERS: return "!=";
    case oper_LESS: return "<";
    case oper_AT_MOST: return "<=";
    case oper_GREATER: return ">";
    case oper_AT_LEAST: return ">=";
    }
    return "=";
}

std::string sqlOf(MyProperty const& condition) {
    Column const& column = COLUMNS[condition.m_column.field];
    std::string const cell =
        column.type == property_DATE ? std::string("date(") + column.sql + ")" : column.sql;
    return " and " + cell + ' ' + sqlOf(condition.m_oper) + " ?";
}

SqlValue valueOf(MyProperty const& condition) {
    if (condition.m_column.type == property_NUMBER) return mylb::toInt(condition.value());
    switch (condition.m_oper) {
    case oper_CONTAINS:
    case oper_LACKS: return L'*' + globPattern(condition.value()) + L'*';
    case oper_STARTS: return globPattern(condition.value()) + L'*';
    default: return condition.value();
    }
}

} // namespace

std::vector<GameColumn> ArchivedGames::columns() const {
    Shown const list = m_own ? OWN : m_pGame->m_gameCode == game_CHESS ? CHESS_FILES : OTHER_FILES;
    std::wstring const first = m_pGame->getStoneName(STONE_X), second = m_pGame->getStoneName(STONE_O);
    std::vector<GameColumn> columns;
    for (int field = 0; field < std::ssize(COLUMNS); ++field) {
        Column const& column = COLUMNS[field];
        if (!(column.shown & list)) continue;
        columns.push_back({field, mylb::fillParts(column.title, {first, second}), column.type});
        if (column.content == Column::RESULT) columns.back().choices = {L"", L"0-1", L"1-0", L"1/2-1/2"};
    }
    return columns;
}

std::vector<int> ArchivedGames::select(std::vector<MyProperty> const& conditions, GameOrder order) {
    m_failure.clear();
    m_cells.clear();
    // By the index, which is in the order of the moves, the rows would be read all over the file.
    std::string sql = R"(select game_id from tblGameArchive not indexed where myGame = ?
        and game_var_id in (select game_var_id from tblDFGameVar where game_code = ?))";
    SqlValues values{m_own, m_pGame->m_gameCode};
    for (MyProperty const& condition : conditions) {
        if (!condition.isSet()) continue;
        sql += sqlOf(condition);
        values.push_back(valueOf(condition));
    }
    sql += std::string(" order by ") +
           (order.field == GameOrder::AS_STORED ? "game_id" : COLUMNS[order.field].sql);
    if (!order.ascending) sql += " desc";

    OpenDB const database;
    bool const isCounted = database && getGameCounts(*m_pGame, m_ownCount, m_importedCount);
    if (isCounted && total() == 0) return {};
    auto const rows = isCounted ? g_XDB.execute(sql, values) : nullptr;
    if (!rows) fail();
    std::vector<int> ids;
    for (; rows && !rows->eof(); rows->moveNext()) ids.push_back(rows->getIntValue(0));
    return ids;
}

std::wstring ArchivedGames::cell(std::span<int const> ids, int field) {
    constexpr size_t PAGE = 64;
    if (!m_cells.contains(ids.front()) && m_failure.empty()) readCells(ids.first(std::min(ids.size(), PAGE)));
    auto const found = m_cells.find(ids.front());
    return found == m_cells.end() ? L"?" : found->second[field];
}

void ArchivedGames::readCells(std::span<int const> ids) {
    constexpr size_t MOST_ROWS_KEPT = 4096;
    if (m_cells.size() > MOST_ROWS_KEPT) m_cells.clear();
    std::string sql = "select game_id", marks;
    for (Column const& column : COLUMNS) (sql += ',') += column.sql;
    SqlValues values;
    for (int const id : ids) {
        if (m_cells.contains(id)) continue;
        marks += marks.empty() ? "?" : ",?";
        values.emplace_back(id);
    }

    OpenDB const database;
    auto const rows =
        database ? g_XDB.execute(sql + " from tblGameArchive where game_id in (" + marks + ")", values)
                 : nullptr;
    if (!rows) return fail();
    for (int const id : ids) m_cells[id].resize(std::size(COLUMNS)); // another copy may have deleted it
    for (; !rows->eof(); rows->moveNext()) {
        std::vector<std::wstring>& cells = m_cells[rows->getIntValue(0)];
        for (int field = 0; field < std::ssize(cells); ++field) {
            cells[field] = rows->getStrWValue(field + 1);
            if (COLUMNS[field].content == Column::LEVEL && !cells[field].empty())
                cells[field] = getLevelTitle(*m_pGame, mylb::toInt(cells[field]) - 1);
        }
    }
}

std::wstring ArchivedGames::moves(int id) {
    OpenDB const database;
    auto const row =
        database ? g_XDB.execute("select moves from tblGameArchive where game_id = ?", {id}) : nullptr;
    if (!row) fail();
    return row && !row->eof() ? movesToRead(row->getStrWValue(0)) : L"";
}

std::wstring ArchivedGames::load(int id) { return loadGameFromArchive(id); }

void ArchivedGames::fail() { m_failure = g_XDB.cannotRead(); }

} // namespace nuvik
