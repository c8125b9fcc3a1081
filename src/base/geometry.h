#pragma once

namespace mylb {

// A rectangle whose right and bottom are the last pixels inside it.
struct IRect {
    int left = 0, right = 0, top = 0, bottom = 0;

    bool holds(int x, int y) const { return x >= left && x <= right && y >= top && y <= bottom; }
};

template<class T>
struct MyPoint {
    T x{}, y{};
};

} // namespace mylb
