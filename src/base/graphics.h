#pragma once

#include "base/geometry.h"
#include "base/image.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace mylb {

struct BaseRGB {
    uint8_t red = 0, green = 0, blue = 0, alpha = 0;

    bool sameColor(BaseRGB other) const {
        return red == other.red && green == other.green && blue == other.blue;
    }
};

// A colour of a fill: components from 0 to 1.
struct ColorValue {
    double red = 0, green = 0, blue = 0, alpha = 0;
};

enum Orientation { VERTICAL, HORIZONTAL, DIAGONAL };

// How a shape is filled: `count` colours as a gradient (0: plain, the first colour), and an edge unless
// `border` is 0.
struct BaseColorItem {
    std::array<ColorValue, 3> values;
    ColorValue edge;
    int orientation = VERTICAL;
    int count = 0;
    int border = 0;

    // Components from 0 to 255, alpha from 0 to 1. Setting a colour makes it the last one of the gradient.
    void setRGBa(int red, int green, int blue, double alpha = 1) { set(0, red, green, blue, alpha); }
    void setRGBb(int red, int green, int blue, double alpha = 1) { set(1, red, green, blue, alpha); }
    void setRGBc(int red, int green, int blue, double alpha = 1) { set(2, red, green, blue, alpha); }
    void setRGBEdge(int red, int green, int blue) { edge = {red / 255., green / 255., blue / 255., 1}; }

private:
    void set(int index, int red, int green, int blue, double alpha) {
        values[index] = {red / 255., green / 255., blue / 255., alpha};
        count = index + 1;
    }
};
using MyColorItem = BaseColorItem;
using MyColorItem3 = BaseColorItem;

// The surface that boards, menus, pages, grids and charts are drawn on. It knows no window system: a concrete
// surface supplies the primitive operations. Rectangles are given as left, top, width, height.
class MyGraphics {
public:
    virtual ~MyGraphics() = default;

    // Filled with the picture as tiles.
    virtual void drawRectangle(int x, int y, int w, int h, MyBaseImage const& tile) = 0;
    virtual void drawRectangle(int x, int y, int w, int h, BaseColorItem const& item) = 0;
    virtual void drawRoundRectangle(int x, int y, int w, int h, int /*radius*/, BaseColorItem const& item) {
        drawRectangle(x, y, w, h, item);
    }
    virtual void drawEllipse(int x, int y, int w, int h, BaseColorItem const& item) = 0;
    // Only the outline; the surface's own pen stays as it is.
    virtual void drawRectangle(int x, int y, int w, int h, int red, int green, int blue, int penWidth) = 0;
    virtual void drawPolygon(MyPoint<int> const* points, int count, BaseColorItem const& item) = 0;
    virtual void drawImage(MyBaseImage const* image, int x, int y) = 0;
    virtual void drawImage(MyBaseImage const* image, int x, int y, int w, int h) = 0;
    virtual void drawLine(int x1, int y1, int x2, int y2) = 0;
    // (x, y) is the left end of the baseline.
    virtual void drawText(int x, int y, std::wstring_view text) = 0;
    // `flags` are Qt's alignment and text flags: 0 top left, 0x84 centred, 0x1080 centred vertically and
    // wrapped.
    virtual void drawText(int x, int y, int w, int h, std::wstring_view text, unsigned flags) = 0;
    virtual int getTextWidth(std::wstring_view text) const = 0;
    // A hexagon with points above and below, `r` from the centre to each side.
    virtual void drawH(int x, int y, int r, BaseColorItem const& item) = 0;
    virtual void drawH(int /*x*/, int /*y*/, int /*r*/, MyBaseImage const& /*tile*/) {}
    // A broad arrow with its tip at `to`.
    virtual void drawBoldArrow(MyPoint<int> from, MyPoint<int> to, double /*width*/, BaseRGB) {
        drawLine(from.x, from.y, to.x, to.y);
    }
    virtual void setOpacity(double) {} // of all that is drawn from now on
    // Nothing is drawn outside the rectangle, until popClip.
    virtual void pushClip(int /*x*/, int /*y*/, int /*w*/, int /*h*/) {}
    virtual void popClip() {}
    virtual void fill(BaseColorItem const& item) { drawRectangle(0, 0, m_width, m_height, item); }

    // Called after m_bold or m_italic, m_penWidth or the colours were changed.
    virtual void onPenColorChange() = 0;
    virtual void onTextColorChange() = 0;
    virtual void onTextStyleChange() = 0;
    virtual void setFontValues() = 0;

    // The colour setters return the colour that was set before, to be put back.
    BaseRGB setPenColor(int red, int green, int blue);
    BaseRGB setPenColor(BaseRGB color) { return setPenColor(color.red, color.green, color.blue); }
    BaseRGB setTextColor(int red, int green, int blue);
    BaseRGB setTextColor(BaseRGB color) { return setTextColor(color.red, color.green, color.blue); }
    int setTextHeight(int height);
    void setFontName(std::wstring_view name);

    int drawChar(int x, int y, wchar_t letter);
    void drawTextVert(int x, int y, std::wstring_view text);
    void drawLines(MyPoint<int> const* points, int count);
    void drawTr(int x, int y, int s, bool up);
    void drawBorder(int x, int y, int w, int h, BaseColorItem const& item);
    // The head of the arrow is at (x1, y1).
    void drawArrow(int x1, int y1, int x2, int y2);
    void draw3DBorder(int x, int y, int w, int h, int depth, BaseColorItem const& outer,
                      BaseColorItem const& inner);
    void drawDice(int x, int y, int w, int h, int value, BaseColorItem const& face, BaseColorItem const& pip);
    void drawJapanNumber(int n, int left, int top, int right, int bottom);

    int m_width = 0, m_height = 0;
    std::wstring m_fontName = L"Arriel";
    int m_textHeight = 12;
    bool m_bold = false, m_italic = false;
    bool m_alwaysNotify = false; // colour changes reach the device even when the colour is the same
    BaseRGB m_textColor, m_penColor;
    int m_penWidth = 1;
    int m_curX = 0, m_curY = 0; // end of the last line of drawTr and drawArrow

private:
    void lineTo(int x, int y);
};

// What is drawn while it lives lets the ground show through.
class Translucent {
public:
    Translucent(MyGraphics& surface, double opacity)
        : m_surface(surface) {
        surface.setOpacity(opacity);
    }
    ~Translucent() { m_surface.setOpacity(1); }

private:
    MyGraphics& m_surface;
};

void draw3DBorder(MyGraphics& g, int x, int y, int w, int h);

// Names of colours, in any case; an unknown name changes nothing.
bool colorByName(std::wstring_view name, BaseRGB& color);
bool colorByName(std::wstring_view name, int& red, int& green, int& blue);
bool nameForColor(std::wstring& name, BaseRGB color);

} // namespace mylb
