#include "paint/surface/qtgraphics.h"

#include "paint/surface/image.h"

#include <QFontMetrics>
#include <QPainter>
#include <QPainterPath>
#include <QVarLengthArray>

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace {

QString qtText(std::wstring_view text) { return QString::fromWCharArray(text.data(), int(text.size())); }

int component(double value) { return int(std::clamp(value, 0., 1.) * 255); }

QColor color(mylb::ColorValue const& value, bool opaque = false) {
    return {component(value.red), component(value.green), component(value.blue),
            opaque ? 255 : component(value.alpha)};
}

void setStops(QGradient& gradient, mylb::BaseColorItem const& item, int most = 3) {
    int const count = std::min(item.count, most);
    for (int i = 0; i < count; ++i)
        gradient.setColorAt(count > 1 ? double(i) / (count - 1) : 0, color(item.values[i]));
}

// The pen and brush for one shape; the painter gets its own back afterwards.
class Tools {
public:
    Tools(QPainter* painter, QPen const& pen, QBrush const& brush)
        : m_painter(painter)
        , m_pen(painter->pen())
        , m_brush(painter->brush()) {
        painter->setPen(pen);
        painter->setBrush(brush);
    }
    ~Tools() {
        m_painter->setPen(m_pen);
        m_painter->setBrush(m_brush);
    }

private:
    QPainter* m_painter;
    QPen m_pen;
    QBrush m_brush;
};

QPen edgePen(mylb::BaseColorItem const& item, int width) {
    return {color(item.edge, true), double(width), Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin};
}

QPolygonF hexagon(int x, int y, double r) {
    double const corner = r / std::sqrt(3.); // half a side
    QPolygonF corners;
    for (auto [u, v] : {std::pair{0, 2}, {1, 1}, {1, -1}, {0, -2}, {-1, -1}, {-1, 1}})
        corners << QPointF(x + u * r, y + v * corner);
    return corners;
}

} // namespace

MyQTGraphics::MyQTGraphics(QPainter* painter) {
    m_alwaysNotify = true; // lines and texts share the painter's one pen
    m_font.setPixelSize(m_textHeight);
    bind(painter);
}

void MyQTGraphics::bind(QPainter* painter) {
    m_painter = painter;
    if (painter) painter->setFont(m_font);
    onPenColorChange();
}

void MyQTGraphics::drawRectangle(int x, int y, int w, int h, mylb::MyBaseImage const& tile) {
    m_painter->fillRect(x, y, w, h,
                        static_cast<MyImage const&>(tile).brush(m_painter->device()->devicePixelRatioF()));
}

void MyQTGraphics::drawRectangle(int x, int y, int w, int h, mylb::BaseColorItem const& item) {
    if (item.count < 2) {
        m_painter->fillRect(x, y, w, h, color(item.values[0]));
    } else {
        // The height sets the length in every direction.
        QLinearGradient gradient(x, y, item.orientation == mylb::VERTICAL ? x : x + h,
                                 item.orientation == mylb::HORIZONTAL ? y : y + h);
        setStops(gradient, item);
        m_painter->fillRect(x, y, w, h, gradient);
    }
    if (int const b = item.border) {
        Tools const tools(m_painter, edgePen(item, std::abs(b)), Qt::NoBrush);
        m_painter->drawRect(x - b / 2, y - b / 2, w + b, h + b);
    }
}

void MyQTGraphics::drawRoundRectangle(int x, int y, int w, int h, int radius,
                                      mylb::BaseColorItem const& item) {
    QLinearGradient gradient(x, y, x, y + h);
    setStops(gradient, item);
    Tools const tools(m_painter, item.border ? edgePen(item, item.border) : QPen(Qt::NoPen), gradient);
    m_painter->drawRoundedRect(x, y, w, h, radius, radius);
}

void MyQTGraphics::drawEllipse(int x, int y, int w, int h, mylb::BaseColorItem const& item) {
    QRadialGradient gradient(x + w / 4., y + h / 4., 1.2 * std::max(w, h)); // lit from the upper left
    setStops(gradient, item, 2);
    QPen const pen(color(item.border ? item.edge : item.values[std::clamp(item.count, 1, 2) - 1]),
                   item.border ? item.border : 1);
    Tools const tools(m_painter, pen, item.count ? QBrush(gradient) : QBrush(color(item.values[0])));
    m_painter->drawEllipse(x, y, w, h);
}

void MyQTGraphics::drawRectangle(int x, int y, int w, int h, int red, int green, int blue, int penWidth) {
    QPen const pen(QColor(red, green, blue), penWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin);
    Tools const tools(m_painter, pen, Qt::NoBrush);
    m_painter->drawRect(x, y, w, h);
}

