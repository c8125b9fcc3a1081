// Lets a failed check show wide text.
#pragma once
#include "base/text.h"

#include <doctest/doctest.h>

namespace doctest {
template<>
struct StringMaker<std::wstring> {
    static String convert(std::wstring const& text) { return mylb::unicodeStringToStdString(text).c_str(); }
};
} // namespace doctest
