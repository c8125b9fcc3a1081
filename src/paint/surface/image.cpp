#include "paint/surface/image.h"

#include <QPainter>

#include <utility>

void drawPixels(QPainter& painter, int x, int y, QImage const& picture) {
    double const ratio = painter.device()->devicePixelRatioF();
    if (ratio == 1) return painter.drawImage(x, y, picture);
    QTransform const transform = painter.worldTransform();
    painter.scale(1 / ratio, 1 / ratio);
    painter.drawImage(int(x * ratio), int(y * ratio), picture);
    painter.setWorldTransform(transform);
}

MyImage* MyImage::load(std::wstring const& name, std::wstring const& path) {
    freeMe();
    m_path = path.empty() ? name : path;
    m_isToRead = true;
    m_mapImages[name] = this;
    return this;
}

void MyImage::freeMe() {
    m_isToRead = false;
    m_image = m_drawn = {};
    m_icon = {};
    m_brush = {};
    m_mean.reset();
    m_brushRatio = 0;
}

QImage const& MyImage::image() const {
    if (std::exchange(m_isToRead, false)) m_image.load(QString::fromStdWString(m_path));
    return m_image;
}

mylb::BaseRGB MyImage::meanColor() const {
    if (image().isNull()) return {};
    if (m_mean) return *m_mean;
    constexpr int SAMPLES = 16; // in each direction
    int red = 0, green = 0, blue = 0;
    for (int i = 0; i < SAMPLES * SAMPLES; ++i) {
        QRgb const pixel = m_image.pixel(i % SAMPLES * width() / SAMPLES, i / SAMPLES * height() / SAMPLES);
        red += qRed(pixel), green += qGreen(pixel), blue += qBlue(pixel);
    }
    auto const mean = [](int sum) { return uint8_t(sum / (SAMPLES * SAMPLES)); };
    return *(m_mean = mylb::BaseRGB{mean(red), mean(green), mean(blue)});
}

void MyImage::draw(QPainter& painter, int x, int y) const {
    draw(painter, x, y, shownWidth(), shownHeight());
}

void MyImage::draw(QPainter& painter, int x, int y, int w, int h) const {
    if (w < 1 || h < 1 || image().isNull()) return;
    QSize const size = QSize(w, h) * painter.device()->devicePixelRatioF();
    if (m_drawn.size() != size || m_isDrawnRotated != m_rotated) {
        m_isDrawnRotated = m_rotated;
        m_drawn = m_image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                      .mirrored(m_rotated, m_rotated)
                      .convertToFormat(QImage::Format_ARGB32_Premultiplied);
    }
    drawPixels(painter, x, y, m_drawn);
}

QBrush const& MyImage::brush(double pixelRatio) const {
    if (m_brushRatio != pixelRatio && !image().isNull()) {
        m_brushRatio = pixelRatio;
        QSize const size = QSize(shownWidth(), shownHeight()) * pixelRatio;
        m_brush = m_image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                      .convertToFormat(QImage::Format_RGB32);
        m_brush.setTransform(QTransform::fromScale(1 / pixelRatio, 1 / pixelRatio));
    }
    return m_brush;
}

QIcon const& MyImage::icon() const {
    if (m_icon.isNull()) m_icon = QIcon(QPixmap::fromImage(image()));
    return m_icon;
}
