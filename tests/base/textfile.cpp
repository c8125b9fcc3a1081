#include "base/inifile.h"
#include "base/logger.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTextCodec>

using namespace mylb;

namespace {

std::wstring file(QTemporaryDir const& folder, QByteArray const& bytes) {
    QFile file(folder.filePath("text"));
    REQUIRE(file.open(QIODevice::WriteOnly));
    file.write(bytes);
    return file.fileName().toStdWString();
}

using Lines = std::vector<std::wstring>;

class Reader : public MyTextFile {
public:
    Lines lines;
    int closed = 0;

private:
    bool onLine(std::wstring& line) override {
        lines.push_back(line);
        return line != L"stop";
    }
    void onClose() override { ++closed; }
};

class IniReader : public MyINIFile {
public:
    std::wstring events;

private:
    void onSection(std::wstring const& section) override { events += L"[" + section + L"]"; }
    void onKeyValue(std::wstring const& section, std::wstring const& key,
                    std::wstring const& value) override {
        events += section + L":" + key + L"=" + value + L"|";
    }
    void onKeyWithoutValue(std::wstring const&, std::wstring const& line) override { events += line + L"|"; }
    void onBadSection(std::wstring const& line) override { events += L"bad " + line; }
};

} // namespace

TEST_CASE("lines arrive whole, all of them, in their own encoding") {
    QTemporaryDir folder;
    QByteArray const longLine(100000, 'x');
    TextLines lines;
    REQUIRE(lines.open(file(folder, "\xEF\xBB\xBF\xC3\xA9\r\n\xE9\n\n" + longLine + '\0' + "\nlast \xC3")));
    std::wstring line;
    Lines read;
    while (lines.next(line)) read.push_back(line);
    CHECK(read == Lines{L"é", L"é", L"", std::wstring(longLine.size(), L'x') + L'\0', L"last Ã"});

    constexpr size_t MUCH = 5'000'000;
    std::wstring text(MUCH, L'x');
    lines.openText(text);
    CHECK_FALSE(lines.next(line));
    CHECK_FALSE(lines.fault().empty());
    for (size_t i = 0; i < MUCH; i += 1000) text[i] = L'\r'; // the line ends of old files
    lines.openText(text);
    CHECK(lines.next(line));
    CHECK(lines.fault().empty());
    for (char const* const codec : {"UTF-16", "UTF-16BE", "UTF-16LE"}) { // with a mark of their order
        REQUIRE(lines.open(file(folder, QTextCodec::codecForName(codec)->fromUnicode(u"\uFEFF\u00e9\r\nb"))));
        for (wchar_t const* const text : {L"\u00e9", L"b"}) CHECK((lines.next(line) && line == text));
    }

    lines.openText(L"♔\nb\n");
    CHECK(lines.next(line));
    CHECK(line == L"♔");
    CHECK(lines.next(line));
    CHECK_FALSE(lines.next(line));
    CHECK_FALSE(lines.open(L"/no/such/file"));
    CHECK(lines.error() != L"");
}

TEST_CASE("a text file's comments, blocks and variables") {
    QTemporaryDir folder;
    std::wstring const path =
        file(folder, "  key = a;b  \n\n;\ncolor=#ff0000\n"
                     "x @BEGIN y\nskipped\nx @END y\n"
                     "${dir}\n.dir=/tmp\n.sub=${dir}/a\n${sub}/x\n.self=${self}${self}\n"
                     ". no definition\nstop\nunread\n");
    Reader reader;
    reader.m_blockBegin = L"@BEGIN";
    reader.m_blockEnd = L"@END";
    reader.m_variables = true;
    CHECK(reader.readFile(path));
    CHECK(reader.lines == Lines{L"key = a", L"color=", L"${dir}", L"/tmp/a/x", L". no definition", L"stop"});
    CHECK(reader.closed == 1);

    Reader plain;
    plain.m_trim = plain.m_skipEmpty = false;
    plain.m_lowerCase = true;
    plain.m_commentChars = L"";
    CHECK(plain.open(path));
    CHECK(plain.countLines() == 15);
    CHECK(plain.readLine(1));
    CHECK(plain.readLine(5));
    CHECK_FALSE(plain.readLine(0));
    CHECK_FALSE(plain.readLine(99));
    CHECK(plain.lines == Lines{L"  key = a;b  ", L"x @begin y"});
}

TEST_CASE("a file that can't be opened is told to the log, even if it's off") {
    QTemporaryDir folder;
    Logger& logger = Logger::me();
    std::wstring const path = folder.filePath("log.txt").toStdWString();
    logger.start(path);
    Reader reader;
    CHECK_FALSE(reader.readFile(L"/no/such/file"));
    CHECK(reader.closed == 0);
    CHECK_FALSE(logger.m_on);
    TextLines log;
    std::wstring line;
    REQUIRE(log.open(path));
    CHECK(log.next(line));
    CHECK(line == L"MyTextFile>Cannot open file: /no/such/file");
}

TEST_CASE("INI files") {
    QTemporaryDir folder;
    IniReader reader;
    CHECK(reader.readFile(file(folder, "a=1\n[]\nx\nx=\n[ s ]\nurl = a?b=c \nfile=${FILE}\n[bad\nb=2\n")));
    CHECK(reader.events == L":a=1|[]x|:x=|[ s ] s :url=a?b=c| s :file=" + reader.m_path + L"|bad [bad");
}

TEST_CASE("the configuration") {
    QTemporaryDir folder;
    std::wstring text = L"lost=1\n";
    MyINIFile::writeSection(text, L"log");
    MyINIFile::writeKeyValue(text, L"only", L"first");
    MyINIFile::writeSection(text, L"application");
    MyINIFile::writeKeyValue(text, L"home", L"/data");
    MyINIFile::writeKeyValue(text, L"home", L"/data2");
    MyINIFile::writeKeyValue(text, L"n", 12);
    MyINIFile::writeKeyValue(text, L"dev", true);
    MyINIFile::writeKeyValue(text, L"day", MyDate(2020, 2, 3), L"dd.mmm.yy");
    text += L"db=${application.home}/x.db\nunknown=${a.b}\n[log]\nlevel=12abc\n";
    ServiceBase config;
    CHECK(config.readConfig(file(folder, QString::fromStdWString(text).toUtf8())));
    CHECK(config.sections.size() == 3);
    CHECK(config.getValue(L"application", L"home") == L"/data2");
    CHECK(config.getValue(L"application", L"db") == L"/data2/x.db");
    CHECK(config.getValue(L"application", L"unknown") == L"${a.b}");
    CHECK(config.getValue(L"application", L"dev") == L"yes");
    CHECK(config.getValue(L"application", L"day") == L"3.3.20");
    CHECK(config.getValue(L"log", L"only") == L""); // only the last section of a name counts
    CHECK(config.getIntValue(L"log", L"level") == 12);
    CHECK(config.getIntValue(L"application", L"n") == 12);
    CHECK(config.getIntValue(L"none", L"n") == 0);
    CHECK_FALSE(config.readConfig(L"/no/such/file"));
    CHECK(config.sections.size() == 3);
}
