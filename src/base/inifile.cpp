#include "base/inifile.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>

namespace mylb {

MyINIFile::MyINIFile() { m_decode = m_variables = true; }

void MyINIFile::onSection(std::wstring const&) {}
void MyINIFile::onKeyWithoutValue(std::wstring const&, std::wstring const&) {}
void MyINIFile::onBadSection(std::wstring const&) {}

bool MyINIFile::onLine(std::wstring& line) {
    if (line.starts_with(L'[')) {
        if (!line.ends_with(L']')) {
            onBadSection(line);
            return false;
        }
        m_section = line.substr(1, line.size() - 2);
        onSection(m_section);
        return true;
    }
    size_t const equals = line.find(L'=');
    if (equals == line.npos)
        onKeyWithoutValue(m_section, line);
    else
        onKeyValue(m_section, trim(line.substr(0, equals)), trim(line.substr(equals + 1)));
    return true;
}

void MyINIFile::writeSection(std::wstring& out, std::wstring_view name) {
    out.append(L"[").append(name).append(L"]\n");
}

void MyINIFile::writeKeyValue(std::wstring& out, std::wstring_view key, std::wstring_view value) {
    out.append(key).append(L"=").append(value).append(L"\n");
}

void MyINIFile::writeKeyValue(std::wstring& out, std::wstring_view key, MyDate const& date,
                              std::wstring_view format) {
    writeKeyValue(out, key, date.toString(format));
}

std::wstring const& ConfigSection::getValue(std::wstring_view key) const {
    auto const found =
        std::find_if(pairs.rbegin(), pairs.rend(), [&](auto const& pair) { return pair.first == key; });
    return found == pairs.rend() ? g_empty_string : found->second;
}

std::wstring const& ServiceBase::getValue(std::wstring_view section, std::wstring_view key) const {
    auto const found =
        std::find_if(sections.rbegin(), sections.rend(), [&](auto const& s) { return s.name == section; });
    return found == sections.rend() ? g_empty_string : found->getValue(key);
}

int ServiceBase::getIntValue(std::wstring_view section, std::wstring_view key) const {
    return toInt(getValue(section, key));
}

namespace {

class ConfigFile : public MyINIFile {
public:
    explicit ConfigFile(std::vector<ConfigSection>& sections)
        : m_sections(sections) {}

private:
    void decodeLine(std::wstring& line) override {
        for (auto section = m_sections.rbegin(); section != m_sections.rend(); ++section)
            for (auto pair = section->pairs.rbegin(); pair != section->pairs.rend(); ++pair) {
                if (line.find(L"${") == line.npos) return;
                replace(line, L"${" + section->name + L"." + pair->first + L"}", pair->second, 100);
            }
    }
    void onSection(std::wstring const& section) override {
        m_sections.push_back({section, {}});
        m_hasSection = true;
    }
    void onKeyValue(std::wstring const&, std::wstring const& key, std::wstring const& value) override {
        if (m_hasSection) m_sections.back().pairs.emplace_back(key, value);
    }

    std::vector<ConfigSection>& m_sections;
    bool m_hasSection = false; // values before the first one belong nowhere
};

} // namespace

bool ServiceBase::readConfig(std::wstring const& path) { return ConfigFile(sections).readFile(path); }

} // namespace mylb
