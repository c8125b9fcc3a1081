// What the bot has been told, kept in a file from one run to the next. The topic and names that begin with
// "_" are forgotten at the end.
#pragma once
#include <map>
#include <string>

namespace chat {

class Variables {
public:
    void load(std::wstring const& path); // a damaged file is an empty one
    std::wstring saveChanges();          // the error, empty: there was none

    std::wstring const& get(std::wstring const& name) const; // empty: never set
    void set(std::wstring const& name, std::wstring const& value);

private:
    std::map<std::wstring, std::wstring> m_values;
    std::wstring m_path;
    bool m_isChanged = false;
};

} // namespace chat
