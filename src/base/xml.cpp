#include "base/xml.h"

#include "base/text.h"

#include <QFile>
#include <QXmlStreamReader>

#include <algorithm>

namespace mylb {

static constexpr size_t MAX_DEPTH = 100;

std::wstring const& XmlElement::attribute(std::wstring_view name) const {
    auto const found =
        std::find_if(attributes.begin(), attributes.end(), [&](auto const& a) { return a.first == name; });
    return found == attributes.end() ? g_empty_string : found->second;
}

XmlElement const* XmlElement::child(std::wstring_view name) const {
    auto const found =
        std::find_if(children.begin(), children.end(), [&](auto const& c) { return c.name == name; });
    return found == children.end() ? nullptr : &*found;
}

std::wstring const& XmlElement::childText(std::wstring_view name) const {
    XmlElement const* found = child(name);
    return found ? found->text : g_empty_string;
}

XmlDocument readXml(std::wstring const& path) {
    XmlDocument document;
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly)) {
        document.error = path + L": " + file.errorString().toStdWString();
        return document;
    }

    QXmlStreamReader xml(&file);
    std::vector<XmlElement*> open;
    while (!xml.atEnd()) {
        switch (xml.readNext()) {
        case QXmlStreamReader::StartElement: {
            XmlElement& element = open.empty() ? document.root : open.back()->children.emplace_back();
            element.name = xml.name().toString().toStdWString();
            element.line = int(xml.lineNumber());
            for (QXmlStreamAttribute const& attribute : xml.attributes())
                element.attributes.emplace_back(attribute.name().toString().toStdWString(),
                                                attribute.value().toString().toStdWString());
            open.push_back(&element);
            if (open.size() > MAX_DEPTH) xml.raiseError("Too many levels");
            break;
        }
        case QXmlStreamReader::EndElement: open.pop_back(); break;
        case QXmlStreamReader::Characters:
            if (!open.empty()) open.back()->text += xml.text().toString().toStdWString();
            break;
        default: break;
        }
    }
    if (xml.hasError())
        document.error =
            path + L":" + std::to_wstring(xml.lineNumber()) + L": " + xml.errorString().toStdWString();
    return document;
}

} // namespace mylb
