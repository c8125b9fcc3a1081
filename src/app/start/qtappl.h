// The program as the library and the games know it, with Qt's message boxes, screens and folders.
#pragma once
#include "app/start/runningcopy.h"
#include "app/start/webaddresses.h"
#include "base/applbase.h"
#include "base/logger.h"

#include <QString>
#include <functional>
#include <string>
#include <type_traits>

namespace mylb {

class MyQTAppl : public MyApplBase {
public:
    static inline MyQTAppl* m_pMyQtAppl = nullptr;

    MyQTAppl(); // after the QApplication
    ~MyQTAppl() override;

    void warning(std::wstring const& text, std::wstring const& title = {}) const override;
    void message(std::wstring const& text, std::wstring const& title = {}) const override;
    bool ask(std::wstring const& text, std::wstring const& title = {}) const override;
    bool confirm(std::wstring const& text, std::wstring const& title = {}) const override;
    bool inputBox(std::wstring& text, std::wstring const& title, std::wstring const& label = {},
                  int width = 0) const override;

    // Shows a text for some seconds. Further parts follow it, each after a blank; null ones are left out.
    void note(std::wstring const& text, int seconds) const;
    void note(std::string const& utf8, int seconds) const;
    template<class Char>
    void note(Char const* text, std::type_identity_t<Char> const* a, std::type_identity_t<Char> const* b,
              std::type_identity_t<Char> const* c, int seconds) const {
        std::basic_string<Char> all = text;
        for (Char const* const part : {a, b, c})
            if (part) (all += Char(' ')) += part;
        note(all, seconds);
    }
    std::function<void(std::wstring const& text, int seconds)> m_showNote; // the main window's

    int getDialogFontSize() const; // 6 on screens with many dots, else 0: no size of its own
    static double calculateDotsPerInch();
    static int getTotalDesktops();
    // May a window that was last at this x be put there again?
    static bool isGoodPositionOnDesktop(int x);

    // Open pages in the browser: the program's, the current game's, that of the edition for telephones.
    void applWebInfo() const;
    void applGameInfo() const;
    void forAndroid() const;
    WebAddresses m_addresses;

    // The files of this copy of the program. m_crashed: a copy has died and left a game in "mv.txt"; until
    // the person has answered whether it shall come back, nothing moves and nothing is written.
    void onStart() { m_crashed = m_copy.start(); }
    RunningCopy m_copy;
    bool m_crashed = false;

protected:
    void onDecode(std::wstring& text) const override;

private:
    Logger m_logger;
};

// A question with two buttons; true for the first.
bool ask(QString const& text, QString const& title, QString const& firstButton, QString const& secondButton);
// Questions before something is lost: Return means No.
bool askBeforeLoss(std::wstring const& question);
bool askToDelete(std::wstring const& what = {});

} // namespace mylb

inline mylb::MyQTAppl& program() { return *mylb::MyQTAppl::m_pMyQtAppl; }
