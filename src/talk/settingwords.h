// Settings that can be changed by a typed line.
#pragma once
#include <string>

namespace chat {

// "sound off", "size 9x9", "colours make the board green, please". Says how the setting is now, and where it
// is chosen if the words name no value. Empty: there is no such setting.
std::wstring changeSetting(std::wstring const& nameAndWords);
std::wstring turnBoard(std::wstring const& words); // "White should be at the bottom"

} // namespace chat
