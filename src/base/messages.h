// Texts shown to people, by message code or by key.
#pragma once
#include "base/messagecode.h"

#include <string>
#include <string_view>

// The codes of base/messages.inc: msg_BACK, msg_GAME_CHESS...
enum MSGCode : int {
#define NUVIK_MESSAGE(code, name, key, icon, text) msg_##name = code,
#include "base/messages.inc"
#undef NUVIK_MESSAGE
};

namespace mylb {

// Reads ":/resources/strings.xml" and every ":/resources/pages/*.xml". Called once, at start: all below only
// read.
void loadMessages();

// Sets the text and the icon of a code anew; without a text it is that of the key. Before any other thread
// runs.
void addMessage(int code, std::wstring_view key, std::wstring_view icon, std::wstring_view text);

// The text of a code and its icon (an image file name), empty for a code outside the table.
std::wstring const& getMessage(MSGCode code);
std::wstring const& getIcon(MSGCode code);

// The text of a code with parts appended.
std::wstring getMessage(MSGCode code, std::wstring_view a, std::wstring_view b = {},
                        std::wstring_view c = {});

// The text of a code with "(0)", "(1)" and "(2)" replaced; a part that isn't given leaves its placeholder.
std::wstring fillMessage(MSGCode code, std::wstring_view a, std::wstring_view b = {},
                         std::wstring_view c = {});

// The text of a key, empty when there is none.
std::wstring const& getText(std::wstring_view key);

} // namespace mylb
