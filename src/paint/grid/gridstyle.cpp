#include "paint/grid/gridstyle.h"

#include <algorithm>

namespace mylb {

namespace {

struct Shade {
    int red, green, blue;
};

MyColorItem fill(Shade from, Shade to) {
    MyColorItem item;
    item.orientation = HORIZONTAL;
    item.setRGBa(from.red, from.green, from.blue);
    item.setRGBb(to.red, to.green, to.blue);
    return item;
}

MyColorItem const g_selection = fill({255, 0, 255}, {225, 0, 225});

// The styles that differ from Desert in their header.
MyStyle likeDesert(wchar_t const* name, MyColorItem const& header) {
    return {name,
            fill({255, 255, 225}, {255, 235, 225}),
            header,
            fill({255, 255, 255}, {255, 235, 255}),
            fill({255, 203, 170}, {255, 200, 150}),
            g_selection};
}

} // namespace

MyStyle const& MyStyle::getStyle(std::wstring const& name) {
    static std::array const styles{
        likeDesert(DESERT, fill({255, 255, 225}, {235, 235, 225})),
        MyStyle{FOREST, fill({135, 255, 135}, {192, 235, 192}), fill({0, 255, 0}, {0, 192, 0}),
                fill({192, 255, 192}, {200, 255, 200}), fill({255, 255, 235}, {235, 255, 235}), g_selection},
        MyStyle{SKY, fill({153, 217, 234}, {192, 235, 255}), fill({0, 64, 255}, {0, 64, 192}),
                fill({192, 192, 255}, {200, 192, 255}), fill({255, 235, 255}, {235, 235, 255}), g_selection},
        likeDesert(RED, fill({255, 0, 0}, {235, 0, 0})), likeDesert(DARK, fill({0, 0, 0}, {32, 32, 32}))};
    auto const found = std::ranges::find(styles, name, &MyStyle::name);
    return found == styles.end() ? styles[0] : *found;
}

} // namespace mylb
