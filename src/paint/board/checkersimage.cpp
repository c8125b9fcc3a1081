#include "paint/board/checkersimage.h"

#include "base/style.h"
#include "core/game/basegame.h"
#include "paint/surface/image.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>

MyCheckersImage MyCheckersImage::xMan(X_MAN, 1);
MyCheckersImage MyCheckersImage::xKing(X_MAN, 2);
MyCheckersImage MyCheckersImage::oMan(O_MAN, 1);
MyCheckersImage MyCheckersImage::oKing(O_MAN, 2);
MyCheckersImage MyCheckersImage::xManTower(X_TOWER_MAN, 1);
MyCheckersImage MyCheckersImage::oManTower(O_TOWER_MAN, 1);
MyCheckersImage MyCheckersImage::xManKilled(X_MAN, 1, true);
MyCheckersImage MyCheckersImage::xKingKilled(X_MAN, 2, true);
MyCheckersImage MyCheckersImage::oManKilled(O_MAN, 1, true);
MyCheckersImage MyCheckersImage::oKingKilled(O_MAN, 2, true);

namespace {

mylb::MyColorItem3 const& colors(MyCheckersImage::Item item) {
    XStyle const& style = *g_curStyle;
    mylb::MyColorItem3 const* const items[] = {&style.xCheckersMan, &style.oCheckersMan, &style.xTowerMan,
                                               &style.oTowerMan,    &style.xTowerKing,   &style.oTowerKing};
    return *items[item];
}

QColor color(mylb::ColorValue const& value) { return QColor::fromRgbF(value.red, value.green, value.blue); }

void setStops(QGradient& gradient, mylb::MyColorItem3 const& item, int count) {
    for (int i = 0; i < count; ++i)
        gradient.setColorAt(count > 1 ? double(i) / (count - 1) : 0, color(item.values[i]));
}

// How far one looks down on a piece: the height of a circle that is one wide.
constexpr double TILT = 0.7;

// The side of a cylinder below a round of that rectangle.
QPainterPath band(QRectF const& face, double thickness) {
    QPainterPath path(QPointF(face.right(), face.center().y()));
    path.arcTo(face.translated(0, thickness), 0, -180);
    path.arcTo(face, 180, 180);
    path.closeSubpath();
    return path;
}

QRectF inner(QRectF const& face, double share) {
    QRectF result(0, 0, face.width() * share, face.height() * share);
    result.moveCenter(face.center());
    return result;
}

void drawSide(QPainter& painter, QRectF const& face, double thickness, mylb::MyColorItem3 const& item) {
    QLinearGradient light(face.left(), 0, face.right(), 0);
    setStops(light, item, std::max(item.count - 1, 1));
    painter.setBrush(light);
    painter.drawPath(band(face, thickness));
}

// The top with its groove, lit from below its middle.
void drawFace(QPainter& painter, QRectF const& face, mylb::MyColorItem3 const& item) {
    QRadialGradient light(face.center().x(), face.bottom(), face.width());
    setStops(light, item, item.count);
    painter.setBrush(light);
    painter.drawEllipse(face);
    QColor groove = painter.pen().color();
    groove.setAlpha(90);
    QPen const pen = painter.pen();
    painter.setPen(QPen(groove, face.width() / 40));
    painter.setBrush(Qt::NoBrush);
    painter.drawEllipse(inner(face, 0.68));
    painter.setPen(pen);
}

// Upright on the face of a king.
void drawCrown(QPainter& painter, QRectF const& face, mylb::MyColorItem3 const& item) {
    QPolygonF const crown({{-8, 7}, {-11, -6}, {-5, -1}, {0, -9}, {5, -1}, {11, -6}, {8, 7}});
    double const unit = face.width() / 36;
    QLinearGradient light(0, face.top(), 0, face.bottom());
    setStops(light, item, item.count);
    painter.setBrush(light);
    painter.setPen(QPen(color(item.edge), unit * 0.7, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolygon(
        QTransform::fromTranslate(face.center().x(), face.center().y()).scale(unit, unit * 0.92).map(crown));
}

void drawShadow(QPainter& painter, QRectF const& foot) {
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 50));
    painter.drawEllipse(foot.translated(foot.width() / 40, foot.width() / 20));
}

} // namespace

bool MyCheckersImage::draw(QPainter& painter, int x, int y, int w, int h) {
    w -= w / 5;
    if (h <= 3 || w <= 3) return false;
    double const ratio = painter.device()->devicePixelRatioF();
    QSize const size = QSize(w, h) * ratio;
    if (m_picture.size() != size || m_pStyle != g_curStyle) {
        m_pStyle = g_curStyle;
        m_picture = QImage(size, QImage::Format_ARGB32_Premultiplied);
        m_picture.fill(Qt::transparent);
        QPainter picture(&m_picture);
        picture.setRenderHint(QPainter::Antialiasing);
        picture.scale(ratio, ratio);
        drawCheckers(picture, 0, 0, w, h);
    }
    drawPixels(painter, x - w / 2, y - h / 2, m_picture);
    return true;
}

void MyCheckersImage::drawCheckers(QPainter& painter, int x, int y, int w, int h) const {
    auto const& item = colors(m_item);
    double const thickness = w / 7.;
    QRectF face(x + 1, y, w - 2, (w - 2) * TILT);
    face.moveTop(y + (h - face.height() - m_layers * thickness) / 2);
    painter.save();
    if (m_killed) { // an outline
        painter.setPen(QPen(color(item.values[1]), 2));
        painter.setBrush(Qt::NoBrush);
        for (int i = m_layers - 1; i >= 0; --i)
            painter.drawPath(band(face.translated(0, i * thickness), thickness));
        painter.drawEllipse(face);
    } else {
        drawShadow(painter, face.translated(0, m_layers * thickness));
        painter.setPen(QPen(color(item.edge), 1));
        for (int i = m_layers - 1; i >= 0; --i)
            drawSide(painter, face.translated(0, i * thickness), thickness, item);
        drawFace(painter, face, item);
        if (m_layers > 1) drawCrown(painter, face, m_item == X_MAN ? g_curStyle->xCrown : g_curStyle->oCrown);
    }
    painter.restore();
}

void MyCheckersImage::drawTower(QPainter& painter, int x, int y, int w, int h, CELL const& cell,
                                bool firstIsWhite) {
    w -= w / 5;
    int const pieces = std::min(cell.m_towerBelow + 1, 11);
    QRectF face(x - w / 2 + 1, 0, w - 2, (w - 2) * TILT);
    double const thickness = std::min(w / 7., (h - face.height() - 2) / pieces);
    face.moveTop(y - (face.height() + pieces * thickness) / 2);

    // Piece i from the top.
    auto const item = [&](int i) -> mylb::MyColorItem3 const& {
        int const bit = cell.m_towerBelow - i;
        bool const isO =
            i ? cell.m_towerColours >> bit & 1 : cell.m_stone == STONE_O || cell.m_stone == STONE_O_KILLED;
        bool const isKing = i ? cell.m_towerKings >> bit & 1 : cell.m_type == type_KING;
        return colors(Item(X_TOWER_MAN + (isO != firstIsWhite) + 2 * isKing));
    };
    painter.save();
    drawShadow(painter, face.translated(0, pieces * thickness));
    painter.setPen(QPen(Qt::black, 1));
    for (int i = pieces - 1; i >= 0; --i)
        drawSide(painter, face.translated(0, i * thickness), thickness, item(i));
    drawFace(painter, face, item(0));
    if (cell.m_type == type_KING) drawCrown(painter, face, g_curStyle->xCrown);
    painter.restore();
}
