#include "base/graphics.h"

#include "base/text.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace mylb {

namespace {

struct NamedColor {
    std::wstring_view name;
    BaseRGB color;
};

constexpr NamedColor g_colors[] = {
    {L"white", {255, 255, 255}},    {L"red", {255, 0, 0}},        {L"green", {0, 255, 0}},
    {L"blue", {0, 0, 255}},         {L"navy", {0, 0, 128}},       {L"gray", {128, 128, 128}},
    {L"darkgray", {169, 169, 169}}, {L"black", {0, 0, 0}},        {L"yellow", {255, 255, 0}},
    {L"brown", {165, 42, 42}},      {L"silver", {192, 192, 192}}, {L"cyan", {0, 255, 255}},
};

using Stroke = std::vector<MyPoint<double>>;

// The strokes of the numerals 1 to 9 in a box of side 1.
std::vector<Stroke> const g_numerals[] = {
    {{{0, .5}, {1, .5}}},
    {{{0, .2}, {1, .2}}, {{.1, .8}, {.9, .8}}},
    {{{.1, 0}, {.9, 0}}, {{.1, .5}, {.9, .5}}, {{0, 1}, {1, 1}}},
    {{{0, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}},
     {{0, .7}, {.3, .5}, {.4, 0}},
     {{.7, 0}, {.7, .5}, {.8, .5}, {1, .4}}},
    {{{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}, {{0, .5}, {.8, .5}, {.8, 1}}, {{.7, 0}, {.3, 1}}},
    {{{0, 1}, {.5, 0}, {1, 1}}, {{0, .2}, {1, .2}}},
    {{{.2, 0}, {.2, 1}, {.8, 1}, {1, .8}}, {{0, .4}, {1, .3}}},
    {{{0, 1}, {.4, 0}, {.6, 0}, {1, 1}}},
    {{{0, 1}, {.2, .8}, {.3, 0}}, {{0, .2}, {.7, .2}, {.7, 1}, {1, 1}, {1, .8}}},
};

int round(double value) { return int(std::lround(value)); }

} // namespace

BaseRGB MyGraphics::setPenColor(int red, int green, int blue) {
    BaseRGB const old = m_penColor;
    m_penColor = {uint8_t(red), uint8_t(green), uint8_t(blue), old.alpha};
    if (m_alwaysNotify || !m_penColor.sameColor(old)) onPenColorChange();
    return old;
}

BaseRGB MyGraphics::setTextColor(int red, int green, int blue) {
    BaseRGB const old = m_textColor;
    m_textColor = {uint8_t(red), uint8_t(green), uint8_t(blue), old.alpha};
    if (m_alwaysNotify || !m_textColor.sameColor(old)) onTextColorChange();
    return old;
}

int MyGraphics::setTextHeight(int height) {
    int const old = m_textHeight;
    m_textHeight = height;
    if (height != old) setFontValues();
    return old;
}

void MyGraphics::setFontName(std::wstring_view name) {
    if (name == m_fontName) return;
    m_fontName = name;
    setFontValues();
}

int MyGraphics::drawChar(int x, int y, wchar_t letter) {
    std::wstring_view const text(&letter, 1);
    drawText(x, y, text);
    return getTextWidth(text);
}

void MyGraphics::drawTextVert(int x, int y, std::wstring_view text) {
    for (wchar_t letter : text) {
        drawChar(x, y, letter);
        y += m_textHeight;
    }
}

void MyGraphics::drawLines(MyPoint<int> const* points, int count) {
    for (int i = 1; i < count; ++i) drawLine(points[i - 1].x, points[i - 1].y, points[i].x, points[i].y);
}

void MyGraphics::lineTo(int x, int y) {
    drawLine(m_curX, m_curY, x, y);
    m_curX = x;
    m_curY = y;
}

void MyGraphics::drawTr(int x, int y, int s, bool up) {
    int const base = up ? y + s : y;
    int const apex = up ? y : y + s;
    int const side = up ? s : -s;
    m_curX = x + side;
    m_curY = base;
    lineTo(x - side, base);
    lineTo(x, apex);
    lineTo(x + side, base);
}

void MyGraphics::drawBorder(int x, int y, int w, int h, BaseColorItem const& item) {
    auto const& edge = item.edge;
    drawRectangle(x, y, w, h, int(edge.red * 255), int(edge.green * 255), int(edge.blue * 255),
                  item.border ? item.border : 1);
}

void MyGraphics::drawArrow(int x1, int y1, int x2, int y2) {
    double const angle = std::atan2(y1 - y2, x1 - x2);
    double const c = std::cos(angle), s = std::sin(angle);
    drawLine(x1, y1, x2, y2);
    m_curX = x1;
    m_curY = y1;
    lineTo(x1 - round(10 * c + 5 * s), y1 + round(5 * c - 10 * s));
    lineTo(x1 + round(5 * s - 10 * c), y1 - round(5 * c + 10 * s));
    lineTo(x1, y1);
}

void MyGraphics::draw3DBorder(int x, int y, int w, int h, int d, BaseColorItem const& outer,
                              BaseColorItem const& inner) {
    drawRectangle(x, y, w, h, outer);
    drawRectangle(x + d, y + d, w - 2 * d, h - 2 * d, inner);
    m_penWidth = 2;
    setPenColor(192, 192, 192);
    onPenColorChange();
    drawLine(x + d, y + h - d - 1, x + w - d, y + h - d - 1);
    drawLine(x + w - d, y + d, x + w - d, y + h - d);
    drawLine(x - 1, y - 1, x - 1, y + h - 1);
    drawLine(x - 1, y - 1, x + w - 1, y - 1);
}

void MyGraphics::drawDice(int x, int y, int w, int h, int value, BaseColorItem const& face,
                          BaseColorItem const& pip) {
    drawRectangle(x, y, w, h, face);
    int const size = std::max(std::min(w, h) / 6, 2);
    int const half = size / 2;
    int const left = x + w / 4 - half, centre = x + w / 2 - half, right = x + w - w / 4 - half;
    int const top = y + h / 4 - half, middle = y + h / 2 - half, bottom = y + h - h / 4 - half;
    auto const draw = [&](int column, int row) { drawEllipse(column, row, size, size, pip); };
    if (value < 1 || value > 6) return;
    if (value % 2) draw(centre, middle);
    if (value >= 2) draw(left, bottom), draw(right, top);
    if (value >= 4) draw(left, top), draw(right, bottom);
    if (value == 6) draw(left, middle), draw(right, middle);
}

void MyGraphics::drawJapanNumber(int n, int left, int top, int right, int bottom) {
    if (n < 1 || n > 9) return;
    std::vector<MyPoint<int>> points;
    for (Stroke const& stroke : g_numerals[n - 1]) {
        points.clear();
        for (auto const [u, v] : stroke)
            points.push_back({left + round(u * (right - left)), top + round(v * (bottom - top))});
        drawLines(points.data(), int(points.size()));
    }
}

void draw3DBorder(MyGraphics& g, int x, int y, int w, int h) {
    BaseColorItem outer, inner;
    outer.setRGBa(0, 0, 0);
    inner.setRGBa(0, 255, 255);
    g.draw3DBorder(x, y, w, h, 15, outer, inner);
}

bool colorByName(std::wstring_view name, BaseRGB& color) {
    for (auto const& entry : g_colors)
        if (cmpi(entry.name, name) == 0) {
            color = {entry.color.red, entry.color.green, entry.color.blue, color.alpha};
            return true;
        }
    return false;
}

bool colorByName(std::wstring_view name, int& red, int& green, int& blue) {
    BaseRGB color;
    if (!colorByName(name, color)) return false;
    red = color.red;
    green = color.green;
    blue = color.blue;
    return true;
}

bool nameForColor(std::wstring& name, BaseRGB color) {
    name.clear();
    for (auto const& entry : g_colors)
        if (entry.color.sameColor(color)) {
            name = entry.name;
            return true;
        }
    return false;
}

} // namespace mylb
