// The colours of tables, by name.
#pragma once
#include "base/graphics.h"

#include <array>
#include <string>

namespace mylb {

struct MyStyle {
    static constexpr wchar_t const *DESERT = L"Desert", *FOREST = L"Forest", *SKY = L"Sky", *RED = L"Red",
                                   *DARK = L"Dark";

    std::wstring name;
    MyColorItem background, header, oddRows, evenRows, selection;

    static MyStyle const& getStyle(std::wstring const& name); // Desert for an unknown name
};

} // namespace mylb
