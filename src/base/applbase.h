// What the library and the games know of the running program: names, version, folders, settings, and a way to
// speak to the person without knowing the window.
#pragma once
#include <sstream>
#include <string>
#include <string_view>

namespace mylb {

class MyDB;

class MyApplBase {
public:
    static MyApplBase* _current;

    int m_major = 1, m_minor = 0, m_build = 0;
    int m_installYear = 0, m_installMonth = 0, m_installDay = 0; // months count from 0
    int m_dbVersion = 1;                                         // the schema this program works with
    bool m_dev = false;                                          // developer mode
    std::wstring m_author, m_company;
    std::wstring m_name, m_shortName, m_exeName;
    std::wstring m_releaseDate;
    std::wstring m_dateFormat = L"yyyy-mon-dd";
    std::wstring m_webHome, m_webSite;
    std::wstring m_country;

    std::wstring m_installFolder, m_userHome;
    std::wstring m_base;                  // the per-user folder of the configuration file
    std::wstring m_iniName, m_configPath; // the configuration file; the path is empty when there is none
    std::wstring m_home, m_iniFolder, m_logFolder, m_resourceFolder, m_temp;

    MyDB* m_pDB = nullptr; // the open database

    MyApplBase();
    MyApplBase(MyApplBase const&) = delete;
    virtual ~MyApplBase();

    void init(); // before anything else; only the first call counts

    virtual void error(std::wstring const& text) const { onError(text); }
    void onError(std::wstring const& text) const; // logs it
    virtual void warning(std::wstring const& text, std::wstring const& title = {}) const;
    virtual void message(std::wstring const& text, std::wstring const& title = {}) const;
    virtual bool ask(std::wstring const& text, std::wstring const& title = {}) const;     // yes?
    virtual bool confirm(std::wstring const& text, std::wstring const& title = {}) const; // go on?
    // Lets the person edit a text; false, and the text as it was, when nothing was entered.
    virtual bool inputBox(std::wstring& text, std::wstring const& title, std::wstring const& label = {},
                          int width = 0) const;
    virtual void playErrorSound() const {}
    virtual void playWarningSound() const {}

    void setVersion(std::wstring_view text);
    std::wstring getVersion() const; // "3.5.0"
    void setIntsallDate(int year, int month, int day);
    std::wstring getInstallDate() const;                   // "December 25, 2019"
    void setInstallForExec(std::wstring_view path);        // "/Applications/Nuvik.app"
    bool isExistUpdate(std::wstring_view published) const; // is that version later than this one?

    // Reads the configuration file, finds and creates the folders, starts the log. Returns a folder that
    // can't be created, empty when all are there.
    std::wstring setDefaultsFolder();

    // A path of the configuration file: "~" is the home folder, and a relative one counts from the file's
    // folder.
    std::wstring getConfiguredPath(std::wstring const& path) const;
    std::wstring getResourceFile(std::wstring_view name) const;
    std::wstring getConfigFile(std::wstring_view name) const;
    std::wstring getTempFile(std::wstring_view name) const; // creates the folder, too
    std::wstring getLogFile(std::wstring_view name = L"log.txt") const;
    std::wstring getPathForINIFile(std::wstring_view name) const; // creates the folder, too
    std::wstring getFullURLForMyPage(std::wstring_view page) const;

    // Replaces "{$app_name}", "{$app_short_name}", "{$author}", "{$resource_name}" and what the application
    // adds.
    void decode(std::wstring& text) const;
    void about(std::wstringstream& out, bool plain) const; // else with the markup of text pages

protected:
    virtual void onInit() {}
    virtual void beforeConfiguration() {}
    virtual void afterConfiguration() {} // only if there is a configuration file
    virtual void onDecode(std::wstring&) const {}

private:
    void readConfiguration();

    bool m_initDone = false;
};

} // namespace mylb
