// The state in which the program finds its database when it starts, and what it makes of it.
#include <doctest/doctest.h>

#include <QDir>
#include <QFile>

#include "store/lifecycle.h"
#include "store/sqllite.h"
#include "store/writeahead.h"
#include "testdatabase.h"
#include "waiting.h"

using namespace nuvik;

namespace {

constexpr int VERSION = 6;

void sql(std::initializer_list<char const*> statements) {
    OpenDB const database;
    for (char const* statement : statements) REQUIRE_MESSAGE(g_XDB.action(statement), statement);
}

int number(char const* query) {
    OpenDB const database;
    return g_XDB.getOneIntField(query, {}, -1);
}

void write(std::wstring const& path, char const* text) {
    QFile file(QString::fromStdWString(path));
    REQUIRE(file.open(QIODevice::WriteOnly));
    file.write(text);
}

// A file with one game, one engine and one move of the statistics.
void makeFile(std::wstring const& path, int version) {
    startDatabase(path, VERSION);
    sql({"insert into tblDFGameVar(game_var_id, game_code, dimension, rows, cols) values (1, 1, 8, 8, 8)",
         "insert into tblGameArchive(game_id, game_var_id, myGame, create_date) values (1, 1, 1, "
         "'2020-01-01')",
         "insert into tblEngine(id, game_code, protocol, path, name, url) values (1, 1, 'uci', '/e', 'E', "
         "'')",
         "insert into tblMoveEvaluation(game_code, rows, cols, move_id, moveno, move) values (1, 8, 8, 1, 1, "
         "'a')"});
    if (version < 5) sql({"alter table tblAppl drop column optimizedDate"});
    OpenDB const database;
    g_XDB.action("update tblAppl set db_version = ?", {int64_t(version)});
}

} // namespace

TEST_CASE("every state of the file at the start") {
    struct {
        char const* state;
        int version;               // of the file; 0: made by hand
        int newVersion;            // after the start
        int games, engines, moves; // what is left of one each
        char const* aside;         // the old file's name
    } const cases[] = {
        {"no file", 0, 6, 0, 0, 0, nullptr},
        {"empty file", 0, 6, 0, 0, 0, nullptr},
        {"garbage", 0, 6, 0, 0, 0, "x.db.damaged"},
        {"cut in half", 6, 6, 1, 0, 0, "x.db.damaged"},
        {"tables without the row", 6, 6, 1, 1, 1, nullptr},
        {"a table is missing, and the row", 6, 6, 0, 1, 1, nullptr},
        {"version 2", 2, 6, 0, 0, 0, "x.db.version2"},
        {"version 4", 4, 6, 0, 0, 1, "x.db.version4"},
        {"version 5", 5, 6, 0, 1, 1, "x.db.version5"},
        {"version 6", 6, 6, 1, 1, 1, nullptr},
        {"version 7", 7, 7, 1, 1, 1, nullptr},
    };
    for (auto const& c : cases) {
        CAPTURE(c.state);
        TestFolder const folder;
        std::wstring const path = folder.path("x.db");
        std::string const state = c.state;
        if (c.version) makeFile(path, c.version);
        if (state == "empty file") write(path, "");
        if (state == "garbage")
            write(path, "This is no database, but the letter of a friend. It is long enough.");
        if (QFile file(QString::fromStdWString(path)); state == "cut in half") file.resize(file.size() / 2);
        if (state == "tables without the row") sql({"delete from tblAppl"});
        if (state == "a table is missing, and the row")
            sql({"delete from tblAppl", "drop table tblGameArchive"});

        std::wstring const news = startDatabase(path, VERSION);

        CHECK(news.ends_with(c.aside ? QString(c.aside).toStdWString() : L""));
        CHECK(news.empty() == (!c.aside && c.version <= VERSION));
        bool const losesEngines = c.version > 0 && c.version <= 4;
        CHECK((news.find(L"engines") != news.npos) == losesEngines);
        CHECK_FALSE(g_XDB.m_opened);
        CHECK(getDbVersion() == c.newVersion);
        CHECK(number("select count(*) from tblAppl") == 1);
        CHECK(number("select count(*) from tblGameArchive") == c.games);
        CHECK(number("select count(*) from vwGameArchive") == c.games);
        CHECK(number("select count(*) from tblEngine") == c.engines);
        CHECK(number("select count(*) from tblMoveEvaluation") == c.moves);
        CHECK(number("select count(*) from sqlite_master where type = 'table'") == 17);
        CHECK(number("select count(*) from sqlite_master where type = 'index' and sql is not null") == 6);
        CHECK(number("select optimizedDate is null from tblAppl") == (c.version == 2 || c.version == 4));
        int const files = c.aside ? 2 : 1;
        CHECK(QDir(folder.folder.path()).entryList(QDir::Files).size() == files);
        if (c.aside) CHECK(QFile::exists(folder.folder.filePath(c.aside)));
    }
}

