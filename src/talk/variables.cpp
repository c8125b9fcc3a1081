#include "talk/variables.h"

#include "base/files.h"
#include "base/text.h"
#include "talk/answer.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

namespace chat {

static bool isKept(std::wstring const& name) { return name != L"topic" && !name.starts_with(L'_'); }

void Variables::load(std::wstring const& path) {
    m_path = path;
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly)) return;
    QJsonObject const kept = QJsonDocument::fromJson(file.readAll()).object();
    for (auto entry = kept.begin(); entry != kept.end(); ++entry)
        m_values[entry.key().toStdWString()] =
            entry.value().toString().remove(QChar(HELP_LINK)).toStdWString();
}

std::wstring Variables::saveChanges() {
    if (!std::exchange(m_isChanged, false) || m_path.empty()) return {};
    QJsonObject kept;
    for (auto const& [name, value] : m_values)
        if (isKept(name)) kept[QString::fromStdWString(name)] = QString::fromStdWString(value);
    return mylb::saveText(m_path, QString::fromUtf8(QJsonDocument(kept).toJson()).toStdWString());
}

std::wstring const& Variables::get(std::wstring const& name) const {
    auto const found = m_values.find(name);
    return found == m_values.end() ? mylb::g_empty_string : found->second;
}

void Variables::set(std::wstring const& name, std::wstring const& value) {
    m_isChanged |= isKept(name) && get(name) != value;
    m_values[name] = value;
}

} // namespace chat
