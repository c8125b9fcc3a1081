// The real program over a database that fails.
#include "copy.h"

TEST_CASE_FIXTURE(Home, "a failed save at exit is told, changes nothing, and the game is offered") {
    CHECK(Copy(*this).exit());
    sql("create trigger no before update on tblDFGame begin select raise(abort, 'no'); end");
    {
        Copy copy(*this);
        copy.playAlone("e2-e4");
        copy.tell("level 5");
        copy.tell("action Exit");
        CHECK(copy.comesToShow("box", "can't be written"));
        CHECK(copy.endBy("answer OK"));
    }
    Copy next(*this);
    next.tell("answer Yes");
    CHECK(next.comesToShow("moves", "e2-e4"));
}

TEST_CASE_FIXTURE(Home, "under a lock the window goes on, and what is unsaved is stored afterwards") {
    Copy copy(*this);
    sql("begin exclusive");
    copy.playAlone("f2-f3,e7-e5,g2-g4,d8-h4");
    copy.tell("game Breakthrough");
    CHECK(copy.comesToShow("note", "database is locked"));
    sql("rollback");
    CHECK(copy.exit());
    CHECK(number("select count(*) from tblGameArchive") == 1);
    CHECK(number("select moves like '%d8-h4%' from tblDFGame where game_code = 1") == 1);
}

TEST_CASE_FIXTURE(Home, "a page that is torn while the program runs costs no game") {
    Copy copy(*this);
    QFile file(path("resource/x.db"));
    REQUIRE(file.open(QFile::ReadWrite));
    int const archive =
        4096 * (number("select rootpage from sqlite_master where name = 'tblGameArchive'") - 1);
    file.seek(archive);
    file.write(QByteArray(4096, 'x'));
    file.close();
    copy.playAlone("f2-f3,e7-e5,g2-g4,d8-h4");
    CHECK(copy.comesToShow("note", "x.db.damaged"));
    CHECK(copy.exit());
    CHECK(number("select count(*) from tblGameArchive") == 1);
    CHECK(number("select moves like '%d8-h4%' from tblDFGame where game_code = 1") == 1);
}

TEST_CASE_FIXTURE(Home, "the file of a newer version is read, and no byte of it changes") {
    CHECK(Copy(*this).exit());
    sql("update tblAppl set db_version = 7, optimizedDate = '2020-01-01'");
    sql("update tblDFGame set moves = 'f2-f3,e7-e5' where game_code = 1");
    QByteArray const before = read("resource/x.db");
    Copy copy(*this);
    CHECK(copy.comesToShow("note", "will not be kept"));
    CHECK(copy.shows("moves") == "f2-f3,e7-e5");
    copy.playAlone("g2-g4,d8-h4");
    copy.tell("game Breakthrough");
    CHECK(copy.exit());
    CHECK(read("resource/x.db") == before);
}
