// Keeps what must outlive the program, however it ends: the game on the board in "mv.txt" from move to move,
// and every change of a setting in the database.
#pragma once
#include <functional>
#include <string>

class XBase;

class Keeper {
public:
    Keeper(XBase& base, std::function<void(std::wstring const&)> tell)
        : m_base(base)
        , m_tell(std::move(tell)) {}

    static bool isOnHold(); // until the person has said whether the game of a crash shall come back

    void keepGame(); // if it has changed; not while the position is the search's
    void onSecond();
    // When the program ends. What the person should know of a failure, empty: there was none.
    std::wstring finish();

private:
    bool mayWrite() const;

    XBase& m_base;
    std::function<void(std::wstring const&)> m_tell; // once for a failure, not every time it is tried again
    std::wstring m_keptText;
    bool m_keepsGame = true; // the last time it was written
    int m_failures = 0;      // to write the settings, one after the other
    int m_secondsToRetry = 0;
};
