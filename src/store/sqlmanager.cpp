#include "store/sqlmanager.h"

#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"
#include "base/xml.h"

namespace mylb {

void SQLManager::load() {
    auto const [root, error] = readXml(L":/resources/sql.xml");
    if (!error.empty()) Logger::me().println(error);

    std::vector<std::pair<std::wstring, std::wstring>> properties;
    auto const text = [&](std::wstring value) {
        for (auto const& [name, replacement] : properties) replacein(value, name, replacement);
        return unicodeStringToStdString(trim(value));
    };
    for (XmlElement const& group : root.children) {
        if (group.name == L"property")
            properties.emplace_back(L"${" + group.attribute(L"name") + L"}", group.attribute(L"value"));
        if (group.name != L"db" || text(group.attribute(L"name")) != m_dbName) continue;
        for (XmlElement const& item : group.children) {
            std::string const name = text(item.attribute(L"name"));
            if (item.name == L"sql")
                m_sqls[name] = {text(item.attribute(L"next")), text(item.attribute(L"message")),
                                text(item.text)};
            else if (item.name == L"edit")
                m_edits[name] = {toInt(item.attribute(L"debug")), text(item.childText(L"check")),
                                 text(item.childText(L"update")), text(item.childText(L"insert"))};
        }
    }
}

std::pair<std::string, SqlValues> SQLManager::decode(std::string const& text, SqlParams const& params) {
    std::pair<std::string, SqlValues> result;
    size_t position = 0;
    for (size_t begin; (begin = text.find("${", position)) != std::string::npos;) {
        size_t const end = text.find('}', begin);
        if (end == std::string::npos) break;
        auto const param = params.find(text.substr(begin + 2, end - begin - 2));
        result.first.append(text, position, begin - position);
        position = end + 1;
        if (param == params.end()) {
            result.first.append(text, begin, position - begin); // the statement will fail and be logged
        } else {
            result.first += '?';
            result.second.push_back(param->second);
        }
    }
    result.first.append(text, position);
    return result;
}

} // namespace mylb
