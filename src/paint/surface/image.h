#pragma once

#include "base/graphics.h"

#include <QBrush>
#include <QIcon>
#include <QImage>

#include <optional>

class QPainter;

// Draws a picture that was made for the painter's dense pixels; Qt would scale it twice otherwise.
void drawPixels(QPainter&, int x, int y, QImage const&);

// A picture of the resources or of a file, read when it is first asked for.
class MyImage : public mylb::MyBaseImage {
public:
    // Registers the picture under the name; without a path the name is the path.
    MyImage* load(std::wstring const& name, std::wstring const& path = {});
    void freeMe() override;
    int width() const override { return image().width(); }
    int height() const override { return image().height(); }
    mylb::BaseRGB meanColor() const override;

    void draw(QPainter& painter, int x, int y) const;
    void draw(QPainter& painter, int x, int y, int w, int h) const;
    QBrush const& brush(double pixelRatio) const; // tiles of the picture
    QIcon const& icon() const;
    QImage const& image() const;

private:
    mutable bool m_isToRead = false;
    mutable QImage m_image;
    mutable QImage m_drawn; // as drawn last: scaled smoothly, or upside down
    mutable bool m_isDrawnRotated = false;
    mutable QBrush m_brush;
    mutable double m_brushRatio = 0;
    mutable QIcon m_icon;
    mutable std::optional<mylb::BaseRGB> m_mean;
};
