// What every implementation of the database interface does.
#include <doctest/doctest.h>

#include <QFile>

#include "base/logger.h"
#include "store/qsqllite.h"
#include "store/sqllite.h"
#include "testdatabase.h"

using namespace mylb;

namespace {

template<class DB>
struct Fixture : TestFolder {
    Fixture() {
        REQUIRE(db.connectToFile(path("test.db"), role_CREATE));
        REQUIRE(db.action("create table t(id integer primary key, name text not null, size real, day date)"));
    }
    int count() { return db.coundRecords("t"); }

    DB db;
};

} // namespace

#define BOTH(name) TEST_CASE_TEMPLATE(name, DB, QSQLLite, SQLLite)

BOTH("texts are stored as they are, and change no other row") {
    Fixture<DB> f;
    std::wstring const texts[] = {L"it's",
                                  L"x'); delete from t; --",
                                  L"${attr_value} ? :name",
                                  L"\x1F600 \x4E2D\x570B",
                                  std::wstring(5000, L'\''),
                                  L"",
                                  std::wstring(L"a\0b", 3)};
    int64_t id = 0;
    for (std::wstring const& text : texts) {
        id++;
        CHECK(f.db.action("insert into t(id, name) values (?, ?)", {id, L"first"}));
        CHECK(f.db.action("update t set name = ? where id = ?", {text, id}));
        CHECK(f.db.getOneIntField("select count(*) from t where name = ?", {text}) == 1);
        CHECK(f.db.getOneStrField("select name from t where id = ?", {id}) == text);
    }
    CHECK(f.count() == std::size(texts));
}

BOTH("rows are read by column and by name") {
    Fixture<DB> f;
    f.db.action("insert into t values (?, ?, ?, ?)", {1, L"one", 1.75, SqlValue()});
    f.db.action("insert into t values (2, 'two', null, x'00')");

    auto rows = f.db.execute("select * from t order by id");
    REQUIRE(rows);
    auto const inner = f.db.execute("select name from t where id = 2");
    CHECK(inner->getStrWValue(0) == L"two");
    CHECK(rows->getFieldCount() == 4);
    CHECK(rows->getFieldName(1) == L"name");
    CHECK(rows->getIntValue(L"ID") == 1);
    CHECK(rows->getIntValue(2) == 1);
    CHECK(rows->getDoubleValue(L"size") == 1.75);
    CHECK(f.db.getOneIntField("select 1e308") != 0); // beyond every integer
    CHECK(rows->getStrWValue(3).empty());
    CHECK(rows->getIntValue(L"nothing") == 0);
    CHECK(rows->getStrWValue(L"nothing").empty());
    std::string types;
    for (int i = 0; i < 4; i++) types += rows->getFieldType(i);
    CHECK(types == "ITRT");
    CHECK(rows->moveNext());
    CHECK(rows->getFieldType(3) == 'B');
    CHECK_FALSE(rows->moveNext());
    CHECK(rows->eof());

    CHECK(f.db.getOneIntField("select id from t where id > 2", {}, 7) == 7);
    CHECK(f.db.getOneIntField("select size from t where id = 2", {}, 7) == 0);
    CHECK_FALSE(f.db.getOneStrField("select name from t where id > 2"));
}

BOTH("a statement that fails says why") {
    Fixture<DB> f;
    CHECK_FALSE(f.db.execute("select nowhere from t"));
    CHECK(f.db.m_errorCode == 1);
    CHECK(f.db.m_error.find(L"no such column") != std::wstring::npos);
    CHECK_FALSE(f.db.action("insert into t(id) values (1)")); // NOT NULL
    CHECK(f.db.m_errorCode == 19);
    CHECK_FALSE(f.db.actionByCode("unknown"));
    CHECK(f.count() == 0);
    CHECK(f.db.m_errorCode == 0);
}

BOTH("transactions nest") {
    Fixture<DB> f;
    {
        Transaction outer(f.db);
        f.db.action("insert into t(name) values ('kept')");
        {
            Transaction inner(f.db);
            f.db.action("insert into t(name) values ('taken back')");
        }
        CHECK(f.count() == 1);
        CHECK(outer.commit());
    }
    {
        Transaction outer(f.db);
        Transaction inner(f.db);
        f.db.action("insert into t(name) values ('taken back, too')");
        CHECK(inner.commit());
    }
    CHECK(f.count() == 1);
}

BOTH("an open connection keeps its file, a closed one takes another") {
    Fixture<DB> f;
    CHECK(f.db.connectToFile(f.path("other.db"), role_CREATE));
    CHECK(f.db.getAllTable().size() == 1);
    f.db.disconnect();
    CHECK_FALSE(f.db.execute("select 1"));
    CHECK(f.count() == 0);
    CHECK_FALSE(f.db.m_opened);

    DB second; // on the same file at the same time
    REQUIRE(f.db.connectToFile(f.path("test.db"), role_WRITE));
    REQUIRE(second.connectToFile(f.path("test.db"), role_WRITE));
    CHECK(second.action("insert into t(name) values ('x')"));
    CHECK(f.count() == 1);
    f.db.disconnect();
    CHECK(second.coundRecords("t") == 1);

    REQUIRE(f.db.connectToFile(f.path("other.db"), role_CREATE));
    CHECK(f.db.getAllTable().empty());
    CHECK_FALSE(DB().connectToFile(f.path("no folder/x.db"), role_CREATE));
}

BOTH("columns are described") {
    Fixture<DB> f;
    DatabaseTable table{L"t", {}};
    f.db.getFields(table);
    std::string types;
    for (DatabaseField const& field : table.fields) types += field.type;
    CHECK(types == "ITTT");
    CHECK(table.fields[0].primaryKey);
    CHECK_FALSE(table.fields[1].nullable);
}

TEST_CASE("a faulty query of the direct connection is logged") {
    Fixture<SQLLite> f;
    Logger& log = Logger::me();
    log.start(f.path("log.txt"));
    log.m_on = true;
    CHECK_FALSE(f.db.execute("select nothing_here from t"));
    log.m_on = false;
    log.start({});

    QFile file(f.folder.filePath("log.txt"));
    REQUIRE(file.open(QIODevice::ReadOnly));
    CHECK(file.readAll().contains("Error of SQLLite: no such column: nothing_here\n====="));
}
