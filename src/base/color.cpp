#include "base/color.h"

#include <algorithm>
#include <cmath>

namespace mylb {

namespace {

uint8_t byteOf(double share) { return uint8_t(std::lround(std::clamp(share, 0., 1.) * 255)); }

// As the guidelines for accessible pages define it.
double luminance(BaseRGB color) {
    auto const linear = [](uint8_t byte) {
        double const share = byte / 255.;
        return share <= 0.04045 ? share / 12.92 : std::pow((share + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.red) + 0.7152 * linear(color.green) + 0.0722 * linear(color.blue);
}

} // namespace

BaseRGB toRGB(ColorValue const& value) {
    return {byteOf(value.red), byteOf(value.green), byteOf(value.blue)};
}

BaseRGB meanColor(BaseColorItem const& item) {
    BaseRGB mean = toRGB(item.values[0]);
    for (int i = 1; i < item.count; ++i) mean = mix(mean, toRGB(item.values[i]), 1. / (i + 1));
    return mean;
}

BaseRGB mix(BaseRGB a, BaseRGB b, double shareOfB) {
    auto const part = [&](uint8_t from, uint8_t to) { return byteOf((from + (to - from) * shareOfB) / 255); };
    return {part(a.red, b.red), part(a.green, b.green), part(a.blue, b.blue)};
}

double contrast(BaseRGB a, BaseRGB b) {
    double const first = luminance(a) + 0.05, second = luminance(b) + 0.05;
    return std::max(first / second, second / first);
}

BaseRGB readableOn(BaseRGB ground, BaseRGB color) {
    constexpr BaseRGB BLACK{}, WHITE{255, 255, 255};
    constexpr int STEPS = 8;
    BaseRGB const extreme = contrast(ground, BLACK) > contrast(ground, WHITE) ? BLACK : WHITE;
    for (int step = 0; step < STEPS; ++step)
        if (BaseRGB const tried = mix(color, extreme, double(step) / STEPS);
            contrast(tried, ground) >= READABLE)
            return tried;
    return extreme;
}

BaseColorItem filled(BaseRGB color, double alpha) {
    BaseColorItem item;
    item.setRGBa(color.red, color.green, color.blue, alpha);
    return item;
}

BaseColorItem outlined(BaseRGB color, int width) {
    BaseColorItem item = filled(color, 0);
    item.setRGBEdge(color.red, color.green, color.blue);
    item.border = width;
    return item;
}

} // namespace mylb
