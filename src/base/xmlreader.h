#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace mylb {

using XmlAttributes = std::vector<std::pair<std::wstring, std::wstring>>;

struct MyXmlElement {
    std::wstring m_name;
    std::wstring m_text;
    XmlAttributes m_attr;
};

// Reads XML from outside, event by event: a reader derives from it and overrides the events it needs.
// (Embedded XML is read with base/xml.h.) Text behind a child element belongs to that child, and lines are
// joined without a blank.
class MyParser {
public:
    enum Result {
        parse_OK = 0,
        parse_NO_MEMORY = -1,
        parse_ERROR = -2,
        parse_READ_ERROR = -3,
        parse_NOT_OPENED = -4
    };

    virtual ~MyParser() = default;

    // Document types and style sheets on lines of their own are skipped.
    Result parse(std::wstring const& path);
    // May be the beginning of a document only.
    Result parseBuffer(std::wstring_view text);

    std::wstring m_error; // also set, with parse_OK, when elements were dropped because they lie too deep
    int m_errorLine = 0;

protected:
    virtual void onStartElement(std::wstring const&, XmlAttributes const&) {}
    virtual void onEndElement(std::wstring const& /*name*/, std::wstring const& /*text*/) {}
    // Before onStartElement of the child.
    virtual void onChildElement(MyXmlElement const& /*parent*/, MyXmlElement const& /*child*/) {}

private:
    class Document;
};

} // namespace mylb
