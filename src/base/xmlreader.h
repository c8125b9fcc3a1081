#pragma once
#include <string>
#include <utility>
#include <vector>

class QIODevice;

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
    Result parse(QIODevice& device);
    // May be the beginning of a document only.
    Result parseBuffer(std::wstring const& text);

    std::wstring m_error;
    int m_errorLine = 0;

protected:
    virtual void onStartElement(std::wstring const& name, XmlAttributes const& attributes);
    virtual void onEndElement(std::wstring const& name, std::wstring const& text);
    // Before onStartElement of the child.
    virtual void onChildElement(MyXmlElement const& parent, MyXmlElement const& child);

private:
    friend struct Expat;
    static constexpr int MAX_LEVEL = 23;

    std::vector<MyXmlElement> m_elements; // one for each level
    MyXmlElement* m_pCurrent = nullptr;   // started or ended last; null inside of elements that lie too deep
    int m_level = 0;
};

} // namespace mylb
