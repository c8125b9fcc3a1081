#include "talk/aimlparser.h"

#include "base/logger.h"
#include "base/textfile.h"

#include <QDirIterator>
#include <QXmlStreamReader>

#include <algorithm>

using mylb::XmlElement;

namespace chat {

namespace {

constexpr int MAX_DEPTH = 50;

std::wstring wide(QStringRef const& text) { return text.toString().toStdWString(); }

// Of the facts about the bot, only its name is known before an answer is made.
std::wstring patternText(XmlElement const* pattern) {
    std::wstring text;
    if (!pattern) return text;
    for (XmlElement const& part : pattern->children) {
        std::wstring const& fact = part.attribute(L"name");
        text += part.name != L"bot" ? part.text : fact == L"name" ? BOT_NAME : L"bot" + fact;
    }
    return text;
}

} // namespace

void AIMLParser::init(std::wstring const& folder, std::wstring const& list) {
    QStringList sets;
    if (!folder.empty()) {
        QDirIterator files(QString::fromStdWString(folder), {"*.aiml"}, QDir::Files,
                           QDirIterator::Subdirectories);
        while (!m_stop && files.hasNext()) sets << files.next();
    }
    sets.sort();

    QDir const home = QFileInfo(QString::fromStdWString(list)).dir();
    mylb::MyTextFile names;
    if (!list.empty() && names.open(list))
        while (names.readLine()) sets << home.filePath(QString::fromStdWString(names.m_line));
    for (QString const& set : sets)
        if (!m_stop) loadFile(set.toStdWString());
}

void AIMLParser::loadFile(std::wstring const& path) {
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly)) {
        mylb::Logger::me().println(path, L": ", file.errorString().toStdWString());
        return;
    }
    QXmlStreamReader xml(&file);
    xml.setNamespaceProcessing(false); // sets use prefixes that they never declare
    std::wstring topic;
    while (!m_stop && !xml.atEnd()) {
        xml.readNext();
        if (xml.name() == u"topic") topic = xml.isStartElement() ? wide(xml.attributes().value("name")) : L"";
        if (!xml.isStartElement() || xml.name() != u"category") continue;
        XmlElement category;
        readElement(xml, category, 0);
        if (!xml.hasError()) add(category, topic, path.starts_with(L':'));
    }
    if (xml.hasError())
        mylb::Logger::me().println(path, L":", xml.lineNumber(), L": ", xml.errorString().toStdWString());
}

void AIMLParser::readElement(QXmlStreamReader& xml, XmlElement& element, int depth) const {
    if (depth > MAX_DEPTH) return xml.raiseError("Too many levels");
    element.name = wide(xml.name());
    for (QXmlStreamAttribute const& attribute : xml.attributes())
        element.attributes.emplace_back(wide(attribute.name()), wide(attribute.value()));
    while (!m_stop && !xml.atEnd() && xml.readNext() != QXmlStreamReader::EndElement) {
        if (xml.isStartElement())
            readElement(xml, element.children.emplace_back(), depth + 1);
        else if (xml.isCharacters())
            element.children.emplace_back().text = wide(xml.text());
    }
}

void AIMLParser::add(XmlElement& category, std::wstring const& topic, bool isEmbedded) {
    auto const answer = std::ranges::find(category.children, L"template", &XmlElement::name);
    PathTree::Path path = m_words.patternOf(patternText(category.child(L"pattern")));
    if (path.empty() || answer == category.children.end()) return;
    for (std::wstring const& part : {patternText(category.child(L"that")), topic}) {
        PathTree::Path const words = m_words.patternOf(part);
        path.push_back(PathTree::MARK);
        path.insert(path.end(), words.begin(), words.end());
        if (words.empty()) path.push_back(L"*");
    }
    int const number = int(m_categories.size());
    m_tree.add(path, number);
    std::wstring const question = patternText(category.child(L"pattern"));
    if (XmlElement const* const words = category.child(L"words"); words && isEmbedded) {
        m_subjects.add(m_words.countsOf(m_words.patternOf(question + L' ' + patternText(words))));
        m_categoriesOfSubjects.push_back(number);
    }
    m_categories.push_back({std::move(*answer), isEmbedded, question, topic});
}

AIMLParser::Near AIMLParser::nearest(WordCounts const& said, std::wstring const& place) const {
    constexpr double OF_THIS_PLACE = 1.2;
    auto const [subject, share, isOnly] = m_subjects.find(said, [&](int each) {
        std::wstring const& own = m_categories[m_categoriesOfSubjects[each]].place;
        return own.empty() ? 1 : own == place ? OF_THIS_PLACE : 0;
    });
    if (subject < 0) return {};
    return {&m_categories[m_categoriesOfSubjects[subject]], share, isOnly};
}

} // namespace chat
