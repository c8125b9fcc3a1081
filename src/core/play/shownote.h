// A remark at the foot of the window, if there is one.
#pragma once

#include "core/play/env.h"

namespace nuvik {

inline void showNote(std::wstring const& text) {
    constexpr int SECONDS = 5;
    if (MyEnv::pMe) MyEnv::pMe->note(text, SECONDS);
}

} // namespace nuvik