void MyQTGraphics::drawPolygon(mylb::MyPoint<int> const* points, int count, mylb::BaseColorItem const& item) {
    if (count < 1) return;
    QVarLengthArray<QPoint, 16> corners;
    for (int i = 0; i < count; ++i) corners.append({points[i].x, points[i].y});
    QBrush brush(color(item.values[0], true));
    if (item.count > 1 && count > 1) {
        QLinearGradient gradient(corners[0], corners[1]);
        setStops(gradient, item, 2);
        brush = gradient;
    }
    Tools const tools(m_painter, item.border ? edgePen(item, 1) : m_painter->pen(), brush);
    m_painter->drawPolygon(corners.data(), count);
}

void MyQTGraphics::drawImage(mylb::MyBaseImage const* image, int x, int y) {
    static_cast<MyImage const*>(image)->draw(*m_painter, x, y);
}

void MyQTGraphics::drawImage(mylb::MyBaseImage const* image, int x, int y, int w, int h) {
    static_cast<MyImage const*>(image)->draw(*m_painter, x, y, w, h);
}

void MyQTGraphics::drawLine(int x1, int y1, int x2, int y2) { m_painter->drawLine(x1, y1, x2, y2); }

void MyQTGraphics::drawText(int x, int y, std::wstring_view text) { m_painter->drawText(x, y, qtText(text)); }

void MyQTGraphics::drawText(int x, int y, int w, int h, std::wstring_view text, unsigned flags) {
    m_painter->drawText(QRect(x, y, w, h), int(flags), qtText(text));
}

int MyQTGraphics::getTextWidth(std::wstring_view text) const {
    return QFontMetrics(m_font).horizontalAdvance(qtText(text));
}

void MyQTGraphics::drawH(int x, int y, int r, mylb::BaseColorItem const& item) {
    QBrush brush(color(item.values[0]));
    if (item.count > 1) {
        QLinearGradient gradient(x, y, x - r, y - r);
        setStops(gradient, item);
        brush = gradient;
    }
    Tools const tools(m_painter, item.border ? edgePen(item, item.border) : QPen(Qt::NoPen), brush);
    m_painter->drawPolygon(hexagon(x, y, r));
}

// Its edge isn't smoothed, which is much faster; a line goes over it.
void MyQTGraphics::drawH(int x, int y, int r, mylb::MyBaseImage const& tile) {
    bool const isSmooth = m_painter->testRenderHint(QPainter::Antialiasing);
    Tools const tools(m_painter, Qt::NoPen,
                      static_cast<MyImage const&>(tile).brush(m_painter->device()->devicePixelRatioF()));
    m_painter->setRenderHint(QPainter::Antialiasing, false);
    m_painter->drawPolygon(hexagon(x, y, r + 0.5));
    m_painter->setRenderHint(QPainter::Antialiasing, isSmooth);
}

void MyQTGraphics::drawBoldArrow(mylb::MyPoint<int> from, mylb::MyPoint<int> to, double width,
                                 mylb::BaseRGB fill) {
    QLineF const line(from.x, from.y, to.x, to.y);
    double const length = line.length(), shaft = width / 2, barb = 1.4 * width;
    double const neck = std::max(length - 2.2 * width, 0.);
    QPolygonF const arrow(
        {{0, -shaft}, {neck, -shaft}, {neck, -barb}, {length, 0}, {neck, barb}, {neck, shaft}, {0, shaft}});
    Tools const tools(m_painter, Qt::NoPen, toQColor(fill));
    m_painter->drawPolygon(QTransform::fromTranslate(from.x, from.y).rotate(-line.angle()).map(arrow));
}

void MyQTGraphics::setOpacity(double opacity) { m_painter->setOpacity(opacity); }

void MyQTGraphics::pushClip(int x, int y, int w, int h) {
    m_painter->save();
    m_painter->setClipRect(x, y, w, h, m_painter->hasClipping() ? Qt::IntersectClip : Qt::ReplaceClip);
}

void MyQTGraphics::popClip() {
    m_painter->restore();
    m_painter->setFont(m_font);
}

void MyQTGraphics::onPenColorChange() {
    if (m_painter) m_painter->setPen(QPen(toQColor(m_penColor), m_penWidth));
}

void MyQTGraphics::onTextColorChange() {
    if (m_painter) m_painter->setPen(toQColor(m_textColor));
}

void MyQTGraphics::onTextStyleChange() {
    m_font.setBold(m_bold);
    m_font.setItalic(m_italic);
    if (m_painter) m_painter->setFont(m_font);
}

void MyQTGraphics::setFontValues() {
    m_font.setPixelSize(std::max(m_textHeight, 1));
    if (m_painter) m_painter->setFont(m_font);
}
