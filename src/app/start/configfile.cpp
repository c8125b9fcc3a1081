#include "app/start/configfile.h"

#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "base/files.h"
#include "base/inifile.h"
#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"

using namespace mylb;

namespace {

constexpr std::pair<wchar_t const*, QString WebAddresses::*> ADDRESSES[] = {
    {L"android", &WebAddresses::android},   {L"versionfile", &WebAddresses::versionFile},
    {L"download", &WebAddresses::download}, {L"encyclopedia", &WebAddresses::encyclopedia},
    {L"search", &WebAddresses::search},     {L"suggest", &WebAddresses::suggest}};

constexpr std::pair<wchar_t const*, std::wstring nuvik::StartConfig::*> PATHS[] = {
    {L"talk", &nuvik::StartConfig::talk},
    {L"word", &nuvik::StartConfig::words},
    {L"aiml", &nuvik::StartConfig::aimlFolder},
    {L"engine_home", &nuvik::StartConfig::enginesFolder}};

// Any other word leaves the switch as it is.
template<class Switch>
void turn(Switch& isOn, std::wstring const& value, std::wstring_view on, std::wstring_view off) {
    if (cmpi(value, on) == 0) isOn = true;
    if (cmpi(value, off) == 0) isOn = false;
}

class XConfigFile : public MyINIFile {
public:
    nuvik::StartConfig config;

protected:
    void onKeyValue(std::wstring const& section, std::wstring const& key, std::wstring const& value) override;
};

void XConfigFile::onKeyValue(std::wstring const& section, std::wstring const& key,
                             std::wstring const& value) {
    auto is = [&](std::wstring_view wantedSection, std::wstring_view wantedKey) {
        return cmpi(section, wantedSection) == 0 && cmpi(key, wantedKey) == 0;
    };
    Logger& log = Logger::me();
    if (is(L"log", L"turn")) turn(log.m_on, value, L"on", L"off");
    if (is(L"log", L"qt")) turn(log.m_debugCopy, value, L"yes", L"no");
    if (is(L"log", L"console")) turn(log.m_console, value, L"yes", L"no");
    if (is(L"log", L"level")) log.m_level = toInt(value);
    if (is(L"application", L"dev")) turn(program().m_dev, value, L"yes", L"no");
    for (auto const& [name, address] : ADDRESSES)
        if (is(L"application", name)) program().m_addresses.*address = text(value);

    if (cmpi(section, L"general") != 0 || value.empty()) return;
    if (key == L"hashtable") config.hashBits = toInt(value);
    for (auto const& [name, target] : PATHS) {
        if (key != name) continue;
        std::wstring const path = program().getConfiguredPath(value);
        bool const isThere = isFileExist(path);
        if (!isThere) config.missing = L"\"" + key + L"\" in Nuvik.ini leads nowhere: " + path;
        if (isThere || key == L"engine_home") config.*target = path; // the chat has files of its own
    }
}

} // namespace

nuvik::StartConfig nuvik::readStartConfig(std::wstring const& path) {
    XConfigFile file;
    file.readFile(path);
    return file.config;
}
