// The time for a game or a move, as it is told in words.
#pragma once
#include <QString>

#include <optional>
#include <string>

namespace chat {

// "Five minutes each", "ten seconds a move", "no clock": what is wrong with it, empty: it is chosen. Nothing:
// the words name no time.
std::optional<std::wstring> chooseTime(QString words);
std::wstring refusedTime(QString const& words); // why there is no such time; empty: there may be
std::wstring timeNow();

} // namespace chat
