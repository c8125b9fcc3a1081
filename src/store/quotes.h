// Sayings for the status bar.
#pragma once
#include <string>

namespace mylb {

struct MyQuote {
    static void loadQuotesFromResource(); // into an empty table only
    static int size();

    bool getQuotes(int gameCode); // becomes one at random, of that game or (0) of none; false: there is none

    std::wstring m_text, m_author;
};

} // namespace mylb
