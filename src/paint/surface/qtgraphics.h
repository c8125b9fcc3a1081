#pragma once

#include "base/graphics.h"

#include <QColor>
#include <QFont>

class QPainter;

inline QColor toQColor(mylb::BaseRGB color) { return {color.red, color.green, color.blue}; }

// The drawing surface on a Qt painter.
class MyQTGraphics : public mylb::MyGraphics {
public:
    explicit MyQTGraphics(QPainter* painter = nullptr);

    // Draws on this painter from now on; it takes over the font and the pen. Null: none.
    void bind(QPainter* painter);

    using MyGraphics::drawRectangle;
    void drawRectangle(int x, int y, int w, int h, mylb::MyBaseImage const& tile) override;
    void drawRectangle(int x, int y, int w, int h, mylb::BaseColorItem const& item) override;
    void drawRoundRectangle(int x, int y, int w, int h, int radius, mylb::BaseColorItem const& item) override;
    void drawEllipse(int x, int y, int w, int h, mylb::BaseColorItem const& item) override;
    void drawRectangle(int x, int y, int w, int h, int red, int green, int blue, int penWidth) override;
    void drawPolygon(mylb::MyPoint<int> const* points, int count, mylb::BaseColorItem const& item) override;
    void drawImage(mylb::MyBaseImage const* image, int x, int y) override;
    void drawImage(mylb::MyBaseImage const* image, int x, int y, int w, int h) override;
    void drawLine(int x1, int y1, int x2, int y2) override;
    void drawText(int x, int y, std::wstring_view text) override;
    void drawText(int x, int y, int w, int h, std::wstring_view text, unsigned flags) override;
    int getTextWidth(std::wstring_view text) const override;
    void drawH(int x, int y, int r, mylb::BaseColorItem const& item) override;
    void drawH(int x, int y, int r, mylb::MyBaseImage const& tile) override;
    void drawBoldArrow(mylb::MyPoint<int> from, mylb::MyPoint<int> to, double width, mylb::BaseRGB) override;
    void setOpacity(double) override;
    void pushClip(int x, int y, int w, int h) override;
    void popClip() override;
    void onPenColorChange() override;
    void onTextColorChange() override;
    void onTextStyleChange() override;
    void setFontValues() override;

    QPainter* m_painter = nullptr;
    QFont m_font;
};
