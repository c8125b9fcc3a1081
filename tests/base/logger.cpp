#include "base/logger.h"

#include "wide.h"

#include <QFile>
#include <QTemporaryDir>

using namespace mylb;

namespace {

// The log on a file of its own, without copies elsewhere.
struct LogFile {
    LogFile() {
        log.m_debugCopy = false;
        log.start(path.toStdWString());
    }
    ~LogFile() {
        log.m_on = false;
        log.m_debugCopy = true;
    }
    std::string text() const {
        QFile file(path);
        REQUIRE(file.open(QFile::ReadOnly));
        return file.readAll().toStdString();
    }

    QTemporaryDir folder;
    QString path = folder.filePath(QStringLiteral("протокол.txt"));
    Logger& log = Logger::me();
};

} // namespace

TEST_CASE_FIXTURE(LogFile, "the log takes texts and numbers of every kind, as UTF-8") {
    log.write("off");
    CHECK(text() == "");

    log.m_on = true;
    wchar_t const* none = nullptr;
    log.write(L"Zug ", std::wstring(L"♞f3"), none, " über ", std::string("e5"), ' ', L'x', -3, 2.5, 7ull,
              Logger::eol);
    log.println(L"a\r\nb");
    log << L"x" << 1 << 5u;
    CHECK(text() == "Zug ♞f3 über e5 x-32.57\na\nb\nx1" + std::string(29, '0') + "101");
    log.clear();
    CHECK(text() == "");
}

TEST_CASE_FIXTURE(LogFile, "formatted lines take what they are given") {
    log.m_on = true;
    log.logf("%s=%i %C%c %d 100%% %q %S%", "é", 5, L'♞', 65, 0.5, L"end");
    log.logf("%s %s", "one");
    CHECK(text() == "é=5 ♞A 0.5 100% q end\none \n");
}

TEST_CASE_FIXTURE(LogFile, "lines of characters, bits and times") {
    log.m_on = true;
    log.log_line(L'-', 10).log_line(L'-', 1).log_line(L'-', 500);
    CHECK(text() == std::string(9, '-') + "\n\n\n\n" + std::string(78, '-') + "\n\n");
    log.clear();
    log.writeBits(5);
    CHECK(text() == "{1.1" + std::string(61, '.') + "}");
    log.clear();
    log << Logger::appl << Logger::duration;
    CHECK(text().starts_with("Nuvik> ("));
    CHECK(text().ends_with(" ms)"));
    log.clear();
    log.println(Logger::appl, "end");
    CHECK(text() == "Nuvik>end\n");
}

TEST_CASE_FIXTURE(LogFile, "the file can be held open, and others be written beside it") {
    CHECK_FALSE(log.open());
    log.m_on = true;
    REQUIRE(log.open());
    std::fputs("a", log.openFile());
    log.write("b");
    CHECK(text() == "ab");
    log.close();
    std::fclose(log.fopen(L"other.txt", "w"));
    CHECK(QFile::exists(folder.filePath("other.txt")));
}

TEST_CASE("a status is given back by the next one") {
    Logger& log = Logger::me();
    CHECK(log.status(log_ERROR) == log_NORMAL);
    CHECK(log.status(log_NORMAL) == log_ERROR);
}
