#include "base/xmlreader.h"

#include "base/text.h"

#include <QFile>

#include <expat.h>

// Since expat 2.8 the line of an error has a second function, which Debian 12 lacks.
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"

namespace mylb {

static constexpr size_t MAX_LEVEL = 23;

// One document on its way through expat to the parser's events.
class MyParser::Document {
public:
    // Without an encoding the declaration in the document counts.
    Document(MyParser& parser, char const* encoding)
        : m_parser(parser)
        , m_expat(XML_ParserCreate(encoding)) {
        parser.m_error.clear();
        parser.m_errorLine = 0;
        if (!m_expat) return;
        XML_SetUserData(m_expat, this);
        XML_SetElementHandler(m_expat, onStart, onEnd);
        XML_SetCharacterDataHandler(m_expat, onText);
    }
    ~Document() { XML_ParserFree(m_expat); }
    Document(Document const&) = delete;

    Result read(std::string_view bytes, bool isLast) {
        if (!m_expat) return fail(parse_NO_MEMORY, L"Couldn't allocate memory for parser");
        if (XML_Parse(m_expat, bytes.data(), int(bytes.size()), isLast) == XML_STATUS_OK) return parse_OK;
        m_parser.m_errorLine = int(XML_GetCurrentLineNumber(m_expat));
        return fail(parse_ERROR, stdStringToUnicodeString(XML_ErrorString(XML_GetErrorCode(m_expat))));
    }

    Result fail(Result result, std::wstring const& error) {
        m_parser.m_error = error;
        return result;
    }

private:
    static void XMLCALL onStart(void* data, char const* name, char const** attributes) {
        Document& document = *static_cast<Document*>(data);
        MyParser& parser = document.m_parser;
        if (++document.m_level > MAX_LEVEL) {
            parser.m_error = L"Too many leveles";
            document.m_textLevel = 0;
            return;
        }
        document.m_textLevel = document.m_level;
        MyXmlElement& element = document.m_elements[document.m_level];
        element = {stdStringToUnicodeString(name), {}, {}};
        for (; *attributes; attributes += 2)
            element.m_attr.emplace_back(stdStringToUnicodeString(attributes[0]),
                                        stdStringToUnicodeString(attributes[1]));
        if (document.m_level > 1) parser.onChildElement(document.m_elements[document.m_level - 1], element);
        parser.onStartElement(element.m_name, element.m_attr);
    }

    static void XMLCALL onEnd(void* data, char const*) {
        Document& document = *static_cast<Document*>(data);
        size_t const level = document.m_level--;
        if (level > MAX_LEVEL) return;
        document.m_textLevel = level;
        document.m_parser.onEndElement(document.m_elements[level].m_name, document.m_elements[level].m_text);
    }

    // Line ends come as pieces of their own.
    static void XMLCALL onText(void* data, char const* text, int length) {
        Document& document = *static_cast<Document*>(data);
        std::string_view const piece(text, size_t(length));
        if (document.m_textLevel && piece != "\n")
            document.m_elements[document.m_textLevel].m_text += stdStringToUnicodeString(piece);
    }

    MyParser& m_parser;
    XML_Parser m_expat;
    MyXmlElement m_elements[MAX_LEVEL + 1]; // by level, from 1
    size_t m_level = 0;                     // number of open elements
    size_t m_textLevel = 0; // of the element that began or ended last and takes the text; 0: it lies too deep
};

MyParser::Result MyParser::parseBuffer(std::wstring_view text) {
    return Document(*this, "UTF-8").read(unicodeStringToStdString(text), false);
}

MyParser::Result MyParser::parse(std::wstring const& path) {
    Document document(*this, nullptr);
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly)) return document.fail(parse_NOT_OPENED, L"Cannot open file: " + path);

    // Expat gets no empty lines before the first other one: a declaration has to come first.
    int emptyLines = 0;
    bool begun = false;
    Result result = parse_OK;
    while (result == parse_OK && !file.atEnd()) {
        QByteArray line = file.readLine().trimmed();
        if ((line.startsWith("<!") && line.contains("DOCTYPE")) ||
            (line.startsWith("<?") && line.contains("xml-")))
            line.clear();
        begun = begun || !line.isEmpty();
        if (begun)
            result = document.read((line + '\n').toStdString(), false);
        else
            ++emptyLines;
    }
    if (file.error() != QFile::NoError) return document.fail(parse_READ_ERROR, L"Reading error");
    if (begun && result == parse_OK) result = document.read({}, true);
    if (result == parse_ERROR) m_errorLine += emptyLines;
    return result;
}

} // namespace mylb
