#include "base/applbase.h"

#include "base/date.h"
#include "base/files.h"
#include "base/inifile.h"
#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <utility>

namespace mylb {

namespace {

constexpr int REPLACE_PASSES = 100;

} // namespace

MyApplBase* MyApplBase::_current = nullptr;

MyApplBase::MyApplBase() {
    assert(_current == nullptr);
    _current = this;
}

MyApplBase::~MyApplBase() { _current = nullptr; }

void MyApplBase::init() {
    if (std::exchange(m_initDone, true)) return;
    MyDate::setFirstMonthIndex(0);
    onInit();
}

void MyApplBase::onError(std::wstring const& text) const {
    if (Logger::isReady()) Logger::me().println(L"Error:", text);
}

void MyApplBase::warning(std::wstring const& text, std::wstring const&) const {
    if (Logger::isReady()) Logger::me().println(text);
}

void MyApplBase::message(std::wstring const& text, std::wstring const& title) const { warning(text, title); }

bool MyApplBase::ask(std::wstring const&, std::wstring const&) const { return false; }

bool MyApplBase::confirm(std::wstring const&, std::wstring const&) const { return false; }

bool MyApplBase::inputBox(std::wstring&, std::wstring const&, std::wstring const&, int) const {
    return false;
}

void MyApplBase::setVersion(std::wstring_view text) {
    std::array const numbers{&m_major, &m_minor, &m_build};
    size_t i = 0;
    for (std::wstring const& part : splitByWords(text, L".")) {
        *numbers[std::min(i, numbers.size() - 1)] = toInt(part);
        ++i;
    }
}

std::wstring MyApplBase::getVersion() const {
    return std::to_wstring(m_major) + L"." + std::to_wstring(m_minor) + L"." + std::to_wstring(m_build);
}

bool MyApplBase::isExistUpdate(std::wstring_view published) const {
    std::vector<std::wstring> const parts = splitByWords(published, L".");
    std::array<int, 3> later{};
    for (size_t i = 0; i < std::min(parts.size(), later.size()); ++i) later[i] = toInt(parts[i]);
    return later > std::array{m_major, m_minor, m_build};
}

void MyApplBase::setIntsallDate(int year, int month, int day) {
    m_installYear = year;
    m_installMonth = month;
    m_installDay = day;
}

std::wstring MyApplBase::getInstallDate() const {
    return getMonthFullName(m_installMonth) + L" " + std::to_wstring(m_installDay) + L", " +
           std::to_wstring(m_installYear);
}

void MyApplBase::setInstallForExec(std::wstring_view path) {
    m_installFolder = getFolderForFilePath(path, false);
    m_exeName = getNameForFilePath(path);
    m_exeName.erase(std::min(m_exeName.find(L'.'), m_exeName.size()));
}

void MyApplBase::readConfiguration() {
    std::wstring const path = getConfigFile(m_iniName);
    if (m_iniName.empty() || !isFileExist(path)) return;
    m_configPath = path;
    g_serviceBase.readConfig(path);

    auto read = [](std::wstring& field, std::wstring_view key) {
        std::wstring const& value = g_serviceBase.getValue(L"application", key);
        if (!value.empty()) field = value;
    };
    std::wstring dev;
    read(m_home, L"folder");
    read(m_iniFolder, L"ini_folder");
    for (std::wstring* const folder : {&m_home, &m_iniFolder}) *folder = getConfiguredPath(*folder);
    read(m_dateFormat, L"dateformat");
    read(m_webHome, L"webhome");
    read(m_webSite, L"website");
    while (m_webSite.ends_with(L'/')) m_webSite.pop_back(); // paths are added to it
    read(dev, L"dev");
    if (lowerCase(dev).starts_with(L'y')) m_dev = true;
    afterConfiguration();
}

std::wstring MyApplBase::setDefaultsFolder() {
    beforeConfiguration();
    readConfiguration();

    auto byDefault = [](std::wstring& field, std::wstring const& value) {
        if (field.empty()) field = value;
    };
    byDefault(m_home, m_base);
    byDefault(m_iniFolder, m_home);
    byDefault(m_resourceFolder, m_home + L"/resource");
    byDefault(m_logFolder, m_home + L"/log");
    byDefault(m_temp, m_home + L"/temp");

    std::vector<std::wstring> folders{m_home, m_resourceFolder, m_logFolder};
    if (m_dev) folders.push_back(m_temp);
    auto const missing = std::ranges::find_if_not(folders, makeOwnFolder);
    Logger::me().start(getLogFile());
    return missing == folders.end() ? g_empty_string : *missing;
}

std::wstring MyApplBase::getConfiguredPath(std::wstring const& path) const {
    if (path.empty() || path.starts_with(L'/') || path.starts_with(L':')) return path;
    if (path == L"~" || path.starts_with(L"~/")) return m_userHome + path.substr(1);
    return getPathForFolderName(getFolderForFilePath(m_configPath, false), path);
}

std::wstring MyApplBase::getResourceFile(std::wstring_view name) const {
    return getPathForFolderName(m_resourceFolder, name);
}

std::wstring MyApplBase::getConfigFile(std::wstring_view name) const {
    return getPathForFolderName(m_base, name);
}

std::wstring MyApplBase::getLogFile(std::wstring_view name) const {
    return getPathForFolderName(m_logFolder, name);
}

std::wstring MyApplBase::getTempFile(std::wstring_view name) const {
    wmkdir(m_temp);
    return getPathForFolderName(m_temp, name);
}

std::wstring MyApplBase::getPathForINIFile(std::wstring_view name) const {
    wmkdir(m_iniFolder);
    return getPathForFolderName(m_iniFolder, name);
}

std::wstring MyApplBase::getFullURLForMyPage(std::wstring_view page) const {
    return m_webHome.substr(0, m_webHome.rfind(L'/') + 1).append(page);
}

void MyApplBase::decode(std::wstring& text) const {
    replace(text, L"{$app_name}", m_name, REPLACE_PASSES);
    replace(text, L"{$app_short_name}", m_shortName.empty() ? m_name : m_shortName, REPLACE_PASSES);
    replace(text, L"{$author}", m_author, REPLACE_PASSES);
    replace(text, L"{$resource_name}", m_resourceFolder, REPLACE_PASSES);
    onDecode(text);
}

void MyApplBase::about(std::wstringstream& out, bool plain) const {
    std::wstring_view const lineEnd = plain ? L"\n" : L"(br)";
    if (plain)
        out << L"About " << m_name << lineEnd;
    else
        out << L"(h1)About " << m_name << L"(/h1)(p)";
    out << L"Version: " << getVersion() << lineEnd;
    if (!m_company.empty()) out << L"Company: " << m_company << lineEnd;
    out << L"Installed: " << getInstallDate();
}

} // namespace mylb
