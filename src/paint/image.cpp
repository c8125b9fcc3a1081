#include "paint/image.h"

#include <QPainter>

MyImage* MyImage::load(std::wstring const& name, std::wstring const& path) {
    freeMe();
    m_path = path.empty() ? name : path;
    m_image.load(QString::fromStdWString(m_path));
    m_mapImages[name] = this;
    return this;
}

void MyImage::freeMe() {
    m_image = m_turned = {};
    m_icon = {};
    m_brush = {};
}

QImage const& MyImage::shown() const {
    if (!m_rotated) return m_image;
    if (m_turned.isNull()) m_turned = m_image.mirrored(true, true);
    return m_turned;
}

void MyImage::draw(QPainter& painter, int x, int y) const {
    draw(painter, x, y, shownWidth(), shownHeight());
}

void MyImage::draw(QPainter& painter, int x, int y, int w, int h) const {
    painter.drawImage(QRect(x, y, w, h), shown());
}

QBrush const& MyImage::brush() const {
    if (m_brush.style() == Qt::NoBrush) {
        m_brush = QBrush(m_image);
        if (m_scaled) m_brush.setTransform(QTransform::fromScale(m_scale, m_scale));
    }
    return m_brush;
}

QIcon const& MyImage::icon() const {
    if (m_icon.isNull()) m_icon = QIcon(QPixmap::fromImage(m_image));
    return m_icon;
}
