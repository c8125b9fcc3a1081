#pragma once
#include "base/date.h"
#include "base/textfile.h"

#include <concepts>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace mylb {

// Reads "[section]" and "key=value" lines.
class MyINIFile : public MyTextFile {
public:
    MyINIFile();

    static void writeSection(std::wstring& out, std::wstring_view name);
    static void writeKeyValue(std::wstring& out, std::wstring_view key, std::wstring_view value);
    // "yes" or "no"
    static void writeKeyValue(std::wstring& out, std::wstring_view key, std::same_as<bool> auto value) {
        writeKeyValue(out, key, std::wstring_view(value ? L"yes" : L"no"));
    }
    static void writeKeyValue(std::wstring& out, std::wstring_view key, std::same_as<int> auto value) {
        writeKeyValue(out, key, std::to_wstring(value));
    }
    static void writeKeyValue(std::wstring& out, std::wstring_view key, MyDate const& date,
                              std::wstring_view format);

protected:
    bool onLine(std::wstring& line) override;

    virtual void onSection(std::wstring const& section);
    virtual void onKeyValue(std::wstring const& section, std::wstring const& key,
                            std::wstring const& value) = 0;
    virtual void onKeyWithoutValue(std::wstring const& section, std::wstring const& line);
    // A "[" without its "]": the reading ends here.
    virtual void onBadSection(std::wstring const& line);

    std::wstring m_section;
};

struct ConfigSection {
    std::wstring name;
    std::vector<std::pair<std::wstring, std::wstring>> pairs;

    // The last one of that key.
    std::wstring const& getValue(std::wstring_view key) const;
};

// The settings of the configuration file, as they stand there. Sections of one name are not merged: the last
// counts.
class ServiceBase {
public:
    // Adds to what is there. A line may use values from lines before it: ${section.key}.
    bool readConfig(std::wstring const& path);
    std::wstring const& getValue(std::wstring_view section, std::wstring_view key) const;
    int getIntValue(std::wstring_view section, std::wstring_view key) const;

    std::vector<ConfigSection> sections;
};

inline ServiceBase g_serviceBase;

} // namespace mylb
