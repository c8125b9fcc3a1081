// The type alone, for headers: a new text then compiles only what names texts. The codes are in
// base/messages.h.
#pragma once

enum MSGCode : int;
constexpr MSGCode msg_NONE = MSGCode(-1);
