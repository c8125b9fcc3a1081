#include "base/xml.h"

#include "base/xmlreader.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>

using namespace mylb;

namespace {

std::wstring file(QTemporaryDir const& folder, QByteArray const& bytes) {
    QFile file(folder.filePath("a.xml"));
    REQUIRE(file.open(QIODevice::WriteOnly));
    file.write(bytes);
    return file.fileName().toStdWString();
}

class Reader : public MyParser {
public:
    std::wstring events;

private:
    void onStartElement(std::wstring const& name, XmlAttributes const& attributes) override {
        events += L"<" + name;
        for (auto const& [key, value] : attributes) events += L" " + key + L":" + value;
        events += L">";
    }
    void onEndElement(std::wstring const& name, std::wstring const& text) override {
        events += text + L"</" + name + L">";
    }
    void onChildElement(MyXmlElement const& parent, MyXmlElement const& child) override {
        events += parent.m_name + L"/" + child.m_name;
    }
};

QByteArray nested(int depth) {
    return QByteArray("<a>").repeated(depth) + "x" + QByteArray("</a>").repeated(depth);
}

} // namespace

TEST_CASE("embedded XML is a tree") {
    QTemporaryDir folder;
    auto const [root, error] = readXml(
        file(folder, "<?xml version='1.0'?>\n<r>\n<e id='1' n='é'>a&amp;<b>x</b>c</e>\n<e id='2'/></r>"));
    CHECK(error == L"");
    REQUIRE(root.children.size() == 2);
    XmlElement const& e = root.children[0];
    CHECK(e.text == L"a&c");
    CHECK(e.line == 3);
    CHECK(e.attribute(L"n") == L"é");
    CHECK(e.attribute(L"none") == L"");
    CHECK(e.childText(L"b") == L"x");
    CHECK(root.children[1].attribute(L"id") == L"2");

    std::wstring const path = file(folder, "<r>\n<e>x</e>\n<f></r>");
    XmlDocument const broken = readXml(path);
    CHECK(broken.root.childText(L"e") == L"x");
    CHECK(broken.error.starts_with(path + L":3: "));
    CHECK(readXml(file(folder, nested(10000))).error != L"");
    CHECK(readXml(L"/no/such/file").error != L"");
}

TEST_CASE("XML from outside, as events") {
    struct {
        char const* name;
        QByteArray document;
        MyParser::Result result;
        std::wstring events;
        int errorLine;
    } const cases[] = {
        {"children", "<a x='1' y='é'><b>hi</b></a>", MyParser::parse_OK, L"<a x:1 y:é>a/b<b>hi</b></a>", 0},
        {"text behind a child", "<a>one<b/>two</a>", MyParser::parse_OK, L"<a>a/b<b></b>one</a>", 0},
        {"joined lines", "<a>\n  Hello  \nworld\n</a>", MyParser::parse_OK, L"<a>Helloworld</a>", 0},
        {"a tag over two lines", "<a\n x='1'>\n</a>", MyParser::parse_OK, L"<a x:1></a>", 0},
        {"skipped lines",
         "\n<?xml version='1.0' encoding='ISO-8859-1'?>\n<!DOCTYPE a>\n<?xml-stylesheet?>\n<a>\xE9</a>\n\n",
         MyParser::parse_OK, L"<a>é</a>", 0},
        {"cut off", "\n\n<a>\n\n", MyParser::parse_ERROR, L"<a>", 5},
        {"empty", "", MyParser::parse_OK, L"", 0},
        {"wrong end", "\n<a>\n</b>", MyParser::parse_ERROR, L"<a>", 3},
    };
    QTemporaryDir folder;
    for (auto const& [name, document, result, events, errorLine] : cases) {
        CAPTURE(name);
        Reader reader;
        CHECK(reader.parse(file(folder, document)) == result);
        CHECK(reader.events == events);
        CHECK(reader.m_errorLine == errorLine);
        CHECK(reader.m_error.empty() == (result == MyParser::parse_OK));
    }

    Reader reader;
    CHECK(reader.parse(L"/no/such/file") == MyParser::parse_NOT_OPENED);
    CHECK(reader.m_error == L"Cannot open file: /no/such/file");
    CHECK(reader.parseBuffer(L"<?xml version='1.0' encoding='ISO-8859-1'?><a>é") == MyParser::parse_OK);
    CHECK(reader.events == L"<a>");
}

TEST_CASE("elements that lie too deep are dropped whole") {
    QTemporaryDir folder;
    Reader reader;
    CHECK(reader.parse(file(folder, "<r>" + nested(10000) + "<b>y</b></r>")) == MyParser::parse_OK);
    CHECK(reader.m_error == L"Too many leveles");
    CHECK(reader.events.find(L'x') == reader.events.npos);
    CHECK(reader.events.ends_with(L"<b>y</b></r>"));
}