// A file of an older version hasn't a new column: how it gets one, ARCHITECTURE.md tells.
TEST_CASE("the tables of a version keep their columns") {
    TestFolder const folder;
    startDatabase(folder.path("x.db"), VERSION);
    CHECK(number(R"(select count(*) from sqlite_master inner join pragma_table_info(sqlite_master.name)
                    where sqlite_master.type = 'table')") == 146);
}

TEST_CASE("a file that can't be read now is left alone") {
    TestFolder const folder;
    std::wstring const path = folder.path("x.db");
    makeFile(path, 5);
    QFile file(QString::fromStdWString(path));
    REQUIRE(file.open(QIODevice::ReadOnly));
    QByteArray const before = file.readAll();
    mylb::SQLLite other;
    REQUIRE(other.connectToFile(path, mylb::role_WRITE));
    REQUIRE(other.action("begin exclusive"));

    startDatabase(path, VERSION);

    other.disconnect();
    CHECK_FALSE(connect());
    file.seek(0);
    CHECK(file.readAll() == before);
    CHECK(QDir(folder.folder.path()).entryList(QDir::Files).size() == 1);
}

TEST_CASE("a folder that can't be written: nothing is kept, nothing breaks") {
    TestFolder const folder;
    startDatabase(folder.path("no such folder/x.db"), VERSION);
    CHECK_FALSE(connect());
    CHECK_FALSE(resetDataBaseData());
}

TEST_CASE("the file is compacted once a week, when the program ends, and stands alone afterwards") {
    TestFolder const folder;
    makeFile(folder.path("x.db"), VERSION);
    char const* const isToday = "select optimizedDate = date('now') from tblAppl";
    std::pair<std::string, int> const dates[] = {
        {"'now', '-6 days'", 0}, {"'now', '-8 days'", 1}, {"'now', '+3 years'", 1}}; // by a clock gone wrong
    for (auto const& [date, compacted] : dates) {
        {
            WriteAhead const log;
            sql({("update tblAppl set optimizedDate = date(" + date + ")").c_str()});
            CHECK(QFile::exists(folder.folder.filePath("x.db-wal")));
            CHECK(number(isToday) == 0);
        }
        CHECK(QDir(folder.folder.path()).entryList(QDir::Files) == QStringList("x.db"));
        CHECK(number(isToday) == compacted);
    }
}

TEST_CASE("after a crash the log is played into its own file, and not into a backup that was copied back") {
    constexpr int GAMES = 1000;
    enum { OWN_FILE, BACKUP_OF_RESTING_PROGRAM, BACKUP_BETWEEN_RUNS };
    for (int const copiedBack : {OWN_FILE, BACKUP_OF_RESTING_PROGRAM, BACKUP_BETWEEN_RUNS}) {
        CAPTURE(copiedBack);
        TestFolder const folder;
        auto const copy = [&](QString const& from, QString const& to) {
            REQUIRE(QFile::copy(folder.folder.filePath(from), folder.folder.filePath(to)));
        };
        auto const addGame = [](char const* moves) {
            sql({("insert into tblGameArchive(game_var_id, myGame, moves, create_date) values (1, 1, '" +
                  std::string(moves) + "', '2020-01-01')")
                     .c_str()});
        };
        makeFile(folder.path("x.db"), VERSION);
        sql({("with recursive n(i) as (select 2 union all select i + 1 from n where i < " +
              std::to_string(GAMES) +
              ") insert into tblGameArchive(game_var_id, myGame, moves, create_date) "
              "select 1, 1, 'd2-d4,d7-d5 ' || i, '2020-01-01' from n")
                 .c_str()});
        if (copiedBack == BACKUP_BETWEEN_RUNS) copy("x.db", "y.db");
        mylb::SQLLite running;
        REQUIRE(running.connectToFile(folder.path("x.db"), mylb::role_WRITE));
        auto const rest = [&] { // see WriteAhead
            REQUIRE(running.action("pragma wal_checkpoint(truncate)"));
            REQUIRE(running.action("pragma user_version = 0"));
        };
        REQUIRE(running.action("pragma journal_mode = wal"));
        rest();
        if (copiedBack == BACKUP_OF_RESTING_PROGRAM) copy("x.db", "y.db");
        addGame("a2-a3");
        rest();
        addGame("h2-h3");
        if (copiedBack == OWN_FILE) copy("x.db", "y.db");
        copy("x.db-wal", "y.db-wal");

        CHECK(startDatabase(folder.path("y.db"), VERSION).empty());

        CHECK(number("select count(*) from tblGameArchive") == (copiedBack == OWN_FILE ? GAMES + 2 : GAMES));
        CHECK(QFile::exists(folder.folder.filePath("y.db.log")) == (copiedBack != OWN_FILE));
    }
}

TEST_CASE("while the program rests, a copy of the file alone has everything") {
    TestFolder const folder;
    QString const copy = folder.folder.filePath("copy");
    makeFile(folder.path("x.db"), VERSION);
    WriteAhead const log;
    sql({"delete from tblEngine"});
    waitFor([&] {
        QFile::remove(copy);
        QFile::copy(folder.folder.filePath("x.db"), copy);
        mylb::SQLLite alone;
        alone.connectToFile(copy.toStdWString(), mylb::role_WRITE);
        return alone.getOneIntField("select count(*) from tblEngine", {}, -1) == 0;
    });
}

TEST_CASE("of a database with torn or exchanged pages only what stood on them is lost") {
    constexpr int GAMES = 5000, PAGE = 4096;
    for (bool const areExchanged : {false, true}) {
        CAPTURE(areExchanged);
        TestFolder const folder;
        std::wstring const path = folder.path("x.db");
        makeFile(path, VERSION);
        std::string const many = "with recursive n(i) as (select 2 union all select i + 1 from n where i < " +
                                 std::to_string(GAMES) + ") ";
        sql({(many + "insert into tblGameArchive(game_id, game_var_id, myGame, moves, create_date) "
                     "select i, 1, 1, 'e2-e4,e7-e5 ' || i, '2020-01-01' from n")
                 .c_str(),
             (many + "insert into tblApplAttr select 'name' || i, 'value' from n").c_str()});
        QFile file(QString::fromStdWString(path));
        REQUIRE(file.open(QIODevice::ReadWrite));
        QByteArray const bytes = file.readAll();
        auto const write = [&](int at, QByteArray const& page) {
            file.seek(at / PAGE * PAGE);
            file.write(page);
        };
        auto const tear = [&](char const* text) {
            REQUIRE(bytes.contains(text));
            for (int at = bytes.indexOf(text); at >= 0; at = bytes.indexOf(text, at + 1)) // in an index, too
                write(at, QByteArray(PAGE, 'x'));
        };
        tear("name2500value");
        tear("e2-e4,e7-e5 4000");
        if (areExchanged) {
            auto const find = [&](char const* text) {
                constexpr char OF_TABLE = 13;
                int at = bytes.indexOf(text);
                while (bytes[at / PAGE * PAGE] != OF_TABLE) at = bytes.indexOf(text, at + 1);
                return at;
            };
            int const one = find("e2-e4,e7-e5 1500"), other = find("e2-e4,e7-e5 3500");
            write(one, bytes.mid(other / PAGE * PAGE, PAGE));
            write(other, bytes.mid(one / PAGE * PAGE, PAGE));
        }
        file.close();

        CHECK(startDatabase(path, VERSION).ends_with(L"x.db.damaged"));

        int const games = number("select count(*) from tblGameArchive");
        CHECK(games < GAMES);
        CHECK(games > GAMES - 100);
        CHECK(number("select count(*) from tblApplAttr") > GAMES - 300);
        CHECK(number("select count(*) from tblEngine") == 1);
        CHECK(number("select count(*) from tblAppl") == 1);
        CHECK(number("select count(*) from pragma_integrity_check where integrity_check = 'ok'") == 1);
        CHECK(startDatabase(path, VERSION).empty());
    }
}

TEST_CASE("openings, quotations and weights can be emptied") {
    TestFolder const folder;
    makeFile(folder.path("x.db"), VERSION);
    sql({"insert into tblOpenings(opening_id, game_var_id, name, moves) values (1, 1, 'a', 'b')"});
    CHECK(resetDataBaseData());
    CHECK(number("select count(*) from tblOpenings") == 0);
    CHECK(number("select count(*) from tblEngine") == 1);
}

TEST_CASE("tables are described from the schema, and old rows can be mended") {
    TestFolder const folder;
    makeFile(folder.path("x.db"), VERSION);
    CHECK(getPathToDB() == folder.path("x.db"));
    XDatabase described;
    described.defineTableGameAttr();
    described.defineGameLinks();
    REQUIRE(described.m_tables.size() == 2);
    mylb::DatabaseTable table = described.m_tables[0];
    CHECK(table.compare(described.m_tables[1]) < 0);
    CHECK(table.fields[0].createField(L"t") == L"alter table t add column game_code int NOT NULL");
    table.addField(L"weight", 'R');
    CHECK(table.fields.back().createField(L"t") == L"alter table t add column weight real");
    CHECK(table.sqlToReadAll() == L"select game_code,attr_name,attr_value,weight from tblGameAttr");

    sql({"insert into tblDFGame(game_code, game_name, moves) values (1, 'a', 'x'), (2, 'b', 'x,y')"});
    CHECK(fixDB());
    CHECK(number("select count(moves) from tblDFGame") == 1);
    dropCreateAllViews();
    CHECK(number("select count(*) from vwGameArchive") == 1);
}
